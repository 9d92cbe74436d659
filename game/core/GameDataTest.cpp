#include "game/core/GameData.h"

#include "engine/app/App.h"
#include "engine/objects/WorldTest.h"
#include "game/GameTest.h"
#include "game/core/PPManager.h"
#include "game/core/SaveUpgrades.h"

#include <sqlite3.h>
#include <unistd.h>

namespace
{
// The game's state on a profile that outlives the game.
class GameDataTest : public WorldTest
{
protected:
    GameDataTest() : _profile(std::filesystem::temp_directory_path() / ("velume-game-data-" + std::to_string(getpid()))) { Start(); }

    ~GameDataTest() override
    {
        Quit();
        std::filesystem::remove_all(_profile);
    }

    void Start()
    {
        App::Start(_profile, "nowhere");
        data = World::Create("GameData")->AddComponent<GameData>();
    }

    static void Quit()
    {
        App::Quit();
        App::Frame(0);
    }

    Ref<GameData> data;
    std::filesystem::path _profile;
};
}

TEST_F(GameDataTest, MakesChangesAndFindsAGame)
{
    EXPECT_EQ(data->LoadStored(), GameData::Found::Current);
    const SaveUserInfo fresh = data->SaveUserInfo;
    EXPECT_EQ(fresh.DocVer, 11);
    EXPECT_EQ(fresh.Heart, 500);
    EXPECT_EQ(fresh.Season, "Sgr");
    EXPECT_EQ(fresh.SecretId.size(), 36u);
    EXPECT_NE(fresh.CostumePackageIndex, fresh.CostumePackageIndex2);

    data->SaveUserInfo.Cash = 70;
    data->SaveCurrentSaveUserInfo(false);
    Advance(1 / 60.0);
    data->SaveUserInfo.Heart = 1e6;    // alone not worth a save
    data->SaveCurrentSaveUserInfo(false);
    Advance(1 / 60.0);
    Quit();

    Start();
    data->LoadStored();
    EXPECT_EQ(data->SaveUserInfo.Cash, 70);
    EXPECT_EQ(data->SaveUserInfo.Heart, 500);
    EXPECT_EQ(data->SaveUserInfo.SecretId, fresh.SecretId);
}

TEST_F(GameDataTest, TakesTheEarlierSaveWhenTheLastIsDamaged)
{
    data->LoadStored();
    data->SaveUserInfo.Cash = 5;
    PPManager::SaveSaveUserInfo(data->SaveUserInfo);
    EXPECT_EQ(data->LoadStored(), GameData::Found::Current);

    PPManager::SaveSaveUserInfo("{\"Cash\":{\"fakeValue\":9");
    EXPECT_EQ(data->LoadStored(), GameData::Found::Earlier);
    EXPECT_EQ(data->SaveUserInfo.Cash, 5);
    EXPECT_EQ(data->LoadStored(), GameData::Found::Current);    // and it is stored again

    // Also when the file still stands, but this one entry has lost a bit.
    Quit();
    sqlite3* file = nullptr;
    sqlite3_open((_profile / "preferences.db").c_str(), &file);
    sqlite3_exec(file, "UPDATE entries SET value = zeroblob(100) WHERE name = 'SAVE_INFO'", nullptr, nullptr, nullptr);
    sqlite3_close(file);
    Start();
    EXPECT_EQ(data->LoadStored(), GameData::Found::Earlier);
    EXPECT_EQ(data->SaveUserInfo.Cash, 5);

    // And when neither can be read, from the file's copy, which no new game has replaced.
    EXPECT_EQ(data->LoadStored(), GameData::Found::Current);
    Quit();
    sqlite3_open((_profile / "preferences.db").c_str(), &file);
    sqlite3_exec(file, "UPDATE entries SET value = zeroblob(100) WHERE name LIKE 'SAVE_INFO%'", nullptr, nullptr, nullptr);
    sqlite3_close(file);
    Start();
    EXPECT_EQ(data->LoadStored(), GameData::Found::Earlier);
    EXPECT_EQ(data->SaveUserInfo.Cash, 5);
}

TEST_F(GameDataTest, TakesOnlySavesAndKeepsANewerGamesOwn)
{
    data->LoadStored();
    data->SaveUserInfo.Cash = 5;
    for (const char* text : {R"({"error":"busy"})", "{}", R"({"Cash":7})", "[]", "{"})
        EXPECT_FALSE(data->Setup(text)) << text;
    EXPECT_EQ(data->SaveUserInfo.Cash, 5);

    const std::string newer = R"({"GotAreaList":{"Area1":{"Level":3}},"DocVer":12})";    // it was a list
    PPManager::SaveSaveUserInfo(newer);
    EXPECT_EQ(data->LoadStored(), GameData::Found::Current);
    EXPECT_TRUE(data->IsRollback());
    PPManager::SaveSaveUserInfo(data->SaveUserInfo);
    EXPECT_EQ(PPManager::LoadSaveUserInfoStringOnly(), newer);
}

TEST_F(GameDataTest, BringsOldRecordsUpToDate)
{
    ASSERT_TRUE(data->Setup(R"({"Star":12.5,"Cash":60000,"GotMatList":[{"Id":"straw","Cnt":3}],
        "GotHumanList":[{"Id":"HumanCat1","Level":49},{"Id":"HumanFrog1","Level":120,"JobLv":3}],
        "GotHumanEquipList":[{"Id":"hairpinribbon_0","Count":4},{"Id":"hairpinribbon_01","Count":7}]})"));
    const SaveUserInfo& info = data->SaveUserInfo;
    EXPECT_EQ(info.DocVer, SaveUpgrades::Count());
    EXPECT_EQ(info.Star, 12.5);
    EXPECT_EQ(info.Cash, 5000);
    EXPECT_TRUE(info.GotMatList.empty());
    EXPECT_EQ(info.GotHumanList[0].JobLv, 0);
    EXPECT_EQ(info.GotHumanList[1].JobLv, 1);
    ASSERT_EQ(info.GotHumanEquipList.size(), 1u);
    EXPECT_EQ(info.GotHumanEquipList[0].Count, 1);
    EXPECT_TRUE(info.GotHumanEquipList[0].IsOpen);

    EXPECT_FALSE(data->Setup(R"({"DocVer":12,"Heart":1e999})"));
    ASSERT_TRUE(data->Setup(R"({"DocVer":12,"Cash":60000,"LastDay":-5,"CurrWeekDay":2147483647,"TutorialStep":77,
        "GotUIAnimalList":[{"AnimalId":"Dog","Level":-4,"Count":2147483647}],"GotAnimalList":[{"Position":{"x":1e30,"y":2,"z":3}}]})"));
    EXPECT_TRUE(data->IsRollback());
    EXPECT_EQ(info.Cash, 60000);    // no step runs on what a newer game wrote
    EXPECT_EQ(info.GotUIAnimalList[0].Level, 0);
    EXPECT_LT(info.GotUIAnimalList[0].Count, 2'000'000'000);
    EXPECT_EQ(info.GotAnimalList[0].Position, Vector3(0, 2, 3));
    EXPECT_EQ(info.LastDay, 0);
    EXPECT_EQ(info.CurrWeekDay, 2147483647);
    EXPECT_EQ(info.TutorialStep, TutorialStep::HumanHeartTouch);
}

// What older games noted belongs to the days on which they were played.
TEST_F(GameDataTest, OldNotesStayWithTheirSeason)
{
    const auto timesOf = [this](const DateTime& lastDay)
    {
        EXPECT_TRUE(data->Setup(R"({"DocVer":11,"GotAreaList":[],"Season":"Sgr","LastDay":)" + std::to_string(lastDay.ToTicks()) + "}"));
        const SaveUserInfo& info = data->SaveUserInfo;
        EXPECT_EQ(info.EventMission3Time, lastDay.ToTicks());
        return VelumeUtil::SeasonAt(info.SeasonTime);
    };
    EXPECT_EQ(timesOf({2026, 12, 20}).end, (DateTime{2026, 12, 25}.ToTicks()));
    EXPECT_EQ(timesOf({2027, 3, 1}).end, (DateTime{2026, 12, 25}.ToTicks()));
}

// A game that is killed has lost a minute at most, and is not paid for being away while it was played.
TEST_F(GardenGameTest, IsKeptOnceAMinute)
{
    Save().Cash = 41;
    Advance(61);
    SaveUserInfo stored;
    ASSERT_TRUE(FromJson(PPManager::LoadSaveUserInfoStringOnly(), stored));
    EXPECT_EQ(stored.Cash, 41);
    EXPECT_LT(MyDeviceTime::DateTimeNow() - PPManager::GetLastRunTime(), 61 * TicksPerSecond);
}

TEST_F(GameDataTest, ClockFollowsTheServerNotTheCalendar)
{
    const Ticks told = DateTime{2027, 1, 19, 23, 59}.ToTicks();
    MyDeviceTime::SetServerTime(told);
    EXPECT_EQ(VelumeUtil::GetCurrentSeason(), "Cap");
    Clock::Skip(90);
    Clock::SetSimulatedUtc(0);    // the player turns the calendar
    EXPECT_EQ(MyDeviceTime::DateTimeNow(), told + 90 * TicksPerSecond);
    EXPECT_EQ(VelumeUtil::GetCurrentSeason(), "Aqr");

    const Ticks cached = MyDeviceTime::CachedDateTimeNow();
    Clock::Skip(5);
    EXPECT_EQ(MyDeviceTime::CachedDateTimeNow(), cached);
    Advance(1 / 60.0);
    EXPECT_GT(MyDeviceTime::CachedDateTimeNow(), cached);
}
