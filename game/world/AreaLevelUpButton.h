#pragma once

#include "game/tables/AreaTable.h"
#include "game/ui/QuickLevelUpButton.h"

// The quick menu's button for levelling up an area.
class AreaLevelUpButton : public QuickLevelUpButton
{
public:
    void OnQuipAreaLevelUpButtonClick();

protected:
    void Pick() override;

private:
    void ShowWhatIsMissing() const;

    AreaInfo _info;
};
