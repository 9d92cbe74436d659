#pragma once

#include "engine/ui/Label.h"
#include "game/ui/Popup.h"

// The last lines of the game's log.
class PopupLog : public Popup
{
public:
    Ref<Label> logLabel;

    static void KeepLines();    // from now on

    void Init();

    void OnCloseButtonClick() override { Close(false); }
};
