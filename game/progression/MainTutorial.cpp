#include "game/progression/MainTutorial.h"

#include "game/core/GameData.h"
#include "game/progression/PopupOpenInfo.h"
#include "game/rules/HomeMissions.h"
#include "game/services/MyAnalytics.h"
#include "game/ui/PriceButton.h"

namespace
{
using Moment = TutorialMoment;
using Step = TutorialStep;

SaveUserInfo& Save()
{
    return GameData::instance->SaveUserInfo;
}

bool IsAt(Step step)
{
    return Save().IsTutorial && Save().TutorialStep == step;
}

void Finish()
{
    Save().TutorialStep = Step::TutorialComplete;
    Save().IsTutorial = false;
    MyAnalytics::FunnelEvent("f_tutor_done");
}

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

// A button is shown only while a touch there does what it says: nobody is led to a price that they can't pay.
std::function<const Object*()> Button(Step step, const char* name)
{
    return [=]() -> const Object*
    {
        const Object* button = IsAt(step) ? FindObject(name) : nullptr;
        const auto* price = button ? button->GetComponent<PriceButton>() : nullptr;
        return price && price->State() != PriceState::Payable ? nullptr : button;
    };
}

const Object* WayToTheFolk()
{
    const Object* page = IsAt(Step::HumanLevelUp) ? FindObject("humanPage") : nullptr;
    return page ? nullptr : Button(Step::HumanLevelUp, "humanTab")();
}

// The first wish has come true before anybody has seen it.
const Object* WayToTheWishes()
{
    const bool isNew = IsAt(Step::MissionMenuTouch) || IsAt(Step::MissionPhotoMenuTouch);
    return isNew && Save().MissionStep == 0 && HomeMissions::IsMissionDone() ? FindObject("wishButton") : nullptr;
}

// Of one step, the nearest to its goal first
const bool isLed = TutorialGuide::Lead(Button(Step::AnimalMenuTouch, "animalButton"), "Tutorial/Tutor_Guide_2_1") &&
                   TutorialGuide::Lead(Button(Step::AnimalMenuListTouch, "animalTile")) &&
                   TutorialGuide::Lead(Button(Step::AnimalSpawn, "recallButtonObj"), "Tutorial/Tutor_Guide_2_2") &&
                   TutorialGuide::Lead(Button(Step::AreaMenuTouch, "areaButton"), "Tutorial/Tutor_Guide_3_1") &&
                   TutorialGuide::Lead(Button(Step::AreaLevelUp, "upgradeButtonObj")) &&
                   TutorialGuide::Lead(WayToTheFolk, "Tutorial/Totur_Guide_3_2") &&
                   TutorialGuide::Lead(Button(Step::HumanLevelUp, "upgradeButtonObj")) &&
                   TutorialGuide::Lead(Button(Step::AreaMenuClose, "closeButton")) &&
                   TutorialGuide::Lead(Button(Step::ConstellationMenuTouch, "constellationButton"), "Tutorial/Tutor_Guide_4_1") &&
                   TutorialGuide::Lead(Button(Step::ConstellationOpenTouch, "openButtonObj")) &&
                   TutorialGuide::Lead(Button(Step::ConstellationLevelUp, "closeButton")) &&
                   TutorialGuide::Lead(Button(Step::AreaMenuTouch2, "areaButton"), "Tutorial/Tutor_Guide_4_2") &&
                   TutorialGuide::Lead(Button(Step::AreaOpen, "openButtonObj")) &&
                   TutorialGuide::Lead(Button(Step::MissionPhotoMenuTouch, "getButtonObj"), "Tutorial/Tutor_Guide_5_4") &&
                   TutorialGuide::Lead(WayToTheWishes, "Tutorial/Tutor_Guide_5_1") &&
                   TutorialGuide::Lead(Button(Step::MissionPhoto, "cameraButton"), "Tutorial/Tutor_Notice_7_1") &&
                   TutorialGuide::Lead(Button(Step::MissionSkill, "quickButton"), "Tutorial/Tutor_Notice_8_1") &&
                   TutorialGuide::Lead(Button(Step::MissionSkillEffect, "HumanSkillButton"));
}

bool MainTutorial::HasReached(TutorialStep step)
{
    return !Save().IsTutorial || Save().TutorialStep >= step;
}

void MainTutorial::Reached(TutorialMoment moment)
{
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
    constexpr int photo = 2, film = 4, talent = 16;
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
    else if (nextWish == talent)
        meet(Step::MissionSkill, MenuOpen::Skill);
    else if (nextWish > talent)
        Finish();
}
