#include "game/rules/AnimalRules.h"

#include "game/rules/RewardRules.h"
#include "game/rules/RulesTest.h"
#include "game/tables/constants/AnimalConstants.h"

namespace
{
class AnimalRulesTest : public RulesTest
{
protected:
    AnimalRulesTest()
    {
        Save() = GameData::GetDefaultSaveUserInfo();
        Save().Heart = 1e12;
    }

    static GotUIAnimalInfo& Dogs() { return *AnimalRules::Find("Dog"); }

    const AnimalInfo& dog = AnimalTable::Instance()->GetAnimalInfo("Dog");
    const Vector3 landing{0, 0, -14};
};
}

TEST_F(AnimalRulesTest, SummoningAnAnimalDoesEverythingOrNothing)
{
    const double cost = AnimalRules::GetRecallAnimalHeartValue();
    Save().Heart = cost + 1;
    EXPECT_EQ(AnimalRules::Summon(dog, landing), 0);
    EXPECT_EQ(Save().Heart, 1);
    EXPECT_EQ(Save().RecallAnimalTotalCount, 1);
    EXPECT_EQ(Save().GotAnimalList.at(0).Position, landing);
    EXPECT_EQ(Save().CurrentApplyBuffInfoList.at(0).Id, "Dog");

    const auto isRefused = [&](const AnimalInfo& info)
    {
        const SaveUserInfo before = Save();
        return !AnimalRules::Summon(info, landing) && Save() == before;
    };
    EXPECT_TRUE(isRefused(dog)) << "the next dog costs more hearts";
    Save().Heart = 1e12;
    EXPECT_TRUE(isRefused(AnimalTable::Instance()->GetAnimalInfo("Duck"))) << "the duck is still locked";
    for (int more = 1; more < dog.PopulationCount; ++more)
        EXPECT_TRUE(AnimalRules::Summon(dog, landing));
    EXPECT_TRUE(isRefused(dog)) << "the player can't have more dogs";

    RewardRules::GetReward(RewardType::AnimalId, "Duck", 10, false);
    Save().GotAnimalList.resize(AnimalConstants::Instance()->TotalAnimalPopulationCount, {.AnimalId = "Fox"});
    EXPECT_TRUE(isRefused(AnimalTable::Instance()->GetAnimalInfo("Duck"))) << "the island is full";
}

TEST_F(AnimalRulesTest, AnAnimalThatWasPutAwayReturnsToTheFirstFreeSlot)
{
    Save().GotAnimalList = {{.AnimalId = "Dog"}, {.AnimalId = "Dog"}, {.AnimalId = "Dragon"}, {.AnimalId = "None"}};
    EXPECT_EQ(AnimalRules::TotalCount(), 2) << "an animal of a newer version keeps its slot but isn't counted";

    EXPECT_TRUE(AnimalRules::PutAway(0));
    EXPECT_FALSE(AnimalRules::PutAway(0));
    EXPECT_EQ(Dogs().KeepCount, 1);
    EXPECT_EQ(AnimalRules::TakeOut(dog, landing), 0);
    EXPECT_EQ(AnimalRules::TakeOut(dog, landing), std::nullopt);
    EXPECT_EQ(Dogs().KeepCount, 0);
    EXPECT_EQ(Save().GotAnimalList.at(0).Position, landing);
    EXPECT_EQ(Save().GotAnimalList.at(2).AnimalId, "Dragon");

    Dogs().KeepCount = 9;
    AnimalRules::BringUpToDate();
    EXPECT_EQ(Dogs().KeepCount, dog.PopulationCount - 2);
}

TEST_F(AnimalRulesTest, PiecesUnlockAnAnimalAndRaiseItsLevel)
{
    Save().GotUIAnimalList.push_back({.AnimalId = "Duck", .Count = 12});
    AnimalRules::BringUpToDate();
    EXPECT_TRUE(AnimalRules::Find("Duck")->IsOpen);
    EXPECT_EQ(AnimalRules::Find("Duck")->Count, 2);

    Dogs().Count = 5 + 7 + 8;
    EXPECT_TRUE(AnimalRules::LevelUp(dog));
    EXPECT_EQ(AnimalRules::MaxCount(dog, Dogs().Level), dog.PopulationCount);
    EXPECT_TRUE(AnimalRules::LevelUp(dog));
    EXPECT_EQ(AnimalRules::MaxCount(dog, Dogs().Level), dog.PopulationCount + 1);
    EXPECT_FALSE(AnimalRules::LevelUp(dog));
    EXPECT_EQ(Dogs().Level, 3);
    EXPECT_EQ(Dogs().Count, 8);

    Dogs().Level = AnimalConstants::Instance()->MaxAnimalLvUp;
    Dogs().Count = 1000;
    EXPECT_FALSE(AnimalRules::LevelUp(dog));
}
