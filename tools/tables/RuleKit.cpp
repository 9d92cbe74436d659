#include "tools/tables/RuleKit.h"

#include "engine/base/Content.h"
#include "engine/layout/Value.h"
#include "engine/render/Sprites.h"
#include "engine/text/Texts.h"
#include "game/tables/AnimalTable.h"
#include "game/tables/AreaTable.h"
#include "game/tables/CameraFilterTable.h"
#include "game/tables/CommonTable.h"
#include "game/tables/ConstellationsTable.h"
#include "game/tables/CustomizeTable.h"
#include "game/tables/HumanCharTable.h"
#include "game/tables/HumanEquipTable.h"
#include "game/tables/HumanSkillTable.h"
#include "game/tables/MakingObjTable.h"
#include "game/tables/MakingTable.h"
#include "game/tables/MaterialTable.h"
#include "game/tables/SubscriptionBuffTable.h"
#include "game/tables/TransformTable.h"
#include "tools/tables/Rules.h"

namespace
{
std::vector<std::string> problems;
}

void TellBroken(std::string problem)
{
    problems.push_back(std::move(problem));
}

void Place::Expect(bool isRight, std::string_view column, std::string_view otherwise) const
{
    if (!isRight)
        TellBroken(Format("{0}, {1}: {2}", _text, column, otherwise));
}

bool IsWhole(const std::string& text)
{
    int number = 0;
    return ParseValue(text, number) && number >= 0;
}

bool IsAnimal(const std::string& id)
{
    return HasRow<AnimalTable>(id, &AnimalInfo::AnimalId);
}

bool IsCostume(const std::string& id)
{
    return HasRow<HumanEquipTable>(id, &HumanEquipTableInfo::HumanEquipId);
}

bool IsConstellation(const std::string& id)
{
    return HasRow<ConstellationsTable>(id, &ConstellationsTableInfo::ConstellationsId);
}

bool IsArea(const std::string& id)
{
    return AreaTable::ToEnum(id) != AreaId::None;
}

bool IsRecipe(const std::string& id)
{
    return The<MakingTable>().HasMakingTableInfo(id);
}

int AnimalPlaces()
{
    int places = 0;
    for (const AnimalInfo& info : The<AnimalTable>().Rows())
        places += info.PopulationCount + static_cast<int>(info.IncPopulationCountLv.size());
    return places;
}

void CheckTerm(const Place& place, std::string_view column, const std::string& term)
{
    place.Expect(Texts::Has(term), column, "there is no text " + term);
}

void CheckSprite(const Place& place, std::string_view column, const std::string& name)
{
    place.Expect(Sprites::Find(name) != nullptr, column, "there is no picture " + name);
}

void CheckModel(const Place& place, std::string_view column, const std::string& name)
{
    place.Expect(Content::Has("models/" + name + ".model"), column, "there is no model " + name);
}

bool IsGivable(RewardType type, const std::string& value)
{
    switch (type)
    {
    case RewardType::None:
        return value.empty() || value == "None";
    case RewardType::AnimalId:
        return IsAnimal(value);
    case RewardType::HumanEquipId:
        return IsCostume(value) && !The<HumanEquipTable>().GetEquipInfo(value).IsInvisible;
    case RewardType::HumanCharId:
        return HasRow<HumanCharTable>(value, &HumanCharInfo::HumanCharId);
    case RewardType::HumanSkillId:
        return HasRow<HumanSkillTable>(value, &HumanSkillInfo::HumanSkillId);
    case RewardType::CustomizeId:
        return HasRow<CustomizeTable>(value, &CustomizeInfo::CustomizeId) ||
               HasRow<TransformTable>(value, &TransformTableInfo::CustomizeId);
    case RewardType::CameraFilter:
        return ParseEnum<CameraFilterType>(value).has_value();
    case RewardType::MakingObjId:
        return HasRow<MakingObjTable>(value, &MakingObjTableInfo::MakingObjId);
    case RewardType::MaterialId:
        return HasRow<MaterialTable>(value, &MaterialTableInfo::MaterialId);
    case RewardType::RecipeId:
        return IsRecipe(value);
    case RewardType::SubscriptionBuff:
        return HasRow<SubscriptionBuffTable>(value, &SubscriptionBuffInfo::SubscriptionBuffId);
    default:
        return IsWhole(value);
    }
}

void CheckReward(const RewardInfo& reward, const Place& place, std::string_view column)
{
    place.Expect(IsGivable(reward.RewardType, reward.RewardValue), column,
                 Format("{0} can't be \"{1}\"", EnumName(reward.RewardType), reward.RewardValue.Get()));
    const bool hasPieces = reward.RewardType == RewardType::AnimalId || reward.RewardType == RewardType::HumanEquipId ||
                           reward.RewardType == RewardType::MaterialId;
    place.Expect(!hasPieces || reward.RewardCount >= 1, column, "gives no pieces");
}

bool IsRead(BuffType type, BuffTarget target, bool isCostume)
{
    static const std::map<BuffType, std::set<BuffTarget>> read{
        {BuffType::HeartGet, {BuffTarget::All, BuffTarget::HumanAll, BuffTarget::AnimalAll}},
        {BuffType::StarGet, {BuffTarget::All, BuffTarget::AreaAll, BuffTarget::AnimalAll}},
        {BuffType::AnimalHeartGet, {BuffTarget::AnimalAll}},
        {BuffType::AnimalStarGet, {BuffTarget::AnimalAll}},
        {BuffType::AnimalSpawnDecrease, {BuffTarget::AnimalAll}},
        {BuffType::AreaLvUpDecrease, {BuffTarget::AreaAll}},
        {BuffType::AreaGetTime, {BuffTarget::AreaAll}},
        {BuffType::HumanLvUpDecrease, {BuffTarget::HumanAll}},
        {BuffType::HumanGetTime, {BuffTarget::HumanAll}},
        {BuffType::OfflineRewardValue, {BuffTarget::All}},
        {BuffType::MaxOfflineRewardTime, {BuffTarget::All}},
        {BuffType::AdHeartGet, {BuffTarget::All}},
        {BuffType::AdStarGet, {BuffTarget::All}},
        {BuffType::CameraShootHeartGet, {BuffTarget::All}},
        {BuffType::TotalAnimalPopulation, {BuffTarget::All}}};
    static const std::set<std::pair<BuffType, BuffTarget>> worn{{BuffType::HeartGet, BuffTarget::Human},
                                                                {BuffType::StarGet, BuffTarget::Area},
                                                                {BuffType::AreaLvUpDecrease, BuffTarget::Area},
                                                                {BuffType::HumanLvUpDecrease, BuffTarget::Human}};
    const auto targets = read.find(type);
    return type == BuffType::None || (targets != read.end() && targets->second.contains(target)) ||
           (isCostume && worn.contains({type, target}));
}

bool IsInstant(BuffType type)
{
    return type == BuffType::InstantHeartGet || type == BuffType::InstantStarGet || type == BuffType::CostumeGet ||
           type == BuffType::CashGet || type == BuffType::PrimiumChestGet;
}

bool IsDecrease(BuffType type)
{
    return type == BuffType::AnimalSpawnDecrease || type == BuffType::AreaLvUpDecrease || type == BuffType::HumanLvUpDecrease ||
           type == BuffType::AreaGetTime || type == BuffType::HumanGetTime;
}

bool IsReachable(UnLockType type, const std::string& value, int count)
{
    switch (type)
    {
    case UnLockType::AreaLv:
        return IsArea(value) && count <= The<CommonTable>().MaxAreaLvUp;
    case UnLockType::AnimalLv:
        return IsAnimal(value) && count <= The<CommonTable>().MaxAnimalLvUp;
    case UnLockType::ConstellationsLab:
        return IsConstellation(value) && count <= The<ConstellationsTable>().GetLabCount(value);
    default:
        return value.empty() || value == "None";
    }
}

std::vector<std::string> BrokenRules()
{
    problems.clear();
    CheckAmounts();
    CheckIsland();
    CheckSky();
    CheckLooks();
    CheckThings();
    CheckGoals();
    CheckShop();
    CheckConstants();
    return std::exchange(problems, {});
}
