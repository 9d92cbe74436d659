#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "game/tables/AreaTable.h"

// The quick menu's button that lets an area grow without opening the list. It picks the area itself; when none can grow it shows, pale, the one that
// will be next.
class AreaLevelUpButton : public Component
{
public:
    Ref<Sprite> areaSprite;
    Ref<Label> valueLabel, levelLabel;
    Ref<Object> newLevelUpButtonEffObj;

    void FindArea();

    void OnQuipAreaLevelUpButtonClick();

protected:
    void OnEnable() override;

private:
    Task _FindArea();
    void TellWhatIsMissing() const;
    void StartQuickLevelUpEffNew();

    AreaInfo _info;
    TaskHandle _finding, _effEnd;
};
