#include "game/events/PopupEventNotice.h"

#include "game/account/PopupSetting.h"

LAYOUT(PopupEventNotice, img, OnInvisibleButtonClick, OnShortCutButtonClick);
LAYOUT(EventNoticeListItem, img);

void PopupEventNotice::Init(const PopupNoticeInfo& info)
{
    _popupNoticeInfo = info;
}

void PopupEventNotice::OnShortCutButtonClick()
{
    OnCloseButtonClick();
    if (Object* settings = FindObject("PopupSetting"))
        settings->GetComponent<PopupSetting>()->OnCloseButtonClick();
}
