#include "game/making/MakingTutorial.h"

#include "game/core/GameData.h"
#include "game/progression/TutorialGuide.h"
#include "game/rules/HumanHelper.h"
#include "game/tables/constants/MakingConstants.h"

namespace
{
constexpr const char* firstWorker = "HumanCat1";

using Step = MakingTutorialStep;

std::function<bool()> At(Step step)
{
    return [step] { return MakingTutorial::IsAt(step); };
}

// Returns true while the page of `firstWorker` is open. No other character has a job yet, so "jobArrow" is visible only on that page.
bool IsJobNext()
{
    return MakingTutorial::IsAt(Step::HumanTouch) && FindObject("jobArrow");
}

// Order matters: the guide shows the first hint whose target can be tapped. If a step takes several taps, the hint for the last tap is
// therefore added first.
//
// The names of two steps are misleading. In CloseButtonTouch, the player takes the materials. In ShowOpenInfo, the player closes the popup.
const bool areHintsAdded = TutorialGuide::AddHint("jobButton", IsJobNext) &&
                           TutorialGuide::AddHint("pictureButton", At(Step::HumanTouch)) &&
                           TutorialGuide::AddHint("humanTab", At(Step::HumanTouch)) &&
                           TutorialGuide::AddHint("areaButton", At(Step::HumanTouch), "Tutorial/Tutor_Notice_12_1") &&
                           TutorialGuide::AddHint("takeAllButton", At(Step::CloseButtonTouch)) &&
                           TutorialGuide::AddHint("jobCloseButton", At(Step::ShowOpenInfo)) &&
                           TutorialGuide::AddHint("machine", At(Step::MakingListItemTouch), "Tutorial/Tutor_Notice_13_1") &&
                           TutorialGuide::AddHint("makeButton", At(Step::MakingButtonTouch)) &&
                           TutorialGuide::AddHint("immediateButton", At(Step::ImmediateMakingButtonTouch));
}

void MakingTutorial::OnGameStart(bool isFirstRun)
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
    Save().MakingTutorialStep = Step::HumanTouch;
    HumanHelper(firstWorker).ForcedJobOpen();
}

void MakingTutorial::End()
{
    Save().IsMakingTutorial = false;
    Save().MakingTutorialStep = Step::MakingTutorialComplete;
    for (const GotHumanInfo& human : Save().GotHumanList)
        HumanHelper(human.Id).OnMakingTutorialCompleted();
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
    return true;
}

void MakingTutorial::PrepareJob(const std::string& humanId)
{
    if (humanId != firstWorker || (!IsAt(Step::HumanTouch) && !IsAt(Step::JobButtonTouch)))
        return;
    HumanHelper(humanId).SetTutorialMode(MakingConstants::Instance()->TutorialRecipeId);
    Save().MakingTutorialStep = Step::MaterialAllGetButtonTouch;
}

bool MakingTutorial::HasBegun()
{
    return Save().MakingTutorialStep != Step::MakingTutorialStart;
}
