#include "game/humans/MyHumanActionPoint.h"

#include "engine/base/Random.h"

LAYOUT(MyHumanActionPoint, currentMotion, actionType, duration, talkList, isDefaultAction);

std::string MyHumanActionPoint::Tool(const std::string& own) const
{
    static const std::map<MyHumanMotion, std::string> tools{
        {MyHumanMotion::Fishing, "fishingrod_01_lh"},
        {MyHumanMotion::Cooking, "cookingpan_01_lh"},
        {MyHumanMotion::Watering, "wateringcan_01_lh"},
        {MyHumanMotion::Researcher, "chart_01_lh"},
        {MyHumanMotion::PickAxe, "pickaxe_01_lh"},
        {MyHumanMotion::Hammering, "hammer_01_lh"},
        {MyHumanMotion::BeeKeeping, "butterflynet_01_lh"},
        {MyHumanMotion::Barista, "coffeecupLatte_01_lh"},
        {MyHumanMotion::Lifeguard, "lifeguardtube_01_lh"},
        {MyHumanMotion::Pilot, "spanner_01_lh"},
        {MyHumanMotion::Exploration, "magnifyingglass_01_lh"},
        {MyHumanMotion::RedRidingHood, "basket_01_lh"},
        {MyHumanMotion::ItemStandEat, "donut_01_lh"},
    };
    if (actionType == MyHumanActionType::Idle || actionType == MyHumanActionType::CostumeSpecial)
        return own;
    const auto tool = tools.find(currentMotion);
    return actionType == MyHumanActionType::AreaSpecial && tool != tools.end() ? tool->second : "None";
}

Object* MyHumanActionPoint::NextMarker()
{
    const std::vector<Object*>& markers = Owner()->Children();
    return markers.empty() ? Owner() : markers[_nextMarker++ % markers.size()];
}
