#include "game/shop/PackageDisplay.h"

#include "game/core/RewardType.h"
#include "game/tables/HumanEquipTable.h"
#include "game/wardrobe/MyUIHumanController.h"

namespace
{
MyUIHumanController* Dress(Islet& islet, const PackageShopInfo& info)
{
    MyUIHumanController* sam = MyUIHumanController::Place(islet, "");
    for (const RewardInfo& reward : info.RewardInfoList)
        if (reward.RewardType == RewardType::HumanEquipId)
            sam->TryOn(HumanEquipTable::Instance()->GetEquipInfo(reward.RewardValue));
    return sam;
}

void Put(Object& place, const std::string& name)
{
    Object* thing = World::Create(name, &place);
    thing->layer = place.layer;
    auto* model = thing->AddComponent<Model>();
    model->castsShadow = false;
    model->SetModel(name);
}

void PutThings(Islet& islet, const PackageShopInfo& info, const std::string& folder)
{
    for (const std::string& thing : {info.Object1, info.Object2})
        if (thing != "None")
            Put(*islet.figure->Owner(), folder + thing);
}
}

bool PackageDisplay::IsCostume(const PackageShopInfo& info)
{
    return std::ranges::count(info.RewardInfoList, RewardType::HumanEquipId, &RewardInfo::RewardType) > 0;
}

std::vector<RewardInfo> PackageDisplay::RewardsOf(const PackageShopInfo& info)
{
    const auto& rewards = info.RewardInfoList;
    return {rewards.begin(), rewards.begin() + std::min<ptrdiff_t>(info.RewardViewCount, std::ssize(rewards))};
}

void PackageDisplay::Show(Islet& islet, const PackageShopInfo& info)
{
    if (IsCostume(info))
        Dress(islet, info);
    else
        PutThings(islet, info, "Shop/");
}

void PackageDisplay::ShowLarge(Islet& islet, const PackageShopInfo& info)
{
    if (!IsCostume(info))
        return PutThings(islet, info, "Shop/ShopBox/");
    MyUIHumanController* sam = Dress(islet, info);
    Put(*sam->Owner(), "Shop/ShopBox/Costume");
    sam->PlayShowWindow();
}
