#include "game/world/MyLandObj.h"

#include "game/rules/TransformCustomizeHelper.h"

LAYOUT(MyLandObjController);
LAYOUT(MyLandObjManager);

Ref<MyLandObjManager> MyLandObjManager::instance;

void MyLandObjController::SetCustomize(const std::string& customizeId)
{
    for (Object* look : Owner()->Children())
        look->SetActive(look->name == customizeId);
}

void MyLandObjManager::OnStart()
{
    if (instance)
        return;
    instance = this;
    for (MyLandObjController* thing : Owner()->GetComponentsInChildren<MyLandObjController>(true))
        _myLandObjControllerList.emplace_back(thing);

    TransformCustomizeHelper::Init();
    for (const Ref<MyLandObjController>& thing : _myLandObjControllerList)
        if (const std::string& look = TransformCustomizeHelper::UsedCustomizeId(thing->LandObjId()); !look.empty())
            thing->SetCustomize(look);
    TransformCustomizeHelper::UpdateTransformCustomizeHandle = [](ELandObjId landObjId, const std::string& customizeId)
    {
        if (instance)
            instance->SetCustomize(landObjId, customizeId);
    };
}

void MyLandObjManager::SetCustomize(ELandObjId landObjId, const std::string& customizeId)
{
    for (const Ref<MyLandObjController>& thing : _myLandObjControllerList)
        if (thing->LandObjId() == landObjId)
            thing->SetCustomize(customizeId);
}
