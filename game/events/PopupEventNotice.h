#pragma once

#include "engine/ui/Sprite.h"
#include "game/backend/GameMaster.h"
#include "game/ui/Popup.h"

// A popup with an event's picture. A tap outside the card closes the popup. The button on the card also closes PopupSetting, if it is open,
// so that the player is back on the island. Only the developer tools open this popup.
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
