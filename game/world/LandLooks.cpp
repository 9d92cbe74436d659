#include "game/world/LandLooks.h"

#include "engine/objects/World.h"
#include "game/core/GameData.h"
#include "game/rules/HomeBuffs.h"

namespace
{
std::vector<std::string>& Used()
{
    return GameData::instance->SaveUserInfo.UsedCustomizeIdList;
}

bool Contains(const std::vector<std::string>& list, const std::string& id)
{
    return std::ranges::find(list, id) != list.end();
}
}

bool LandLooks::IsOwned(const TransformTableInfo& look)
{
    return look.IsDefault || Contains(GameData::instance->SaveUserInfo.GotCustomizeList, look.CustomizeId);
}

bool LandLooks::IsUsed(const TransformTableInfo& look)
{
    const auto& looks = TransformTable::Instance()->GetTransformTableInfoList(look.LandObjId);
    const bool isAnyUsed = std::ranges::any_of(looks, [](const TransformTableInfo& other) { return Contains(Used(), other.CustomizeId); });
    return isAnyUsed ? Contains(Used(), look.CustomizeId) : look.IsDefault;
}

void LandLooks::Use(const TransformTableInfo& look)
{
    if (!IsOwned(look))
        return;
    for (const TransformTableInfo& other : TransformTable::Instance()->GetTransformTableInfoList(look.LandObjId))
        std::erase(Used(), other.CustomizeId);
    Used().push_back(look.CustomizeId);
    HomeBuffs::ClearCachedBuffValue(CachedBuffGroup::PassiveCustomize);
    ShowAll();
}

void LandLooks::ShowAll()
{
    for (const TransformTableInfo& look : TransformTable::Instance()->TransformTableInfoList())
        if (const Object* thing = FindObject(EnumName(look.LandObjId)))
            if (Object* model = thing->Child(look.CustomizeId))
                model->SetActive(IsUsed(look));
}
