#pragma once

#include "game/tables/HumanCharTable.h"
#include "game/ui/QuickLevelUpButton.h"

// Lets one of the folk learn.
class HumanLevelUpButton : public QuickLevelUpButton
{
public:
    void OnQuipHumanLevelUpButtonClick();

protected:
    void Pick() override;

private:
    HumanCharInfo _info;
};
