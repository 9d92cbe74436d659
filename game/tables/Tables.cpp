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
template bool Table<AchieveTable, AchieveInfo>::ApplyContents(const std::string&);
template bool Table<AnimalTable, AnimalInfo>::ApplyContents(const std::string&);
template bool Table<AreaEvolutionTable, AreaEvolutionInfo>::ApplyContents(const std::string&);
template bool Table<AreaTable, AreaInfo>::ApplyContents(const std::string&);
template bool Table<CameraFilterTable, CameraFilterInfo>::ApplyContents(const std::string&);
template bool Table<CashShopTable, CashShopInfo>::ApplyContents(const std::string&);
template bool Table<ChestRewardTable, ChestRewardInfo>::ApplyContents(const std::string&);
template bool Table<ConstellationsLabTable, ConstellationsLabTableInfo>::ApplyContents(const std::string&);
template bool Table<ConstellationsStarTable, ConstellationsStarInfo>::ApplyContents(const std::string&);
template bool Table<ConstellationsTable, ConstellationsTableInfo>::ApplyContents(const std::string&);
template bool Table<CustomizeTable, CustomizeInfo>::ApplyContents(const std::string&);
template bool Table<DailyRewardTable, DailyRewardInfo>::ApplyContents(const std::string&);
template bool Table<DevicePerfTable, DevicePerfInfo>::ApplyContents(const std::string&);
template bool Table<EventChestRewardTable, EventChestRewardInfo>::ApplyContents(const std::string&);
template bool Table<EventDailyRewardTable, EventDailyRewardInfo>::ApplyContents(const std::string&);
template bool Table<EventMissionRewardTable, EventMissionRewardInfo>::ApplyContents(const std::string&);
template bool Table<EventMissionTable, EventMissionInfo>::ApplyContents(const std::string&);
template bool Table<EventRewardTable, EventRewardInfo>::ApplyContents(const std::string&);
template bool Table<HumanCharTable, HumanCharInfo>::ApplyContents(const std::string&);
template bool Table<HumanEquipTable, HumanEquipTableInfo>::ApplyContents(const std::string&);
template bool Table<HumanJobTable, HumanJobTableInfo>::ApplyContents(const std::string&);
template bool Table<HumanSkillTable, HumanSkillInfo>::ApplyContents(const std::string&);
template bool Table<MakingObjTable, MakingObjTableInfo>::ApplyContents(const std::string&);
template bool Table<MakingTable, MakingTableInfo>::ApplyContents(const std::string&);
template bool Table<MaterialShopTable, MaterialShopInfo>::ApplyContents(const std::string&);
template bool Table<MaterialTable, MaterialTableInfo>::ApplyContents(const std::string&);
template bool Table<MissionTable, MissionInfo>::ApplyContents(const std::string&);
template bool Table<PackageShopTable, PackageShopInfo>::ApplyContents(const std::string&);
template bool Table<PlanetExplorationTable, PlanetExplorationInfo>::ApplyContents(const std::string&);
template bool Table<PlanetTable, PlanetInfo>::ApplyContents(const std::string&);
template bool Table<PremiumPassShopTable, PremiumPassShopInfo>::ApplyContents(const std::string&);
template bool Table<PremiumPassTable, PremiumPassInfo>::ApplyContents(const std::string&);
template bool Table<StarPosition2DTable, StarPosition2DTableInfo>::ApplyContents(const std::string&);
template bool Table<SubscriptionBuffTable, SubscriptionBuffInfo>::ApplyContents(const std::string&);
template bool Table<SubscriptionShopTable, SubscriptionShopInfo>::ApplyContents(const std::string&);
template bool Table<TimeShopTable, TimeShopInfo>::ApplyContents(const std::string&);
template bool Table<TransformTable, TransformTableInfo>::ApplyContents(const std::string&);
template bool Table<EventPackageShopTable, EventPackageShopInfo>::ApplyContents(const std::string&);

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
