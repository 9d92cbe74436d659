#pragma once

#include "engine/ui/Label.h"
#include "game/backend/GameMaster.h"
#include "game/ui/Popup.h"

// News from the server. Once closed it has been seen.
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
