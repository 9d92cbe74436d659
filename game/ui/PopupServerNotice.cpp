#include "game/ui/PopupServerNotice.h"

#include "game/core/PPManager.h"
#include "game/ui/PopupManager.h"

LAYOUT(PopupServerNotice, _textArea);

void PopupServerNotice::Init(const PopupNoticeInfo& info)
{
    _noticeId = info.PopupNoticeId;
    _textArea->SetText(info.Message);
}

void PopupServerNotice::DestroyMe()
{
    PPManager::SetLastPopupNoticeId(_noticeId);
    Popup::DestroyMe();
}
