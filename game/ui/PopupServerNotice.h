#pragma once

#include "engine/ui/Label.h"
#include "game/startup/GameMaster.h"
#include "game/ui/Popup.h"

// News from the server. Once closed it has been seen.
class PopupServerNotice : public Popup
{
public:
    Ref<Label> _textArea;
    Ref<Object> content;

    void Init(const PopupNoticeInfo& info, PopupCallback callback);
    void DestroyMe() override;

private:
    int _noticeId = 0;
};
