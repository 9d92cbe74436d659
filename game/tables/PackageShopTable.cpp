#include "game/tables/PackageShopTable.h"

#include "game/tables/ReadTable.h"

READ_TABLE(PackageShopTable, PackageShopInfo);

namespace
{
auto IsNamed(std::string_view word)
{
    return [word](const PackageShopInfo& info) { return info.PackageShopId.find(word) != std::string::npos; };
}

PackageShopInfo At(const std::vector<PackageShopInfo>& list, int index)
{
    return list.empty() ? PackageShopInfo() : list[index < 0 || index >= std::ssize(list) ? 0 : index];
}
}

std::vector<PackageShopInfo> PackageShopTable::GetSpecialPackageShopInfo() const
{
    return Where(IsNamed("special"));
}

PackageShopInfo PackageShopTable::GetSpecialPackageShopInfo(int index) const
{
    return At(GetSpecialPackageShopInfo(), index);
}

int PackageShopTable::GetSpecialPurchaseGoodsCount() const
{
    return static_cast<int>(GetSpecialPackageShopInfo().size());
}

std::vector<PackageShopInfo> PackageShopTable::GetCostumePackageShopInfoList() const
{
    return Where(IsNamed("costume"));
}

PackageShopInfo PackageShopTable::GetCostumePackageShopInfo(int index) const
{
    return At(GetCostumePackageShopInfoList(), index);
}

int PackageShopTable::GetCostumePurchaseGoodsCount() const
{
    return static_cast<int>(GetCostumePackageShopInfoList().size());
}
