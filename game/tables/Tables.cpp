#include "game/tables/Tables.h"

#include "game/tables/AchieveTable.h"
#include "game/tables/AnimalTable.h"
#include "game/tables/AreaEvolutionTable.h"
#include "game/tables/AreaTable.h"
#include "game/tables/CameraFilterTable.h"
#include "game/tables/CashShopTable.h"
#include "game/tables/ChestRewardTable.h"
#include "game/tables/CommonTable.h"
#include "game/tables/ConstellationsLabTable.h"
#include "game/tables/ConstellationsStarTable.h"
#include "game/tables/ConstellationsTable.h"
#include "game/tables/CustomizeTable.h"
#include "game/tables/DailyRewardTable.h"
#include "game/tables/DevicePerfTable.h"
#include "game/tables/EventChestRewardTable.h"
#include "game/tables/EventDailyRewardTable.h"
#include "game/tables/EventMissionRewardTable.h"
#include "game/tables/EventMissionTable.h"
#include "game/tables/EventPackageShopTable.h"
#include "game/tables/EventRewardTable.h"
#include "game/tables/HumanCharTable.h"
#include "game/tables/HumanEquipTable.h"
#include "game/tables/HumanJobTable.h"
#include "game/tables/HumanSkillTable.h"
#include "game/tables/MakingObjTable.h"
#include "game/tables/MakingTable.h"
#include "game/tables/MaterialShopTable.h"
#include "game/tables/MaterialTable.h"
#include "game/tables/MissionTable.h"
#include "game/tables/PackageShopTable.h"
#include "game/tables/PlanetExplorationTable.h"
#include "game/tables/PlanetTable.h"
#include "game/tables/PremiumPassShopTable.h"
#include "game/tables/PremiumPassTable.h"
#include "game/tables/StarPosition2DTable.h"
#include "game/tables/SubscriptionBuffTable.h"
#include "game/tables/SubscriptionShopTable.h"
#include "game/tables/TableColumns.h"
#include "game/tables/TimeShopTable.h"
#include "game/tables/TransformTable.h"

// The reading of each row is built here once, whoever asks a table.
template class Table<AchieveTable, AchieveInfo>;
template class Table<AnimalTable, AnimalInfo>;
template class Table<AreaEvolutionTable, AreaEvolutionInfo>;
template class Table<AreaTable, AreaInfo>;
template class Table<CameraFilterTable, CameraFilterInfo>;
template class Table<CashShopTable, CashShopInfo>;
template class Table<ChestRewardTable, ChestRewardInfo>;
template class Table<ConstellationsLabTable, ConstellationsLabTableInfo>;
template class Table<ConstellationsStarTable, ConstellationsStarInfo>;
template class Table<ConstellationsTable, ConstellationsTableInfo>;
template class Table<CustomizeTable, CustomizeInfo>;
template class Table<DailyRewardTable, DailyRewardInfo>;
template class Table<DevicePerfTable, DevicePerfInfo>;
template class Table<EventChestRewardTable, EventChestRewardInfo>;
template class Table<EventDailyRewardTable, EventDailyRewardInfo>;
template class Table<EventMissionRewardTable, EventMissionRewardInfo>;
template class Table<EventMissionTable, EventMissionInfo>;
template class Table<EventRewardTable, EventRewardInfo>;
template class Table<HumanCharTable, HumanCharInfo>;
template class Table<HumanEquipTable, HumanEquipTableInfo>;
template class Table<HumanJobTable, HumanJobTableInfo>;
template class Table<HumanSkillTable, HumanSkillInfo>;
template class Table<MakingObjTable, MakingObjTableInfo>;
template class Table<MakingTable, MakingTableInfo>;
template class Table<MaterialShopTable, MaterialShopInfo>;
template class Table<MaterialTable, MaterialTableInfo>;
template class Table<MissionTable, MissionInfo>;
template class Table<PackageShopTable, PackageShopInfo>;
template class Table<PlanetExplorationTable, PlanetExplorationInfo>;
template class Table<PlanetTable, PlanetInfo>;
template class Table<PremiumPassShopTable, PremiumPassShopInfo>;
template class Table<PremiumPassTable, PremiumPassInfo>;
template class Table<StarPosition2DTable, StarPosition2DTableInfo>;
template class Table<SubscriptionBuffTable, SubscriptionBuffInfo>;
template class Table<SubscriptionShopTable, SubscriptionShopInfo>;
template class Table<TimeShopTable, TimeShopInfo>;
template class Table<TransformTable, TransformTableInfo>;
template class Table<EventPackageShopTable, EventPackageShopInfo>;

const std::vector<ITableBase*>& Tables::All()
{
    static PerRun<std::vector<ITableBase*>> tables;
    if (tables->empty())
        tables = {AchieveTable::Instance(),
                  AnimalTable::Instance(),
                  AreaEvolutionTable::Instance(),
                  AreaTable::Instance(),
                  CameraFilterTable::Instance(),
                  CashShopTable::Instance(),
                  ChestRewardTable::Instance(),
                  CommonTable::Instance(),
                  ConstellationsLabTable::Instance(),
                  ConstellationsStarTable::Instance(),
                  ConstellationsTable::Instance(),
                  CustomizeTable::Instance(),
                  DailyRewardTable::Instance(),
                  DevicePerfTable::Instance(),
                  EventChestRewardTable::Instance(),
                  EventDailyRewardTable::Instance(),
                  EventMissionRewardTable::Instance(),
                  EventMissionTable::Instance(),
                  EventRewardTable::Instance(),
                  HumanCharTable::Instance(),
                  HumanEquipTable::Instance(),
                  HumanJobTable::Instance(),
                  HumanSkillTable::Instance(),
                  MakingObjTable::Instance(),
                  MakingTable::Instance(),
                  MaterialShopTable::Instance(),
                  MaterialTable::Instance(),
                  MissionTable::Instance(),
                  PackageShopTable::Instance(),
                  PlanetExplorationTable::Instance(),
                  PlanetTable::Instance(),
                  PremiumPassShopTable::Instance(),
                  PremiumPassTable::Instance(),
                  StarPosition2DTable::Instance(),
                  SubscriptionBuffTable::Instance(),
                  SubscriptionShopTable::Instance(),
                  TimeShopTable::Instance(),
                  TransformTable::Instance(),
                  EventPackageShopTable::Instance()};
    return tables;
}

std::vector<std::string> Tables::Initialize()
{
    std::vector<std::string> errors;
    for (ITableBase* table : All())
    {
        table->Initialize();
        errors.insert(errors.end(), table->Errors().begin(), table->Errors().end());
    }
    return errors;
}
