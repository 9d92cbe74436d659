#pragma once

#include "game/core/LazySingleton.h"
#include "game/tables/ITableBase.h"
#include "game/tables/constants/AdConstants.h"
#include "game/tables/constants/AnimalConstants.h"
#include "game/tables/constants/AreaConstants.h"
#include "game/tables/constants/CostumeConstants.h"
#include "game/tables/constants/EventConstants.h"
#include "game/tables/constants/JobConstants.h"
#include "game/tables/constants/MakingConstants.h"
#include "game/tables/constants/OfflineConstants.h"
#include "game/tables/constants/PhotoConstants.h"
#include "game/tables/constants/ShopConstants.h"
#include "game/tables/constants/SkyConstants.h"

// The constants of several features in one object.
template <class... Features>
struct AllConstants : Features...
{
    // Calls visit(name, value) for each constant.
    void ForEach(auto&& visit) { (ForEachField<Features>(*this, visit), ...); }

    void ForEach(auto&& visit) const { (ForEachField<const Features>(*this, visit), ...); }
};

using CommonInfo = AllConstants<AnimalConstants, OfflineConstants, CostumeConstants, EventConstants, AdConstants, JobConstants,
                                AreaConstants, MakingConstants, PhotoConstants, ShopConstants, SkyConstants>;

// The game's design constants, such as prices and chances. If a name ends in "Per", the value is a percentage. Each feature reads its
// constants through a class of its own: ShopConstants::Instance()->NormalChestCash.
class CommonTable : public ITableBase, public LazySingleton<CommonTable>, public CommonInfo
{
public:
    using LazySingleton<CommonTable>::Instance;

    CommonTable() : ITableBase("res_data_1019.txt") {}

    bool ApplyContents(const std::string& csv) override;
};
