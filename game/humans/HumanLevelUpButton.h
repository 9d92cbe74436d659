#pragma once

#include "game/tables/HumanCharTable.h"
#include "game/ui/QuickLevelUpButton.h"

// The quick menu's button for levelling up a character.
class HumanLevelUpButton : public QuickLevelUpButton
{
public:
    void OnQuipHumanLevelUpButtonClick();

protected:
    void Pick() override;

private:
    HumanCharInfo _info;
};
