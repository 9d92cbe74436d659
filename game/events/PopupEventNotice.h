#pragma once

#include "engine/ui/Sprite.h"
#include "game/backend/GameMaster.h"
#include "game/ui/Popup.h"

// The picture of an event. A touch anywhere closes it; its button closes the settings too, so that one stands in the garden.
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

// One of several such pictures
class EventNoticeListItem : public Component
{
public:
    Ref<Sprite> img;
};
