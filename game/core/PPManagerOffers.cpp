#include "engine/base/Json.h"
#include "engine/base/Random.h"
#include "engine/storage/Preferences.h"
#include "game/core/HoroscopeData.h"
#include "game/core/PPManager.h"
#include "game/tables/EventChestRewardTable.h"
#include "game/tables/MaterialShopTable.h"
#include "game/tables/PlanetExplorationTable.h"
#include "game/tables/constants/AdConstants.h"
#include "game/tables/constants/SkyConstants.h"

namespace
{
constexpr std::string_view CashKey = "ADCashGet";

// The JSON object in which a list is stored.
template <class T>
struct Stored
{
    std::vector<T> list;

    FIELDS(list)
};

template <class T>
void WriteList(std::string_view key, std::vector<T> list)
{
    PPManager::Write(key, ToJson(Stored<T>{std::move(list)}));
}

// Returns the stored list. If there is none, or it can't be read, stores and returns the result of `makeDefault`.
template <class T>
std::vector<T> ReadList(std::string_view key, const std::function<std::vector<T>()>& makeDefault)
{
    Stored<T> stored;
    if (!FromJson(Preferences::Sealed().Get<std::string>(key), stored))
    {
        stored.list = makeDefault();
        WriteList(key, stored.list);
    }
    return stored.list;
}

template <class T>
std::vector<T> ReadList(std::string_view key)
{
    return ReadList<T>(key, [] { return std::vector<T>(); });
}

// Returns a random number of gems for watching an ad. AdConstants explains the chances.
int RollCash()
{
    const AdConstants* common = AdConstants::Instance();
    const int roll = Random::Range(1, 101);
    int cash = common->InitAdCashGet;
    int sum = 0;
    for (const int rate : common->AdCashGetRate)
    {
        sum += rate;
        cash += roll >= sum ? common->IncAdCashGet : 0;
    }
    return cash;
}
}

std::vector<HoroscopeData> PPManager::GetMyHoroscope()
{
    GetDailyHoroscopeResData stored;
    FromJson(ReadOrMake<std::string>("MyHoroscopeList", [] { return ToJson(GetDailyHoroscopeResData()); }), stored);
    return stored.HoroscopeList;
}

void PPManager::SetMyHoroscope(std::vector<HoroscopeData> list)
{
    Write("MyHoroscopeList", ToJson(GetDailyHoroscopeResData{.HoroscopeList = std::move(list)}));
}

std::vector<PlanetExplorationInfo> PPManager::GetPlanetExplorationList(const std::string& planetId)
{
    const auto draw = [&] { return PlanetExplorationTable::Instance()->GetRandomPlanetExplorationInfoList(planetId); };
    return ReadList<PlanetExplorationInfo>("PP" + planetId, draw);
}

void PPManager::SetPlanetExplorationList(const std::string& planetId, std::vector<PlanetExplorationInfo> list)
{
    WriteList("PP" + planetId, std::move(list));
}

std::vector<CurrentPlanetExplorationInfo> PPManager::GetCurrentPlanetExplorationList()
{
    return ReadList<CurrentPlanetExplorationInfo>("PPCurrentPlanetExplorationList");
}

void PPManager::SetCurrentPlanetExplorationList(std::vector<CurrentPlanetExplorationInfo> list)
{
    WriteList("PPCurrentPlanetExplorationList", std::move(list));
}

Ticks PPManager::GetFreeExplorationRemainTime()
{
    return ReadOrMake<Ticks>("FreeExplorationRemainTime",
                             [] { return Now() + SkyConstants::Instance()->PlanetExplorationRefreshFree * TicksPerMinute; });
}

void PPManager::SetFreeExplorationRemainTime(Ticks time)
{
    Write("FreeExplorationRemainTime", time);
}

std::vector<MaterialShopInfo> PPManager::GetCurrentMaterialShopList()
{
    return ReadList<MaterialShopInfo>("CurrentMaterialShopList", [] { return MaterialShopTable::Instance()->GetMaterialShopInfoList(); });
}

void PPManager::SetCurrentMaterialShopList(std::vector<MaterialShopInfo> list)
{
    WriteList("CurrentMaterialShopList", std::move(list));
}

std::vector<int> PPManager::GetCurrentGotMaterialShopList()
{
    return ReadList<int>("CurrentGotMaterialShopList");
}

void PPManager::SetCurrentGotMaterialShopList(std::vector<int> list)
{
    WriteList("CurrentGotMaterialShopList", std::move(list));
}

std::string PPManager::GetLastFixedRecipe()
{
    return ReadOrMake<std::string>("LastFixedRecipe",
                                   [] { return EventChestRewardTable::Instance()->GetRandomEventChestRewardInfo().EventChestRewardId; });
}

void PPManager::SetLastFixedRecipe(const std::string& id)
{
    Write("LastFixedRecipe", id);
}

int PPManager::GetADCashGet()
{
    return ReadOrMake<int>(CashKey, RollCash);
}

void PPManager::SetADCashGet()
{
    Write(CashKey, RollCash());
}
