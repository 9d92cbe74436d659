#include "game/humans/HumanBillboardUI.h"

#include "engine/motion/Tween.h"
#include "game/home/GameMoneyInfo.h"
#include "game/home/MainMenuManager.h"
#include "game/humans/HumanRules.h"
#include "game/humans/MyHumanManager.h"
#include "game/tables/CommonTable.h"
#include "game/ui/GainLabel.h"
#include "game/ui/PopupManager.h"

LAYOUT(HumanBillboardUI, bubble, OnBillboardUIClick);

void HumanBillboardUI::Place(const MyHumanController& human, const HumanCharInfo& info)
{
    auto* billboard = ::Create<HumanBillboardUI>(human.Owner());
    billboard->_humanId = info.HumanCharId;
}

void HumanBillboardUI::OnStart()
{
    Run(_payByItself());
}

void HumanBillboardUI::OnBillboardUIClick()
{
    if (_isWait || !PopupManager::instance->IsRootPopup())
        return;
    GetValue();
    MainMenuManager::instance->CheckMission(MissionType::ToolTipTouch, "None", "None", 1);
}

// A tap does not restart this timer: who is back in time is collected when it ends.
Task HumanBillboardUI::_payByItself()
{
    co_await Until([] { return MainMenuManager::instance && MainMenuManager::instance->IsMainMenuSetting; });
    while (true)
    {
        co_await Until([this] { return !_isWait; });
        co_await Seconds(CommonTable::Instance()->HumanHeartGetTime * MainMenuManager::instance->GetHumanTimeBuffValue());
        if (!_isWait)
            GetValue();
    }
}

void HumanBillboardUI::GetValue()
{
    const HumanCharInfo& info = HumanCharTable::Instance()->GetHumanCharInfo(_humanId);
    const double hearts = HumanRules::HeartsPerCollection(info, HumanRules::Find(_humanId)->Level);
    SoundManager::Play(UISoundType::sfx_touch_tooltip);
    GainLabel::Show(GameMoneyType::Heart, Owner()->Position(), hearts);
    GameMoneyInfo::instance->IncreaseHeart(hearts, true);
    Run(_comeBack());
}

Task HumanBillboardUI::_comeBack()
{
    _isWait = true;
    bubble->Owner()->SetActive(false);
    co_await Seconds(HumanRules::CollectionSeconds(HumanCharTable::Instance()->GetHumanCharInfo(_humanId)));
    _isWait = false;
    bubble->Owner()->SetActive(true);
    bubble->Owner()->SetLocalScale(0.3f);
    bubble->Owner()->ScaleTo(1, 0.35).Ease(Easing::OutBack);
}
