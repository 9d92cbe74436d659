#pragma once

#include "engine/ui/Sprite.h"
#include "game/backend/GameMaster.h"
#include "game/ui/Popup.h"

// A popup with an event's picture. A tap outside the card closes the popup. The button on the card takes the player back to the island, so
// it also closes the settings if they are open. Only the developer tools open this popup.
class PopupEventNotice : public Popup
{
public:
    Ref<Sprite> img;

    void Init(const PopupNoticeInfo& info);

    void OnInvisibleButtonClick() { OnCloseButtonClick(); }

    void OnShortCutButtonClick();

private:
    PopupNoticeInfo _popupNoticeInfo;
};

// A list row with an event's picture. This class is unused.
class EventNoticeListItem : public Component
{
public:
    Ref<Sprite> img;
};
