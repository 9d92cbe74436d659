#include "game/progression/MainTutorial.h"

#include "game/core/GameData.h"
#include "game/humans/HumanBillboardUI.h"
#include "game/progression/PopupOpenInfo.h"
#include "game/rules/HomeMissions.h"
#include "game/rules/HumanSkills.h"
#include "game/services/MyAnalytics.h"

namespace
{
using Moment = TutorialMoment;
using Step = TutorialStep;

bool IsAt(Step step)
{
    return Save().IsTutorial && Save().TutorialStep == step;
}

// The wishes that need something new
constexpr int photo = 2, film = 4, talent = 16;

// Each moment ends one step.
constexpr std::array<std::pair<Moment, Step>, 15> ends{{{Moment::HeartTouched, Step::HumanHeartTouch},
                                                        {Moment::AnimalListOpened, Step::AnimalMenuTouch},
                                                        {Moment::AnimalSeen, Step::AnimalMenuListTouch},
                                                        {Moment::AnimalCalled, Step::AnimalSpawn},
                                                        {Moment::AreaListOpened, Step::AreaMenuTouch},
                                                        {Moment::AreaLevelledUp, Step::AreaLevelUp},
                                                        {Moment::HumanLevelledUp, Step::HumanLevelUp},
                                                        {Moment::AreaListClosed, Step::AreaMenuClose},
                                                        {Moment::ConstellationListOpened, Step::ConstellationMenuTouch},
                                                        {Moment::ConstellationOpened, Step::ConstellationOpenTouch},
                                                        {Moment::ConstellationListClosed, Step::ConstellationLevelUp},
                                                        {Moment::AreaListOpened, Step::AreaMenuTouch2},
                                                        {Moment::AreaOpened, Step::AreaOpen},
                                                        {Moment::PhotoTaken, Step::MissionPhoto},
                                                        {Moment::QuickMenuOpened, Step::MissionSkill}}};

std::function<bool()> At(Step step)
{
    return [step] { return IsAt(step); };
}

// Over Twill's head, while it can be taken
const Object* FirstHeart()
{
    const Object* twill = IsAt(Step::HumanHeartTouch) ? FindObject("HumanCat1") : nullptr;
    const auto* heart = twill ? twill->GetComponentInChildren<HumanBillboardUI>() : nullptr;
    return heart && !heart->IsWait() ? heart->bubble->Owner() : nullptr;
}

bool IsFolkNext()
{
    return IsAt(Step::HumanLevelUp) && !FindObject("humanPage");
}

// The first wish has come true before anybody has seen it.
bool IsFirstWishNew()
{
    const bool isNew = IsAt(Step::MissionMenuTouch) || IsAt(Step::MissionPhotoMenuTouch);
    return isNew && Save().MissionStep == 0 && HomeMissions::IsMissionDone();
}

// Only an animal that poses makes a picture worth wishing for.
std::function<bool()> PhotoWhileSeen(const char* sign)
{
    return [=] { return IsAt(Step::MissionPhoto) && FindObject(sign); };
}

// Of one step, the nearest to its goal first
const bool isLed = TutorialGuide::Lead(FirstHeart, "Tutorial/Tutor_Notice_1_1") &&
                   TutorialGuide::LeadTo("animalButton", At(Step::AnimalMenuTouch), "Tutorial/Tutor_Guide_2_1") &&
                   TutorialGuide::LeadTo("animalTile", At(Step::AnimalMenuListTouch)) &&
                   TutorialGuide::LeadTo("recallButtonObj", At(Step::AnimalSpawn), "Tutorial/Tutor_Guide_2_2") &&
                   TutorialGuide::LeadTo("areaButton", At(Step::AreaMenuTouch), "Tutorial/Tutor_Guide_3_1") &&
                   TutorialGuide::LeadTo("upgradeButtonObj", At(Step::AreaLevelUp)) &&
                   TutorialGuide::LeadTo("humanTab", IsFolkNext, "Tutorial/Totur_Guide_3_2") &&
                   TutorialGuide::LeadTo("upgradeButtonObj", At(Step::HumanLevelUp)) &&
                   TutorialGuide::LeadTo("closeButton", At(Step::AreaMenuClose)) &&
                   TutorialGuide::LeadTo("constellationButton", At(Step::ConstellationMenuTouch), "Tutorial/Tutor_Guide_4_1") &&
                   TutorialGuide::LeadTo("openButtonObj", At(Step::ConstellationOpenTouch)) &&
                   TutorialGuide::LeadTo("closeButton", At(Step::ConstellationLevelUp)) &&
                   TutorialGuide::LeadTo("areaButton", At(Step::AreaMenuTouch2), "Tutorial/Tutor_Guide_4_2") &&
                   TutorialGuide::LeadTo("openButtonObj", At(Step::AreaOpen)) &&
                   TutorialGuide::LeadTo("getButtonObj", At(Step::MissionPhotoMenuTouch), "Tutorial/Tutor_Guide_5_4") &&
                   TutorialGuide::LeadTo("wishButton", IsFirstWishNew, "Tutorial/Tutor_Guide_5_1") &&
                   TutorialGuide::LeadTo("takePhotoButton", PhotoWhileSeen("photoRewardObj")) &&
                   TutorialGuide::LeadTo("cameraButton", PhotoWhileSeen("CameraBillboardUI"), "Tutorial/Tutor_Notice_7_1") &&
                   TutorialGuide::LeadTo("quickButton", At(Step::MissionSkill), "Tutorial/Tutor_Notice_8_1") &&
                   TutorialGuide::LeadTo("HumanSkillButton", At(Step::MissionSkillEffect));
}

bool MainTutorial::HasReached(TutorialStep step)
{
    return !Save().IsTutorial || Save().TutorialStep >= step;
}

void MainTutorial::Reached(TutorialMoment moment)
{
    if (moment == Moment::TalentSeen && IsAt(Step::MissionSkillEffect))
        return Finish(Save());
    for (const auto& [end, step] : ends)
        if (end == moment && IsAt(step))
        {
            Save().TutorialStep = static_cast<Step>(static_cast<int>(step) + 1);
            if (step == Step::AreaOpen)
                PopupOpenInfo::Tell(MenuOpen::Mission);
            return;
        }
}

void MainTutorial::WishesOpened()
{
    if (IsAt(Step::MissionMenuTouch))
        Save().TutorialStep = Step::MissionPhotoMenuTouch;
    if (IsAt(Step::MissionHeartAdRewardGet))
        Save().TutorialStep = Step::MissionQuickMenuTouch;
}

// Camera, films and talents are met when a wish needs them.
void MainTutorial::WishClaimed(int nextWish)
{
    if (!Save().IsTutorial)
        return;
    const auto meet = [](Step step, MenuOpen place)
    {
        Save().TutorialStep = step;
        PopupOpenInfo::Tell(place);
    };
    if (nextWish == photo)
        meet(Step::MissionPhoto, MenuOpen::Photo);
    else if (nextWish == film)
        meet(Step::MissionHeartAdIconTouch, MenuOpen::Ad);
    else if (nextWish == talent && HumanSkills::IsUnlocked("HumanCat1"))
        meet(Step::MissionSkill, MenuOpen::Skill);
    else if (nextWish >= talent)
        Finish(Save());
}

TutorialStep MainTutorial::FirstStepAt(int wish)
{
    return wish < photo    ? Step::HumanHeartTouch
           : wish < film   ? Step::MissionPhoto
           : wish < talent ? Step::MissionHeartAdIconTouch
           : wish > talent ? Step::TutorialComplete
                           : Step::MissionSkill;
}

void MainTutorial::Finish(SaveUserInfo& save)
{
    save.TutorialStep = Step::TutorialComplete;
    save.IsTutorial = save.IsShopTutorial = save.IsCostumeTutorial = false;
    save.IsBookOpen = true;
    MyAnalytics::FunnelEvent("f_tutor_done");
}
