#pragma once

#include "engine/ui/Label.h"
#include "game/ui/Popup.h"

// What its buttons are.
ENUM(PopupMsgBoxType, oneButton, twoButton,
     twoButton2,    // with the buttons exchanged
     exitPopup,     // the same, and the game's time stands still
     review)

ENUM(MsgBoxTitleType, Notice, Alert, Error)    // what callers mean; all look the same

// What two buttons say, when it is not "OK" and "Cancel".
struct MsgBoxAnswers
{
    std::string yes, no;    // terms
};

// A text with one or two buttons.
class PopupMsgBox : public Popup
{
public:
    Ref<Label> descLabel, twoButtonOkLabel, twoButtonCancelLabel;
    Ref<Object> oneButtonOk, twoButtonOk, twoButtonCancel, bgCollider;

    void Init(MsgBoxTitleType titleType, const std::string& desc, PopupMsgBoxType type = PopupMsgBoxType::oneButton,
              bool isIgnoreBg = false, const MsgBoxAnswers& answers = {});

    void OnOkButtonClick();
    void OnCancelButtonClick();
    void OnCloseButtonClick() override;

protected:
    void OnDestroy() override;

private:
    PopupMsgBoxType _type{};
};
