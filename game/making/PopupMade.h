#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "game/core/GameTypes.h"
#include "game/ui/Popup.h"

// What has come out of the machine and is of use elsewhere: a greeting of an animal, a piece of a costume, a new look. It leads there; whoever
// closes it sees the thing fly to where it is kept.
class PopupMade : public Popup
{
public:
    Ref<Sprite> picture;
    Ref<Label> nameLabel, descLabel, useLabel;

    static bool Shows(const RewardInfo& made);

    void Init(const RewardInfo& made);

    void OnUseButtonClick();
    void OnCloseButtonClick() override;

private:
    std::function<void()> _use;
    std::string _home;    // the button behind which it is kept
    bool _isLook = false;
};
