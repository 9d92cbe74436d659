#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "game/core/GameTypes.h"
#include "game/ui/Popup.h"

// Shows a crafted item that is used elsewhere: greetings from an animal, pieces of a costume, or a new look for something on the island.
// The button opens the popup of the animal or costume, or applies the new look. If the player closes this popup instead, the item's icon
// flies to the button that leads to the item.
class PopupMade : public Popup
{
public:
    Ref<Sprite> picture;
    Ref<Label> nameLabel, descLabel, useLabel;

    static bool Shows(const RewardInfo& made);    // true for greetings, pieces of a costume and new looks

    void Init(const RewardInfo& made);

    void OnUseButtonClick();
    void OnCloseButtonClick() override;

private:
    std::function<void()> _use;
    std::string _itemButton;    // name of the button that leads to the item
    bool _isLook = false;       // true if the item is a new look
};
