#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "game/core/GameTypes.h"
#include "game/ui/Popup.h"

// What a reward is: its picture, name and kind.
class PopupRewardInfo : public Popup
{
public:
    Ref<Sprite> picture;
    Ref<Label> _nameLabel, _TypeLabel;
    void Init(const RewardInfo& info);
};
