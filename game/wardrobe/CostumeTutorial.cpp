#include "game/wardrobe/CostumeTutorial.h"

#include "game/core/GameData.h"
#include "game/progression/PopupOpenInfo.h"
#include "game/progression/TutorialGuide.h"
#include "game/ui/PlayerTurn.h"
#include "game/ui/StartOffer.h"
#include "game/wardrobe/PopupHumanDetail.h"

namespace
{
using Step = CostumeTutorialStep;

std::function<bool()> At(Step step)
{
    return [step] { return CostumeTutorial::IsAt(step); };
}

const Object* OnThePage()
{
    const bool isThere = CostumeTutorial::IsAt(Step::CostumeGetCostumeTouch) || CostumeTutorial::IsAt(Step::CostumeSelectTouch);
    const Object* page = isThere ? FindObject("PopupHumanDetail") : nullptr;
    return page ? page->GetComponent<PopupHumanDetail>()->SomethingToPutOn(CostumeTutorial::IsAt(Step::CostumeGetCostumeTouch)) : nullptr;
}

// The garden's first evening has no greeting. It comes now, back in the garden: the lanterns, the Moon and the news.
Task Greet()
{
    const PlayerTurn turn;
    co_await turn;
    co_await Seconds(2);    // the book is told of first
    constexpr int news = 5;
    co_await StartOffer::ShowUntil(news);
}

// The nearest to the goal first
const bool isLed = TutorialGuide::LeadTo("pictureButton", At(Step::CostumeHumanTouch)) &&
                   TutorialGuide::LeadTo("humanTab", At(Step::CostumeHumanTouch)) &&
                   TutorialGuide::LeadTo("areaButton", At(Step::CostumeHumanTouch), "Tutorial/Tutor_Notice_10_1") &&
                   TutorialGuide::Lead(OnThePage, "Tutorial/Tutor_Guide_10_2") &&
                   TutorialGuide::LeadTo("mountButton", At(Step::CostumeSetTouch), "Tutorial/Tutor_Guide_10_3");
}

bool CostumeTutorial::IsAt(CostumeTutorialStep step)
{
    return Save().IsCostumeTutorial && Save().CostumeTutorialStep == step;
}

void CostumeTutorial::Pass(CostumeTutorialStep step)
{
    if (!IsAt(step))
        return;
    Save().CostumeTutorialStep = static_cast<Step>(static_cast<int>(step) + 1);
    Save().IsCostumeTutorial = Save().CostumeTutorialStep != Step::CostumeTutorialComplete;
    if (!Save().IsCostumeTutorial)
    {
        if (!std::exchange(Save().IsBookOpen, true))
            PopupOpenInfo::Tell(MenuOpen::Book);
        Run(Greet());
    }
}
