#pragma once

#include "engine/ui/Label.h"
#include "game/ui/Popup.h"

// The buttons of a message box.
ENUM(PopupMsgBoxType,
     oneButton,     // OK
     twoButton,     // Cancel on the left, OK on the right
     twoButton2,    // OK on the left, Cancel on the right
     exitPopup,     // Exit on the left, Cancel on the right; the game is paused while the box is open
     review)        // No on the left, Yes on the right

ENUM(MsgBoxTitleType, Notice, Alert, Error)    // ignored: all message boxes look the same

// Captions for the two buttons, to replace the usual ones such as "OK" and "Cancel".
struct MsgBoxAnswers
{
    std::string yes, no;    // text keys; set both or neither
};

// A popup with a message and one or two buttons.
class PopupMsgBox : public Popup
{
public:
    Ref<Label> descLabel, twoButtonOkLabel, twoButtonCancelLabel;
    Ref<Object> oneButtonOk, twoButtonOk, twoButtonCancel, bgCollider;

    // `desc` is the text itself, not its key. With isIgnoreBg, taps outside the card do nothing.
    void Init(MsgBoxTitleType titleType, const std::string& desc, PopupMsgBoxType type = PopupMsgBoxType::oneButton,
              bool isIgnoreBg = false, const MsgBoxAnswers& answers = {});

    void OnOkButtonClick();
    void OnCancelButtonClick();

    // Called by the back key and by a tap outside the card. Counts as yes if the box has only an OK button, otherwise as no.
    void OnCloseButtonClick() override;

protected:
    void OnDestroy() override;

private:
    PopupMsgBoxType _type{};
};
