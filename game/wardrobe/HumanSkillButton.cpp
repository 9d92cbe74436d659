#include "game/wardrobe/HumanSkillButton.h"

#include "game/core/MyDeviceTime.h"
#include "game/core/MyUtils.h"
#include "game/humans/MyHumanManager.h"
#include "game/progression/TutorialGuide.h"
#include "game/rules/HumanSkills.h"
#include "game/ui/PopupManager.h"
#include "game/wardrobe/QuickMenuInfo.h"
#include "game/wardrobe/SkillPopups.h"

LAYOUT(HumanSkillButton, frameSprite, humanSprite, bgSprite, setSprite, bar, remainTimeLabel, OnHumanSkillButtonClick,
       OnSkillInfoButtonClick);

void HumanSkillButton::Init(const std::string& humanId)
{
    _humanId = humanId;
    humanSprite->sprite = "mini_" + humanId;
    UpdateUI();
}

bool HumanSkillButton::IsUse() const
{
    return !HumanSkills::WaitsFor(_humanId);
}

void HumanSkillButton::UpdateUI()
{
    const CurrentHumanSkillInfo* used = HumanSkills::WaitsFor(_humanId);
    _info = used ? HumanSkillTable::Instance()->GetHumanSkillInfo(used->Id) : HumanSkills::SkillOf(_humanId);
    _info.HumanCharId = _humanId;
    const bool isRunning = used && used->isRunning, isResting = used && !isRunning, isOfSet = _info.SetNum != 0;

    frameSprite->borderColour = Colour::Of(isRunning ? "#50d151" : isResting ? "#aeaeb2" : isOfSet ? "#f79e00" : "#86b0cc");
    bgSprite->sprite = _info.HumanSkillId + (isResting ? "_icon_d" : "_icon_n");
    setSprite->Owner()->SetActive(isOfSet);
    setSprite->sprite = isRunning ? "img_set_a" : isResting ? "img_set_d" : "img_set_n";
    bar->Owner()->SetActive(used);
    if (!used)
    {
        remainTimeLabel->SetTerm("HumanCharName/" + _humanId);
        return;
    }
    const Ticks left = std::max(HumanSkills::EndTime(*used) - MyDeviceTime::DateTimeNow(), Ticks(0));
    const int total = std::max(isRunning ? _info.SkillDuration : _info.SkillCoolTime, 1);
    remainTimeLabel->SetText(MyUtils::TimeSpanToFormat(left));
    bar->value = std::clamp(1 - static_cast<float>(left / TicksPerSecond) / static_cast<float>(total), 0.0f, 1.0f);
}

void HumanSkillButton::OnHumanSkillButtonClick()
{
    if (!HumanSkills::Use(_info, true))
        return;
    SoundManager::Play(UISoundType::sfx_skill);
    if (MyHumanController* human = MyHumanManager::instance->GetHuman(_humanId))
        human->StartSkillAction([] { TutorialGuide::Reached(TutorialMoment::SkillShown); });
    QuickMenuInfo::instance->onClose();
}

void HumanSkillButton::OnSkillInfoButtonClick()
{
    SoundManager::PlayButton();
    PopupManager::instance->ShowPopup<PopupSkillInfo>(_info);
}
