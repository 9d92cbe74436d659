#include "tools/tables/Simulation.h"

#include "game/core/NumUtils.h"
#include "game/tables/AreaEvolutionTable.h"
#include "game/tables/AreaTable.h"
#include "game/tables/CommonTable.h"
#include "game/tables/ConstellationsLabTable.h"
#include "game/tables/ConstellationsTable.h"
#include "game/tables/HumanCharTable.h"
#include "game/tables/MissionTable.h"
#include "game/tables/PlanetTable.h"

#include <cstdio>

namespace
{
constexpr double Minute = 60, Hour = 3600, Day = 86400;
constexpr double Never = std::numeric_limits<double>::infinity();

struct Habits
{
    std::string_view name;
    bool hasBuffs = true;
    bool sleeps = true;           // eight hours a night; only some of them earn
    bool watchesFilms = false;    // one for hearts and one for stars whenever they are offered
};

// One player's game. Hearts open areas and teach the folk, stars let areas grow and open constellations.
class Player
{
public:
    explicit Player(const Habits& habits) : _habits(habits), _areas(AreaTable::Instance()->Rows().size())
    {
        _areas[0] = {.level = 1, .human = 1};
    }

    void PlayTo(double end)
    {
        while (_time < end)
        {
            TakeLabSteps();
            DoMissions();
            const Purchase star = Best(StarPurchases(), StarsPerSecond());
            const Purchase heart = Best(HeartPurchases(), HeartsPerSecond());
            const double wait =
                std::max(0.0, std::min({Wait(star, _stars, StarsPerSecond()), Wait(heart, _hearts, HeartsPerSecond()), end - _time}));
            Pass(wait);
            for (const auto& [purchase, wallet] : {std::pair{&star, &_stars}, {&heart, &_hearts}})
                if (purchase->buy && *wallet >= purchase->price * (1 - 1e-9))
                {
                    *wallet -= purchase->price;
                    purchase->buy();
                }
        }
    }

    double StarsPerSecond() const
    {
        const auto& rows = AreaTable::Instance()->Rows();
        double sum = 0;
        for (size_t place = 0; place < _areas.size(); ++place)
            if (const int level = _areas[place].level; level > 0)
                sum += AreaIncome(rows[place], level);
        return sum;
    }

    double HeartsPerSecond() const
    {
        const auto& rows = HumanCharTable::Instance()->Rows();
        double sum = 0;
        for (size_t place = 0; place < _areas.size(); ++place)
            if (const int level = _areas[place].human; level > 0)
                sum += HumanIncome(rows[place], level);
        return sum;
    }

    const std::vector<std::pair<double, std::string>>& Events() const { return _events; }

    std::string Levels() const
    {
        std::string text;
        for (const Area& area : _areas)
            text += area.level == 0 ? "" : " " + std::to_string(area.level) + "/" + std::to_string(area.human);
        return text;
    }

    int OpenAreas() const
    {
        return static_cast<int>(std::ranges::count_if(_areas, [](const Area& area) { return area.level > 0; }));
    }

private:
    struct Area
    {
        int level = 0;
        int human = 0;    // its owner's
    };

    struct Purchase
    {
        double price = 0;
        double gain = 0;    // more income; none for what opens something new
        std::function<void()> buy;
    };

    static const CommonTable& Common() { return *CommonTable::Instance(); }

    double AreaIncome(const AreaInfo& info, int level) const
    {
        const double bonus = level / Common().AreaBonusGetLv * Common().AreaBonusGetValue * 0.01;
        return info.InitStarGet * std::pow(1 + info.IncStarGet * 0.01, level - 1) * (1 + Buff(BuffType::StarGet) + bonus) / info.GetTime;
    }

    double HumanIncome(const HumanCharInfo& info, int level) const
    {
        const double bonus = level / Common().HumanCharBonusGetLv * Common().HumanCharBonusGetValue * 0.01;
        return info.InitHeartGet * std::pow(1 + info.IncHeartGet * 0.01, level - 1) * (1 + Buff(BuffType::HeartGet) + bonus) / info.GetTime;
    }

    // Of evolutions and labs; costumes, animals and skills come on top of it.
    double Buff(BuffType type) const
    {
        if (!_habits.hasBuffs)
            return 0;
        const auto known = _buffs.find(type);
        return known == _buffs.end() ? 0 : known->second * 0.01;
    }

    void CountBuffs()
    {
        _buffs.clear();
        for (size_t place = 0; place < _areas.size(); ++place)
        {
            const AreaInfo& info = AreaTable::Instance()->Rows()[place];
            const AreaEvolutionInfo& evolution = AreaEvolutionTable::Instance()->GetAreaEvolutionInfo(
                std::string(EnumName(info.AreaId)), AreaTable::Instance()->CalcUpgradeStep(info.AreaId, _areas[place].level) - 1);
            _buffs[evolution.BuffType] += evolution.BuffValue;
        }
        for (const auto& [id, level] : _labs)
            for (int step = 1; step <= level; ++step)
            {
                const ConstellationsLabTableInfo& info = ConstellationsLabTable::Instance()->GetConstellationLabInfo(id, step);
                _buffs[info.BuffType] += info.BuffValue;
            }
    }

    std::vector<Purchase> StarPurchases()
    {
        std::vector<Purchase> purchases;
        const auto& rows = AreaTable::Instance()->Rows();
        for (size_t place = 0; place < _areas.size(); ++place)
        {
            Area& area = _areas[place];
            const AreaInfo& info = rows[place];
            const bool isHeldBack = area.level >= Common().AreaLvUpLimitStart &&
                                    area.level - Common().AreaLvUpLimitStart >= area.human / Common().AreaLvUpLimit;
            if (area.level == 0 || area.level >= info.MaxLvUp || isHeldBack)
                continue;
            purchases.push_back({info.InitLvUpUse * std::pow(1 + info.IncLvUpUse * 0.01, area.level - 1),
                                 AreaIncome(info, area.level + 1) - AreaIncome(info, area.level), [this, place] { GrowArea(place); }});
        }
        for (const ConstellationsTableInfo& info : ConstellationsTable::Instance()->Rows())
            if (!_labs.contains(info.ConstellationsId) && IsLabAt(info.UnLockValue, info.UnLockCount))
                purchases.push_back({info.OpenUse, 0, [this, &info] { OpenSky(info.ConstellationsId); }});
        for (const PlanetInfo& info : PlanetTable::Instance()->Rows())
            if (!_planets.contains(info.PlanetId) && IsLabAt(info.UnLockValue, info.UnLockCount))
                purchases.push_back({info.OpenUse, 0, [this, &info] { OpenPlanet(info.PlanetId); }});
        return purchases;
    }

    std::vector<Purchase> HeartPurchases()
    {
        std::vector<Purchase> purchases;
        const auto& humans = HumanCharTable::Instance()->Rows();
        const auto& areas = AreaTable::Instance()->Rows();
        for (size_t place = 0; place < _areas.size(); ++place)
        {
            const int level = _areas[place].human;
            const HumanCharInfo& human = humans[place];
            if (level > 0 && level < human.MaxLvUp)
                purchases.push_back({human.InitLvUpUse * std::pow(1 + human.IncLvUpUse * 0.01, level - 1),
                                     HumanIncome(human, level + 1) - HumanIncome(human, level), [this, place] { ++_areas[place].human; }});

            const AreaInfo& area = areas[place];
            if (_areas[place].level == 0 && _areas[place - 1].level >= area.UnLockCount)
                purchases.push_back({area.OpenUse, 0, [this, place] { OpenArea(place); }});
        }
        return purchases;
    }

    // Something new, once it costs no more than a quarter of an hour; else what is earned and paid back soonest.
    static Purchase Best(const std::vector<Purchase>& purchases, double income)
    {
        const auto time = [income](const Purchase& purchase)
        {
            if (purchase.gain > 0)
                return purchase.price / income + purchase.price / purchase.gain;
            return purchase.price < 15 * Minute * income ? 0 : Never;
        };
        const auto best = std::ranges::min_element(purchases, {}, time);
        return best == purchases.end() || time(*best) == Never ? Purchase() : *best;
    }

    double Wait(const Purchase& purchase, double wallet, double income) const
    {
        return purchase.buy ? (purchase.price - wallet) / (income * Share()) : Never;
    }

    double Share() const
    {
        constexpr double collected = 0.7;    // nobody sees every heart
        return collected * (_habits.watchesFilms ? 2 : 1);
    }

    void Pass(double seconds)
    {
        while (seconds > 0)
        {
            const double untilBed = _habits.sleeps ? _bedtime - _time : Never;
            const double awake = std::min(seconds, untilBed);
            Earn(awake * Share());
            _time += awake;
            seconds -= awake;
            if (_time < _bedtime || !_habits.sleeps)
                continue;

            const double night = 8 * Hour;
            const double film = _habits.watchesFilms ? 1 + Common().AdOfflineRewardValuePer * 0.01 : 1;
            Earn(std::min(night, Common().InitOfflineRewardTime * Minute) * film);
            _time += night;
            _bedtime += Day;
            seconds = 0;    // a new look at what to buy
        }
    }

    void Earn(double seconds)
    {
        _stars += StarsPerSecond() * seconds;
        _hearts += HeartsPerSecond() * seconds;
    }

    bool IsLabAt(const std::string& constellation, int level) const
    {
        const auto lab = _labs.find(constellation);
        return constellation == "None" || (lab != _labs.end() && lab->second >= level);
    }

    void GrowArea(size_t place)
    {
        const AreaInfo& info = AreaTable::Instance()->Rows()[place];
        if (++_areas[place].level == info.EvolutionLvUp && _areas[place].human == 0)
        {
            _areas[place].human = 1;
            Tell(info.HumanCharId);
        }
        CountBuffs();
    }

    void OpenArea(size_t place)
    {
        _areas[place].level = 1;
        Tell(std::string(EnumName(AreaTable::Instance()->Rows()[place].AreaId)));
    }

    void OpenSky(const std::string& constellation)
    {
        _labs[constellation] = 0;
        Tell(constellation);
        if (_labs.size() == 1)    // the first one's thanks
        {
            _stars += 600;
            _hearts += 2500;
        }
    }

    void OpenPlanet(const std::string& planet)
    {
        _planets.insert(planet);
        Tell(planet);
    }

    // Lab steps cost nothing: they wait for an area.
    void TakeLabSteps()
    {
        for (auto& [id, level] : _labs)
            while (true)
            {
                const ConstellationsLabTableInfo& next = ConstellationsLabTable::Instance()->GetConstellationLabInfo(id, level + 1);
                const AreaId area = AreaTable::ToEnum(next.UnLockValue);
                if (area == AreaId::None || _areas[static_cast<int>(area) - 1].level < next.UnLockCount)
                    break;
                ++level;
                CountBuffs();
            }
        for (const PlanetInfo& info : PlanetTable::Instance()->Rows())
            if (!_hasPlanetGift && IsLabAt(info.UnLockValue, info.UnLockCount))
            {
                _hasPlanetGift = true;
                _stars += 2e9;
            }
    }

    // Missions about the island are done once it is so far; all others take a few minutes of play.
    void DoMissions()
    {
        const std::vector<MissionInfo>& missions = MissionTable::Instance()->Rows();
        while (_mission < missions.size() && missions[_mission].MissionCategory == MissionCategory::Main && IsDone(missions[_mission]))
        {
            _stars += StarsPerSecond() * std::stod(missions[_mission].RewardValue.Get()) * 0.01;
            _missionBegun = _time;
            if (++_mission % 10 == 0)
                Tell("mission " + std::to_string(_mission));
        }
    }

    bool IsDone(const MissionInfo& info) const
    {
        const AreaId area = AreaTable::ToEnum(info.MissionClearValue);
        if (area != AreaId::None)
            return _areas[static_cast<int>(area) - 1].level >= info.MissionClearCount;
        if (info.MissionType == MissionType::ConstellationLab)
            return IsLabAt(info.MissionClearValue, info.MissionClearCount);
        return _time >= _missionBegun + 4 * Minute;
    }

    void Tell(const std::string& what) { _events.emplace_back(_time, what); }

    Habits _habits;
    std::vector<Area> _areas;
    std::map<std::string, int> _labs;
    std::set<std::string> _planets;
    std::map<BuffType, double> _buffs;
    std::vector<std::pair<double, std::string>> _events;
    double _stars = 500, _hearts = 500;
    double _time = 0;
    double _bedtime = 4 * Hour;    // the game is met in the evening
    bool _hasPlanetGift = false;
    size_t _mission = 0;
    double _missionBegun = 0;
};

std::string TimeText(double seconds)
{
    char text[32];
    if (seconds < Hour)
        std::snprintf(text, sizeof text, "%.0f min", seconds / Minute);
    else if (seconds < 2 * Day)
        std::snprintf(text, sizeof text, "%.1f h", seconds / Hour);
    else
        std::snprintf(text, sizeof text, "%.1f d", seconds / Day);
    return text;
}

void Print(const Habits& habits)
{
    std::printf("\n%s\n%8s %10s %10s %6s  levels of areas/folk\n", habits.name.data(), "", "stars/s", "hearts/s", "areas");
    Player player(habits);
    for (const double time : {15 * Minute, Hour, 4 * Hour, Day, 4 * Day, 14 * Day, 30 * Day, 90 * Day, 180 * Day, 360 * Day})
    {
        player.PlayTo(time);
        std::printf("%8s %10.0e %10.0e %6d %s\n", TimeText(time).c_str(), player.StarsPerSecond(), player.HeartsPerSecond(),
                    player.OpenAreas(), player.Levels().c_str());
    }
    std::string line;
    for (const auto& [time, what] : player.Events())
    {
        line += (line.empty() ? "" : ", ") + what + " " + TimeText(time);
        if (line.size() > 120)
            std::printf("%s\n", std::exchange(line, "").c_str());
    }
    std::printf("%s\n", line.c_str());
}
}

void SimulateEconomy()
{
    for (const Habits& habits : {Habits{"Nonstop, without buffs", false, false, false}, Habits{"Sleeps at night"},
                                 Habits{"Sleeps at night and watches all films", true, true, true}})
        Print(habits);
}
