#include "engine/picture/Camera.h"
#include "engine/picture/Model.h"
#include "game/GameTest.h"
#include "game/animals/AnimalBillboards.h"
#include "game/animals/MyAnimalManager.h"
#include "game/core/ActorHold.h"
#include "game/core/GameData.h"
#include "game/rules/AnimalRules.h"

namespace
{
class AnimalsTest : public GardenGameTest
{
protected:
    static SaveUserInfo& Save() { return GameData::instance->SaveUserInfo; }

    static const std::vector<Ref<MyAnimal>>& Animals() { return MyAnimalManager::instance->AnimalList(); }

    void CallADog()
    {
        Tap("animalButton");
        Advance(1);
        Tap("Dog");
        Advance(1);
        Tap("recallButtonObj");
    }

    void Take(const std::string& animalId, int count)
    {
        for (int number = 0; number < count; ++number)
            Save().GotAnimalList.push_back({.AnimalId = animalId, .Position = {0, 0, -10}});
        GameData::instance->SaveCurrentSaveUserInfo(false);
        Quit();
        Start();
        WaitUntil([] { return !MyCinematicManager::IsRunning(); });
    }
};
}

TEST_F(AnimalsTest, WhoIsCalledIsPaidOnceAndThereAlsoAfterAQuit)
{
    CallADog();
    Advance(0.2);
    EXPECT_EQ(Save().Heart, 400);
    EXPECT_FALSE(Sees("PopupAnimalManager"));

    Quit();    // before anything has fallen from the sky
    Start();
    WaitUntil([] { return !MyCinematicManager::IsRunning(); });
    EXPECT_EQ(Save().RecallAnimalTotalCount, 1);
    ASSERT_EQ(Animals().size(), 1);
    EXPECT_EQ(Animals().at(0)->AnimalId(), "Dog");
}

TEST_F(AnimalsTest, ASkipAtAnyMomentLeavesEverythingInOrder)
{
    Save().Heart = 1e30;
    const Object* home = Camera::Main()->Owner()->Parent();
    for (const double moment : {0.1, 2.0, 4.5, 7.2, 12.0, 18.0})
    {
        Save().RecallAnimalTotalCount = 0;    // with the whole story
        CallADog();
        WaitFor("cinematicSkipObj");
        Advance(moment);
        Tap("cinematicSkipObj");
        WaitUntil([] { return !MyCinematicManager::IsRunning(); });

        const MyAnimal& dog = *Animals().back();
        EXPECT_TRUE(dog.GetComponent<Model>()->IsEnabled()) << moment;
        EXPECT_FALSE(ActorHold::IsHeld(dog.Owner())) << moment;
        EXPECT_FALSE(ActorHold::IsHeld(FindObject("HumanCat1"))) << moment;
        EXPECT_EQ(Camera::Main()->Owner()->Parent(), home) << moment;
        Advance(2);
        EXPECT_FALSE(FindObject("AnimalSummons")) << moment;
        Back();    // from what it brings for the garden
        Advance(1);
        MyAnimalManager::instance->Keep("Dog");
        AnimalRules::Find("Dog")->KeepCount = 0;
    }
}

TEST_F(AnimalsTest, AHeartIsPaidOnceByATapOrByItself)
{
    Take("Dog", 1);
    MyAnimal& dog = *Animals().at(0);
    const double hearts = AnimalRules::Hearts(dog.Info(), 1);
    for (const bool isTapped : {true, false})
    {
        AnimalHeartBillboardUI::Place(dog);
        Advance(0.1);
        const double before = Save().Heart;
        auto* heart = dog.Billboard()->GetComponent<AnimalHeartBillboardUI>();
        if (isTapped)
        {
            heart->OnBillboardUIClick();
            heart->OnBillboardUIClick();
        }
        else
            WaitUntil([&] { return !dog.Billboard(); });
        EXPECT_GE(Save().Heart, before + hearts);
        EXPECT_LT(Save().Heart, before + 2 * hearts + 60);    // the folk go on earning
        Advance(1);
        EXPECT_FALSE(dog.Billboard() && dog.Billboard()->GetComponent<AnimalHeartBillboardUI>());
    }
}

TEST_F(AnimalsTest, WhoIsSentHomeLeavesWhenNobodyNeedsThem)
{
    Take("Dog", 2);
    const Ref busy(Animals().at(0).Get()), free(Animals().at(1).Get());
    {
        const ActorHold hold(busy->Owner());
        EXPECT_TRUE(MyAnimalManager::instance->Keep("Dog"));
        EXPECT_FALSE(free);
        EXPECT_TRUE(MyAnimalManager::instance->Keep("Dog"));
        Advance(1);
        EXPECT_TRUE(busy);
        EXPECT_EQ(AnimalRules::TotalCount(), 0);
    }
    Advance(0.1);
    EXPECT_FALSE(busy);
    EXPECT_FALSE(MyAnimalManager::instance->Keep("Dog"));
    EXPECT_EQ(AnimalRules::Find("Dog")->KeepCount, 2);
}

TEST_F(AnimalsTest, AllKindsFindTheirWayFromWhereverTheyStand)
{
    std::vector<GotAnimalInfo>& slots = Save().GotAnimalList;
    for (const AnimalInfo& info : AnimalTable::Instance()->GetUseAnimalInfoList())
        slots.push_back({.AnimalId = info.AnimalId, .Position = {slots.size() % 6 * 2.0f - 5, 0, slots.size() / 6 * 2.0f - 16}});
    Take("Dog", 4);    // at one place
    ASSERT_EQ(Animals().size(), 37);

    std::vector<Vector3> before;
    for (const Ref<MyAnimal>& animal : Animals())
        before.push_back(animal->Owner()->Position());
    Advance(30);
    for (size_t index = 0; index < before.size(); ++index)
        EXPECT_GT(glm::distance(Animals()[index]->Owner()->Position(), before[index]), 0.5f) << Animals()[index]->AnimalId();
}
