#include "engine/base/Content.h"
#include "game/tables/CommonTable.h"
#include "game/tables/EventChestRewardTable.h"
#include "game/tables/HumanJobTable.h"
#include "game/tables/MakingObjTable.h"
#include "game/tables/MakingTable.h"
#include "game/tables/MaterialShopTable.h"
#include "game/tables/MaterialTable.h"
#include "tools/tables/RuleKit.h"

namespace
{
void CheckCrafting()
{
    // Each kind of decoration has a fixed list of positions on the island: the elements in DecorationPlaces.xml that are named after it.
    // There must be MaxMakingCount of them, one for each copy that the player can make.
    const std::string places = Content::Read("layouts/DecorationPlaces.xml").value_or("");
    const auto countPlaces = [&](const std::string& id)
    {
        const std::string name = "name=\"" + id + "\"";
        int count = 0;
        for (size_t found = places.find(name); found != places.npos; found = places.find(name, found + 1))
            ++count;
        return count;
    };

    EachRow<MakingTable>(
        [&](const MakingTableInfo& info, const Place& place)
        {
            const int places = countPlaces(info.RecipeId);
            place.Expect(
                info.MakingType != MakingType::Deco || info.MaxMakingCount == places, "MaxMakingCount",
                Format("expected {0}, the number of elements named {1} in content/scenes/DecorationPlaces.xml", places, info.RecipeId));
            place.Expect(
                info.MakingType != MakingType::RewardItem || info.MaxMakingCount == 0, "MaxMakingCount",
                "expected 0, for no limit: the save doesn't count these items, so the limit would start again with each start of the game");
            place.Expect(info.MakingType != MakingType::Deco || HasRow<MakingObjTable>(info.RecipeId, &MakingObjTableInfo::MakingObjId),
                         "RecipeId", "MakingObj_1035.csv has no row for this decoration");
            place.Expect(info.MaterialList.size() >= 2, "MaterialId2", "expected at least two materials");
            for (const MakingMaterialInfo& material : info.MaterialList)
                place.Expect(HasRow<MaterialTable>(material.MaterialId, &MaterialTableInfo::MaterialId) && material.MaterialCount > 0,
                             "MaterialId1",
                             Format("expected existing MaterialIds with a count above 0, found {0} with {1}", material.MaterialId,
                                    material.MaterialCount));
            place.Expect(info.RewardList.size() == 1 && info.RewardList[0].RewardType != RewardType::None, "RewardType",
                         "expected what the recipe makes");
            const std::string made = info.RewardList.empty() ? "" : info.RewardList[0].RewardValue.Get();
            place.Expect(IsWhole(made) || made == info.RecipeId, "RecipeId",
                         Format("expected {0}, the RewardValue: the recipe's icon has the name of what it makes", made));
            CheckTerm(place, "RecipeId", "MakingName/" + info.RecipeId);
            CheckSprite(place, "RecipeId", info.MakingCategory == 2 ? info.RecipeId + "_n" : info.RecipeId);
        });
    EachRow<MakingObjTable>(
        [](const MakingObjTableInfo& info, const Place& place)
        {
            place.Expect(IsRecipe(info.MakingObjId), "MakingObjId", "Making_1034.csv has no recipe for this decoration");
            for (const BuffInfo& buff : info.BuffList)
                CheckBuff(place, "BuffTarget", buff.BuffType, buff.BuffTarget);
            CheckModel(place, "MakingObjId", info.MakingObjId);
        });

    EachRow<MaterialTable>(
        [](const MaterialTableInfo& info, const Place& place)
        {
            const auto brings = [&](const HumanJobTableInfo& job)
            {
                return job.HumanCharId == info.HumanCharId &&
                       std::ranges::find(job.NewMaterialList, info.MaterialId) != job.NewMaterialList.end();
            };
            const auto isOfGrade = [&](const MakingTableInfo& recipe) { return recipe.MaterialGrade == info.MaterialGrade; };
            const int steps = Count<HumanJobTable>(brings);
            place.Expect(
                info.HumanCharId == "All" || steps == 1, "HumanCharId",
                Format("expected {0} in one row of this character's job in HumanJob_1037.csv, found it in {1}", info.MaterialId, steps));
            place.Expect(info.MaterialType != MaterialType::Recipe || Count<MakingTable>(isOfGrade) > 0, "MaterialGrade",
                         "Making_1034.csv has no recipe of this grade");
            place.Expect(info.MinMaterialGetCount <= info.MaxMaterialGetCount, "MinMaterialGetCount",
                         Format("expected {0} or less (MaxMaterialGetCount)", info.MaxMaterialGetCount));
            CheckTerm(place, "MaterialId", "MaterialName/" + info.MaterialId);
            CheckSprite(place, "MaterialId", info.MaterialId + "_n");
        });

    const std::string tutorial = The<CommonTable>().TutorialRecipeId;
    const MakingTableInfo& recipe = The<MakingTable>().GetMakingTableInfo(tutorial);
    const auto isHigher = [&](const MakingTableInfo& info) { return info.IsDefault && info.MaterialGrade > recipe.MaterialGrade; };
    RowOf<CommonTable>("TutorialRecipeId")
        .Expect(
            recipe.IsDefault && recipe.MakingType == MakingType::Deco && recipe.MakingTime >= 600 && Count<MakingTable>(isHigher) == 0,
            "Value",
            "expected a recipe with IsDefault 1, MakingType Deco, a MakingTime of 600 or more and the highest MaterialGrade of all with "
            "IsDefault 1");
}

void CheckJobs()
{
    std::set<std::string> recipes;
    std::string previous;
    std::set<std::string> seen;
    EachRow<HumanJobTable>(
        [&](const HumanJobTableInfo& info, const Place& place)
        {
            if (info.HumanCharId != previous)
                place.Expect(seen.insert(info.HumanCharId).second, "HumanCharId",
                             "expected this row next to the character's other rows: otherwise materials get lost");
            const HumanJobTableInfo& before = The<HumanJobTable>().GetHumanJobTableInfo(info.HumanCharId, info.Step - 1);
            place.Expect(info.JobExp >= before.JobExp, "JobExp",
                         Format("expected {0} or more, as in the step before: the number is a total", before.JobExp));
            place.Expect(IsRecipe(info.FirstOpenRecipeId) && !The<MakingTable>().GetMakingTableInfo(info.FirstOpenRecipeId).IsDefault &&
                             recipes.insert(info.FirstOpenRecipeId).second,
                         "FirstOpenRecipeId", "expected a recipe with IsDefault 0 that no other row unlocks");
            previous = info.HumanCharId;
        });
    for (const std::string human : {"HumanCat1", "HumanFrog1", "HumanRabbit1", "HumanBear1", "HumanDog1"})
    {
        const size_t steps = The<HumanJobTable>().GetHumanJobTableInfoList(human).size();
        Expect<HumanJobTable>(steps == 10, Format("{0}: expected 10 rows, found {1}", human, steps));
    }
    Expect<HumanJobTable>(seen.size() == 5, Format("expected 5 characters with a job, found {0}", ListOf(seen)));

    const std::vector<EventChestRewardInfo>& chest = The<EventChestRewardTable>().Rows();
    Expect<EventChestRewardTable>(
        chest.size() == The<MakingTable>().Rows().size(),
        Format("expected {0} rows, one for each recipe in Making_1034.csv, found {1}", The<MakingTable>().Rows().size(), chest.size()));
    for (int grade = 1; grade <= 4; ++grade)
        Expect<EventChestRewardTable>(The<EventChestRewardTable>().GetGradeCount(grade) > 0,
                                      Format("expected a row with GetGrade {0}, found none", grade));
    for (int slot = 1; slot <= MaterialShopTable::SlotCount; ++slot)
        Expect<MaterialShopTable>(HasRow<MaterialShopTable>(slot, &MaterialShopInfo::Slot),
                                  Format("expected a row with Slot {0}, found none", slot));
}
}

void CheckThings()
{
    CheckCrafting();
    CheckJobs();
    CheckRewards<EventChestRewardTable>();
    CheckRewards<MakingTable>();
    CheckRewards<MaterialShopTable>();
}
