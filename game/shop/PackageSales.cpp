#include "game/shop/PackageSales.h"

#include "engine/base/Random.h"
#include "game/core/GameData.h"
#include "game/core/MyDeviceTime.h"
#include "game/shop/Bundle.h"
#include "game/tables/EventPackageShopTable.h"
#include "game/tables/PremiumPassShopTable.h"

namespace
{
SaveUserInfo& Save()
{
    return GameData::instance->SaveUserInfo;
}

const PackageShopTable& Packages()
{
    return *PackageShopTable::Instance();
}

int Draw(const std::vector<int>& indexes, int otherwise)
{
    return indexes.empty() ? otherwise : indexes[Random::Range(0, static_cast<int>(indexes.size()))];
}

bool IsNamed(const PackageShopInfo& info, std::string_view word)
{
    return info.PackageShopId.find(word) != std::string::npos;
}

// Those that were not bought and are not shown.
std::vector<int> FreshCostumePackages(int shown1, int shown2)
{
    const std::vector<PackageShopInfo> costumes = Packages().GetCostumePackageShopInfoList();
    const std::vector<std::string>& bought = Save().purchaseOneGoodsList;
    std::vector<int> fresh;
    for (int index = 0; index < std::ssize(costumes); ++index)
        if (index != shown1 && index != shown2 && std::ranges::find(bought, costumes[index].PackageShopId) == bought.end())
            fresh.push_back(index);
    return fresh;
}
}

void PackageSales::GetPackage(const std::string& id)
{
    static const std::map<std::string, int, std::less<>> sets{{"costume1_package", 3},   {"costume2_package", 1},  {"costume3_package", 7},
                                                              {"costume4_package", 2},   {"costume5_package", 6},  {"costume6_package", 4},
                                                              {"costume7_package", 5},   {"costume8_package", 8},  {"costume9_package", 9},
                                                              {"costume10_package", 10}, {"costume11_package", 11}};

    const PackageShopInfo info = Packages().GetPackageShopInfo(id);
    if (const auto set = sets.find(info.PackageShopId); set != sets.end())
        Save().EquipSetList.push_back(set->second);    // first, so that its own costume chests can hold pieces of it

    Bundle::Give(info.RewardInfoList, GetGameMoneyGetFromType(info));
    if (info.LimitedType == LimitedType::One)
        Save().purchaseOneGoodsList.push_back(info.PackageShopId);
    else if (info.LimitedType == LimitedType::Day)
        Save().purchaseDayGoodsList.push_back(info.PackageShopId);
    CheckPackageShopTime(info);
}

std::string_view PackageSales::GetGameMoneyGetFromType(const PackageShopInfo& info)
{
    constexpr std::array<std::string_view, 16> names{
        "vo_pack_th01", "vo_pack_th02", "vo_pack_th03", "vo_pack_th04", "vo_pack_th05", "vo_pack_th06", "vo_pack_th07", "vo_pack_th08",
        "vo_cost_01",   "vo_cost_02",   "vo_cost_03",   "vo_cost_04",   "vo_cost_05",   "vo_cost_06",   "vo_cost_07",   "vo_pack_new"};
    const auto name = std::ranges::find(names, info.GoogleStoreId);
    return name == names.end() ? names[0] : *name;
}

void PackageSales::CheckPackageShopTime(const PackageShopInfo& info)
{
    SaveUserInfo& save = Save();
    const Ticks now = MyDeviceTime::DateTimeNow();
    if (IsNamed(info, "special"))
    {
        save.SpecialPackageIndex = (save.SpecialPackageIndex + 1) % std::max(Packages().GetSpecialPurchaseGoodsCount(), 1);
        save.ChangeSpecialPackageTime = now;
        return;
    }
    if (!IsNamed(info, "costume"))
        return;

    ++save.PurchaseCostumePackageCount;
    const int place = GetCostumePackageItemIndex(info);
    if (place == 0)
        return;
    int& index = place == 1 ? save.CostumePackageIndex : save.CostumePackageIndex2;
    const int next = FindNextCustumePackageIndex(index);
    index = next == -1 ? index : next;
    (place == 1 ? save.ChangeCostumePackageTime : save.ChangeCostumePackageTime2) = now;
}

int PackageSales::GetCostumePackageItemIndex(const PackageShopInfo& info)
{
    const std::vector<PackageShopInfo> costumes = Packages().GetCostumePackageShopInfoList();
    const auto shows = [&](int index)
    { return index >= 0 && index < std::ssize(costumes) && costumes[index].PackageShopId == info.PackageShopId; };
    return shows(Save().CostumePackageIndex2) ? 2 : shows(Save().CostumePackageIndex) ? 1 : 0;
}

int PackageSales::FindNextCustumePackageIndex(int index)
{
    const int left = Packages().GetCostumePurchaseGoodsCount() - Save().PurchaseCostumePackageCount;
    if (left <= 0)
        return -1;
    if (left == 1)
        if (const std::vector<int> fresh = FreshCostumePackages(-1, -1); !fresh.empty())
            return fresh.front();
    return Draw(FreshCostumePackages(Save().CostumePackageIndex, Save().CostumePackageIndex2), index);
}

int PackageSales::FindNextCustumePackageIndexByMigration()
{
    if (Save().PurchaseCostumePackageCount >= Packages().GetCostumePurchaseGoodsCount())
        return -1;
    return Draw(FreshCostumePackages(Save().CostumePackageIndex, -1), -1);
}

void PackageSales::GetEventPackage(const std::string& id)
{
    const EventPackageShopInfo& info = EventPackageShopTable::Instance()->GetEventPackageShopInfo(id);
    Bundle::Give(info.RewardInfoList, "");
    if (info.LimitedType == LimitedType::Day)
        Save().purchaseDayGoodsList.push_back(info.EventPackageShopId);
}

void PackageSales::GetPremiumPass(const std::string& id)
{
    Save().PurchaseSeason = VelumeUtil::GetCurrentSeason();
    Bundle::Give(PremiumPassShopTable::Instance()->GetPremiumPassShopInfo(id).RewardInfoList, "vo_pack_achp");
}

void PackageSales::GetLimitEventPass()
{
    Save().IsLimitEventPass = true;
}
