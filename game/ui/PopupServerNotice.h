#pragma once

#include "engine/ui/Label.h"
#include "game/backend/GameMaster.h"
#include "game/ui/Popup.h"

// A notice from the server. It counts as read once the popup has been closed.
class PopupServerNotice : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::None};

    Ref<Label> _textArea;
    void Init(const PopupNoticeInfo& info);
    void DestroyMe() override;

private:
    int _noticeId = 0;
};
