#include "game/humans/MyHumanActionPoint.h"

#include "engine/paths/Paths.h"
#include "game/humans/MyHumanManager.h"

LAYOUT(MyHumanActionPoint, currentMotion, actionType, duration, talkList, isDefaultAction);

void MyHumanActionPoint::OnCreate()
{
    PathObstacle::MarkPlace(*Owner());
}

std::string MyHumanActionPoint::Tool(const std::string& own) const
{
    if (actionType == MyHumanActionType::Idle || actionType == MyHumanActionType::CostumeSpecial)
        return own;
    return actionType == MyHumanActionType::AreaSpecial ? MyHumanManager::instance->ToolOf(currentMotion) : "None";
}

Object* MyHumanActionPoint::NextMarker()
{
    const std::vector<Object*>& markers = Owner()->Children();
    return markers.empty() ? Owner() : markers[_nextMarker++ % markers.size()];
}
