#include "game/making/MakingTutorial.h"

#include "game/core/GameData.h"
#include "game/progression/TutorialGuide.h"
#include "game/rules/HumanHelper.h"
#include "game/tables/CommonTable.h"

namespace
{
constexpr const char* firstWorker = "HumanCat1";

SaveUserInfo& Save()
{
    return GameData::instance->SaveUserInfo;
}
}

void MakingTutorial::GoOn(bool isFirstRun)
{
    if (Save().IsMakingTutorial)
        End();
    else if (!isFirstRun && std::ranges::any_of(Save().GotPlanetList, &GotPlanetInfo::IsOpen))
        Begin();
}

void MakingTutorial::Begin()
{
    if (HasBegun())
        return;
    Save().IsMakingTutorial = true;
    Save().MakingTutorialStep = MakingTutorialStep::HumanTouch;
    HumanHelper(firstWorker).ForcedJobOpen();
    TutorialGuide::Reached(TutorialMoment::MakingWentOn);
}

void MakingTutorial::End()
{
    Save().IsMakingTutorial = false;
    Save().MakingTutorialStep = MakingTutorialStep::MakingTutorialComplete;
    for (const GotHumanInfo& human : Save().GotHumanList)
        HumanHelper(human.Id).OnMakingTutorialCompleted();
    TutorialGuide::Reached(TutorialMoment::MakingWentOn);
}

bool MakingTutorial::IsAt(MakingTutorialStep step)
{
    return Save().IsMakingTutorial && Save().MakingTutorialStep == step;
}

bool MakingTutorial::Pass(MakingTutorialStep step)
{
    if (!IsAt(step))
        return false;
    Save().MakingTutorialStep = static_cast<MakingTutorialStep>(static_cast<int>(step) + 1);
    TutorialGuide::Reached(TutorialMoment::MakingWentOn);
    return true;
}

void MakingTutorial::PrepareJob(const std::string& humanId)
{
    if (humanId != firstWorker || (!IsAt(MakingTutorialStep::HumanTouch) && !IsAt(MakingTutorialStep::JobButtonTouch)))
        return;
    HumanHelper(humanId).SetTutorialMode(CommonTable::Instance()->TutorialRecipeId);
    Save().MakingTutorialStep = MakingTutorialStep::MaterialAllGetButtonTouch;
}

bool MakingTutorial::HasBegun()
{
    return Save().MakingTutorialStep != MakingTutorialStep::MakingTutorialStart;
}
