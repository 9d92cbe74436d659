#include "game/shop/PackageDisplay.h"

#include "game/core/RewardType.h"
#include "game/tables/HumanEquipTable.h"
#include "game/wardrobe/MyUIHumanController.h"

namespace
{
MyUIHumanController* Dress(Islet& islet, const PackageShopInfo& info)
{
    MyUIHumanController* kitten = MyUIHumanController::Place(islet, "");
    for (const RewardInfo& reward : info.RewardInfoList)
        if (reward.RewardType == RewardType::HumanEquipId)
            kitten->TryOn(HumanEquipTable::Instance()->GetEquipInfo(reward.RewardValue));
    return kitten;
}

void AddModel(Object& parent, const std::string& name)
{
    Object* object = World::Create(name, &parent);
    object->layer = parent.layer;
    auto* model = object->AddComponent<Model>();
    model->castsShadow = false;
    model->SetModel(name);
}

void AddModels(Islet& islet, const PackageShopInfo& info, const std::string& folder)
{
    for (const std::string& object : {info.Object1, info.Object2})
        if (object != "None")
            AddModel(*islet.figure->Owner(), folder + object);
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
        AddModels(islet, info, "Shop/");
}

void PackageDisplay::ShowLarge(Islet& islet, const PackageShopInfo& info)
{
    if (!IsCostume(info))
        return AddModels(islet, info, "Shop/ShopBox/");
    MyUIHumanController* kitten = Dress(islet, info);
    AddModel(*kitten->Owner(), "Shop/ShopBox/Costume");
    kitten->PlayShowWindow();
}
