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
    // The island has a place for each copy.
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
            place.Expect(info.MakingType != MakingType::Deco || info.MaxMakingCount == countPlaces(info.RecipeId), "MaxMakingCount",
                         "differs from its places on the island");
            place.Expect(info.MakingType != MakingType::Deco || HasRow<MakingObjTable>(info.RecipeId, &MakingObjTableInfo::MakingObjId),
                         "RecipeId", "has no row among the decorations");
            place.Expect(info.MaterialList.size() >= 2, "MaterialId2", "joins at least two materials");
            for (const MakingMaterialInfo& material : info.MaterialList)
                place.Expect(HasRow<MaterialTable>(material.MaterialId, &MaterialTableInfo::MaterialId) && material.MaterialCount > 0,
                             "MaterialId1", "there is no " + material.MaterialId);
            place.Expect(info.RewardList.size() == 1 && info.RewardList[0].RewardType != RewardType::None, "RewardType", "makes nothing");
            const std::string made = info.RewardList.empty() ? "" : info.RewardList[0].RewardValue.Get();
            place.Expect(IsWhole(made) || made == info.RecipeId, "RecipeId", "is the id of what it makes: its picture goes by it");
            CheckTerm(place, "RecipeId", "MakingName/" + info.RecipeId);
            CheckSprite(place, "RecipeId", info.MakingCategory == 2 ? info.RecipeId + "_n" : info.RecipeId);
        });
    EachRow<MakingObjTable>(
        [](const MakingObjTableInfo& info, const Place& place)
        {
            place.Expect(IsRecipe(info.MakingObjId), "MakingObjId", "no recipe makes it");
            for (const BuffInfo& buff : info.BuffList)
                place.Expect(IsRead(buff.BuffType, buff.BuffTarget), "BuffTarget", Unread);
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
            place.Expect(info.HumanCharId == "All" || Count<HumanJobTable>(brings) == 1, "HumanCharId",
                         "exactly one step of this job brings it");
            place.Expect(info.MaterialType != MaterialType::Recipe || Count<MakingTable>(isOfGrade) > 0, "MaterialGrade",
                         "there is no recipe of this grade");
            place.Expect(info.MinMaterialGetCount <= info.MaxMaterialGetCount, "MinMaterialGetCount", "is more than the most");
            CheckTerm(place, "MaterialId", "MaterialName/" + info.MaterialId);
            CheckSprite(place, "MaterialId", info.MaterialId + "_n");
        });

    const std::string tutorial = The<CommonTable>().TutorialRecipeId;
    const MakingTableInfo& recipe = The<MakingTable>().GetMakingTableInfo(tutorial);
    const auto isHigher = [&](const MakingTableInfo& info) { return info.IsDefault && info.MaterialGrade > recipe.MaterialGrade; };
    Expect<CommonTable>(
        recipe.IsDefault && recipe.MakingType == MakingType::Deco && recipe.MakingTime >= 600 && Count<MakingTable>(isHigher) == 0,
        "TutorialRecipeId: a decoration that everybody can make, of their highest grade, ten minutes or more");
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
                             "the steps of a job stand together, or materials are forgotten");
            const HumanJobTableInfo& before = The<HumanJobTable>().GetHumanJobTableInfo(info.HumanCharId, info.Step - 1);
            place.Expect(info.JobExp >= before.JobExp, "JobExp", "adds up: it can't fall");
            place.Expect(IsRecipe(info.FirstOpenRecipeId) && !The<MakingTable>().GetMakingTableInfo(info.FirstOpenRecipeId).IsDefault &&
                             recipes.insert(info.FirstOpenRecipeId).second,
                         "FirstOpenRecipeId", "each step has a recipe of its own that nobody knows from the start");
            previous = info.HumanCharId;
        });
    for (const std::string human : {"HumanCat1", "HumanFrog1", "HumanRabbit1", "HumanBear1", "HumanDog1"})
        Expect<HumanJobTable>(The<HumanJobTable>().GetHumanJobTableInfoList(human).size() == 10, human + " needs ten steps");
    Expect<HumanJobTable>(seen.size() == 5, "five of the folk have a job");

    const std::vector<EventChestRewardInfo>& chest = The<EventChestRewardTable>().Rows();
    Expect<EventChestRewardTable>(chest.size() == The<MakingTable>().Rows().size(),
                                  "there is a row for each recipe, or the shop closes early");
    for (int grade = 1; grade <= 4; ++grade)
        Expect<EventChestRewardTable>(The<EventChestRewardTable>().GetGradeCount(grade) > 0, Format("no recipe of grade {0}", grade));
    for (int slot = 1; slot <= MaterialShopTable::SlotCount; ++slot)
        Expect<MaterialShopTable>(HasRow<MaterialShopTable>(slot, &MaterialShopInfo::Slot), Format("slot {0} is empty", slot));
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
