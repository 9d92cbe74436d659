#include "game/humans/MyActions.h"

#include "game/humans/BBoyingMyAction.h"
#include "game/humans/CarRacerMyAction.h"
#include "game/humans/MyHumanController.h"
#include "game/humans/PropSkillMyAction.h"
#include "game/humans/TourMyAction.h"

std::shared_ptr<MyActionBase> MakeAction(MyHumanController& human, Ref<MyHumanActionPoint> point)
{
    if (point->actionType != MyHumanActionType::AreaSpecial && point->actionType != MyHumanActionType::CostumeSpecial)
        return std::make_shared<CommonMyAction>(human, point);
    switch (human.MotionAt(*point))
    {
    case MyHumanMotion::WalkFront:
        return std::make_shared<Area3WalkingMyAction>(human, point);
    case MyHumanMotion::ItemPickInPocket:
    case MyHumanMotion::MonkeySearch:
        return std::make_shared<TourMyAction>(human, point);
    case MyHumanMotion::ChairSit:
        return std::make_shared<Area8ChairSitMyAction>(human, point);
    case MyHumanMotion::BearIdle:
        return std::make_shared<Area9MonitoringMyAction>(human, point);
    case MyHumanMotion::BBoying:
        return std::make_shared<BBoyingMyAction>(human, point);
    case MyHumanMotion::CarRacer:
        return std::make_shared<CarRacerMyAction>(human, point);
    default:
        return std::make_shared<CommonMyAction>(human, point);
    }
}

std::shared_ptr<MyActionBase> MakeSkillAction(MyHumanController& human, Ref<MyHumanActionPoint> point, bool isUsingCamera)
{
    switch (human.MotionAt(*point))
    {
    case MyHumanMotion::BBoying:
        return std::make_shared<BBoyingSkillMyAction>(human, point, isUsingCamera);
    case MyHumanMotion::CarRacer:
        return std::make_shared<CarRacerSkillMyAction>(human, point, isUsingCamera);
    case MyHumanMotion::Tailor:
        return std::make_shared<TailorSkillMyAction>(human, point, isUsingCamera);
    case MyHumanMotion::TrainDeputy:
        return std::make_shared<TrainSkillMyAction>(human, point, isUsingCamera);
    default:
        return std::make_shared<CommonSkillMyAction>(human, point, isUsingCamera);
    }
}
