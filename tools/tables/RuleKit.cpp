#include "tools/tables/RuleKit.h"

#include "engine/base/Content.h"
#include "engine/base/Value.h"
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
#include "game/tables/MyTableHelper.h"
#include "game/tables/SubscriptionBuffTable.h"
#include "game/tables/Tables.h"
#include "game/tables/TransformTable.h"
#include "tools/tables/Rules.h"

namespace
{
std::vector<std::string> problems;
}

void ReportProblem(std::string problem)
{
    problems.push_back(std::move(problem));
}

void Place::Expect(bool isRight, std::string_view column, std::string_view message) const
{
    if (isRight)
        return;
    const auto table = std::ranges::find(Tables::All(), _table, [](const ITableBase* one) { return MyDebug::NameOf(typeid(*one)); });
    const auto cells = MyTableHelper::CsvToArrayArray(MyTableHelper::LoadDecryptedTable((*table)->Filename()).value_or(""));
    size_t row = std::max(_row - 1, 1);
    while (_row == 0 && row < cells.size() && cells[row][0] != _key)
        ++row;
    if (row >= cells.size())
        return ReportProblem(Format("{0}: expected a row {1}, found none", _table, _key));

    const size_t index = std::ranges::find(cells[0], column, [](const auto& cell) { return cell.value_or(""); }) - cells[0].begin();
    const std::string text = index < cells[0].size() ? cells[row][index].value_or("") : _key;
    const std::string found = text == _key ? "" : " \"" + text + "\"";
    ReportProblem(Format("{0}, row {1} ({2}), {3}{4}: {5}", _table, row + 1, _key, column, found, message));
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
    place.Expect(Texts::Has(term), column, "content/texts has no term " + term);
}

void CheckSprite(const Place& place, std::string_view column, const std::string& name)
{
    place.Expect(Sprites::Find(name) != nullptr, column, "content/sprites has no sprite " + name);
}

void CheckModel(const Place& place, std::string_view column, const std::string& name)
{
    place.Expect(Content::Has("models/" + name + ".model"), column, "content/models has no model " + name);
}

// Returns whether the game can give a reward of this type with this value.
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

void CheckReward(const RewardInfo& reward, const Place& place, std::string_view columns)
{
    const std::string type(EnumName(reward.RewardType));
    const bool isAmount = IsGivable(reward.RewardType, "1");
    place.Expect(IsGivable(reward.RewardType, reward.RewardValue), Format(columns, "Value"),
                 Format("expected {0}, because the reward's type is {1}",
                        isAmount                                        ? "a whole number"
                        : reward.RewardType == RewardType::None         ? "None"
                        : reward.RewardType == RewardType::HumanEquipId ? "an existing HumanEquipId with IsInvisible 0"
                                                                        : "an existing " + type,
                        type));
    const bool hasPieces = reward.RewardType == RewardType::AnimalId || reward.RewardType == RewardType::HumanEquipId ||
                           reward.RewardType == RewardType::MaterialId;
    place.Expect(!hasPieces || reward.RewardCount >= 1, Format(columns, "Count"), "expected 1 or more: otherwise the player gets nothing");
}

namespace
{
// Returns the targets to which the game applies a buff of this type.
std::set<BuffTarget> TargetsOf(BuffType type, bool isCostume)
{
    static const std::map<BuffType, std::set<BuffTarget>> applied{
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
    // Additional targets for costumes: the character who wears the costume, and that character's area.
    static const std::map<BuffType, BuffTarget> appliedToWearer{{BuffType::HeartGet, BuffTarget::Human},
                                                                {BuffType::StarGet, BuffTarget::Area},
                                                                {BuffType::AreaLvUpDecrease, BuffTarget::Area},
                                                                {BuffType::HumanLvUpDecrease, BuffTarget::Human}};
    const auto found = applied.find(type);
    std::set<BuffTarget> targets = found == applied.end() ? std::set<BuffTarget>() : found->second;
    if (const auto own = appliedToWearer.find(type); isCostume && own != appliedToWearer.end())
        targets.insert(own->second);
    return targets;
}

bool IsApplied(BuffType type, BuffTarget target, bool isCostume)
{
    return type == BuffType::None || TargetsOf(type, isCostume).contains(target);
}
}

void CheckBuff(const Place& place, std::string_view column, BuffType type, BuffTarget target, bool isCostume)
{
    const std::set<BuffTarget> targets = TargetsOf(type, isCostume);
    place.Expect(IsApplied(type, target, isCostume), column,
                 targets.empty() ? Format("the game never applies a buff {0} from this table", EnumName(type))
                                 : Format("expected {0}, to which the game applies the buff {1}", ListOf(targets, " or "), EnumName(type)));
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

std::string WhyUnreachable(UnLockType type, const std::string& value, int count)
{
    const auto check = [count](bool isKnown, std::string_view id, int highest)
    {
        return !isKnown          ? Format("expected an existing {0}", id)
               : count > highest ? Format("the highest level is {0}, so {1} can't be reached", highest, count)
                                 : "";
    };
    switch (type)
    {
    case UnLockType::AreaLv:
        return check(IsArea(value), "AreaId", The<CommonTable>().MaxAreaLvUp);
    case UnLockType::AnimalLv:
        return check(IsAnimal(value), "AnimalId", The<CommonTable>().MaxAnimalLvUp);
    case UnLockType::ConstellationsLab:
        return check(IsConstellation(value), "ConstellationsId", The<ConstellationsTable>().GetLabCount(value));
    default:
        return value.empty() || value == "None" ? "" : Format("expected None, because UnLockType is {0}", EnumName(type));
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
