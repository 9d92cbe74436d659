#pragma once

#include "game/tables/AreaTable.h"
#include "game/ui/QuickLevelUpButton.h"

// Lets an area grow.
class AreaLevelUpButton : public QuickLevelUpButton
{
public:
    void OnQuipAreaLevelUpButtonClick();

protected:
    void Pick() override;

private:
    void TellWhatIsMissing() const;

    AreaInfo _info;
};
