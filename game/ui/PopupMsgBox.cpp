#include "game/ui/PopupMsgBox.h"

#include "engine/base/Clock.h"
#include "game/ui/PopupManager.h"

LAYOUT(PopupMsgBox, descLabel, twoButtonOkLabel, twoButtonCancelLabel, oneButtonOk, twoButtonOk, twoButtonCancel, bgCollider,
       OnOkButtonClick, OnCancelButtonClick);

void PopupMsgBox::Init(MsgBoxTitleType, const std::string& desc, PopupMsgBoxType type, bool isIgnoreBg, const MsgBoxAnswers& answers)
{
    _type = type;
    bgCollider->SetActive(isIgnoreBg);
    SoundManager::Play(UISoundType::sfx_alert_popup);
    if (type == PopupMsgBoxType::exitPopup)
        Invoke(0.2, [] { Clock::SetTimeScale(0); });

    const bool hasOneButton = type == PopupMsgBoxType::oneButton;
    oneButtonOk->SetActive(hasOneButton);
    twoButtonOk->SetActive(!hasOneButton);
    twoButtonCancel->SetActive(!hasOneButton);
    if (type == PopupMsgBoxType::twoButton2 || type == PopupMsgBoxType::exitPopup)
    {
        const Vector3 okPosition = twoButtonOk->LocalPosition();
        twoButtonOk->SetLocalPosition(twoButtonCancel->LocalPosition());
        twoButtonCancel->SetLocalPosition(okPosition);
    }

    const bool isReview = type == PopupMsgBoxType::review;
    twoButtonOkLabel->SetTerm(isReview ? "UICommon/BTN_Yes" : type == PopupMsgBoxType::exitPopup ? "UICommon/BTN_Exit" : "UICommon/BTN_Ok");
    twoButtonCancelLabel->SetTerm(isReview ? "UICommon/BTN_No" : "UICommon/BTN_Cancel");
    if (!answers.yes.empty())
    {
        twoButtonOkLabel->SetTerm(answers.yes);
        twoButtonCancelLabel->SetTerm(answers.no);
    }
    descLabel->SetText(desc);
}

void PopupMsgBox::OnOkButtonClick()
{
    SoundManager::PlayButton();
    Close(true);
}

void PopupMsgBox::OnCancelButtonClick()
{
    SoundManager::PlayButton();
    Close(false);
}

void PopupMsgBox::OnCloseButtonClick()
{
    SoundManager::PlayButton();
    Close(_type == PopupMsgBoxType::oneButton);
}

void PopupMsgBox::OnDestroy()
{
    if (_type == PopupMsgBoxType::exitPopup)
        Clock::SetTimeScale(1);
}
