#include "game/humans/MyHumanActionPoint.h"

#include "game/humans/MyHumanManager.h"

LAYOUT(MyHumanActionPoint, currentMotion, actionType, duration, talkList, isDefaultAction);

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
