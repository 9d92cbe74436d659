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
// A fixture that keeps its profile when the game quits, so that a test can start the game again with the same profile.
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

TEST_F(GameDataTest, NewSaveAndItsProgressAreStored)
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
    data->SaveUserInfo.Heart = 1e6;    // new hearts alone aren't worth saving
    data->SaveCurrentSaveUserInfo(false);
    Advance(1 / 60.0);
    Quit();

    Start();
    data->LoadStored();
    EXPECT_EQ(data->SaveUserInfo.Cash, 70);
    EXPECT_EQ(data->SaveUserInfo.Heart, 500);
    EXPECT_EQ(data->SaveUserInfo.SecretId, fresh.SecretId);
}

TEST_F(GameDataTest, DamagedSaveIsReplacedByItsBackup)
{
    data->LoadStored();
    data->SaveUserInfo.Cash = 5;
    PPManager::SaveSaveUserInfo(data->SaveUserInfo);
    EXPECT_EQ(data->LoadStored(), GameData::Found::Current);

    PPManager::SaveSaveUserInfo("{\"Cash\":{\"fakeValue\":9");
    EXPECT_EQ(data->LoadStored(), GameData::Found::Earlier);
    EXPECT_EQ(data->SaveUserInfo.Cash, 5);
    EXPECT_EQ(data->LoadStored(), GameData::Found::Current);    // the backup has replaced the damaged save

    // Now damage the save's entry in the preferences file, so that it can't be decrypted.
    Quit();
    sqlite3* file = nullptr;
    sqlite3_open((_profile / "preferences.db").c_str(), &file);
    sqlite3_exec(file, "UPDATE entries SET value = zeroblob(100) WHERE name = 'SAVE_INFO'", nullptr, nullptr, nullptr);
    sqlite3_close(file);
    Start();
    EXPECT_EQ(data->LoadStored(), GameData::Found::Earlier);
    EXPECT_EQ(data->SaveUserInfo.Cash, 5);

    // Even if the backup's entry is damaged as well, the copy of the whole preferences file still has the save.
    EXPECT_EQ(data->LoadStored(), GameData::Found::Current);
    Quit();
    sqlite3_open((_profile / "preferences.db").c_str(), &file);
    sqlite3_exec(file, "UPDATE entries SET value = zeroblob(100) WHERE name LIKE 'SAVE_INFO%'", nullptr, nullptr, nullptr);
    sqlite3_close(file);
    Start();
    EXPECT_EQ(data->LoadStored(), GameData::Found::Earlier);
    EXPECT_EQ(data->SaveUserInfo.Cash, 5);
}

TEST_F(GameDataTest, OtherTextsAreRefusedAndNewerSavesAreKept)
{
    data->LoadStored();
    data->SaveUserInfo.Cash = 5;
    for (const char* text : {R"({"error":"busy"})", "{}", R"({"Cash":7})", "[]", "{"})
        EXPECT_FALSE(data->Setup(text)) << text;
    EXPECT_EQ(data->SaveUserInfo.Cash, 5);

    const std::string newer = R"({"GotAreaList":{"Area1":{"Level":3}},"DocVer":12})";    // this version expects GotAreaList to be a list
    PPManager::SaveSaveUserInfo(newer);
    EXPECT_EQ(data->LoadStored(), GameData::Found::Current);
    EXPECT_TRUE(data->IsRollback());
    PPManager::SaveSaveUserInfo(data->SaveUserInfo);
    EXPECT_EQ(PPManager::LoadSaveUserInfoStringOnly(), newer);
}

TEST_F(GameDataTest, OldSavesAreUpgradedAndRepaired)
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
    EXPECT_EQ(info.Cash, 60000);    // unchanged, because the upgrade steps don't run on saves from newer versions
    EXPECT_EQ(info.GotUIAnimalList[0].Level, 0);
    EXPECT_LT(info.GotUIAnimalList[0].Count, 2'000'000'000);
    EXPECT_EQ(info.GotAnimalList[0].Position, Vector3(0, 2, 3));
    EXPECT_EQ(info.LastDay, 0);
    EXPECT_EQ(info.CurrWeekDay, 2147483647);
    EXPECT_EQ(info.TutorialStep, TutorialStep::HumanHeartTouch);
}

// Older versions stored event and season progress without a date. Such progress counts for the event or season that was running when the
// player last played.
TEST_F(GameDataTest, ProgressWithoutDateBelongsToTheLastPlayedSeason)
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

// If the game is killed, the player loses at most a minute of progress, and the time spent playing doesn't count as time away.
TEST_F(GardenGameTest, SaveIsStoredOnceAMinute)
{
    Save().Cash = 41;
    Advance(61);
    SaveUserInfo stored;
    ASSERT_TRUE(FromJson(PPManager::LoadSaveUserInfoStringOnly(), stored));
    EXPECT_EQ(stored.Cash, 41);
    EXPECT_LT(MyDeviceTime::DateTimeNow() - PPManager::GetLastRunTime(), 61 * TicksPerSecond);
}

TEST_F(GameDataTest, GameClockFollowsTheServerNotTheDevice)
{
    const Ticks serverTime = DateTime{2027, 1, 19, 23, 59}.ToTicks();
    MyDeviceTime::SetServerTime(serverTime);
    EXPECT_EQ(VelumeUtil::GetCurrentSeason(), "Cap");
    Clock::Skip(90);
    Clock::SetSimulatedUtc(0);    // the player changes the device's clock
    EXPECT_EQ(MyDeviceTime::DateTimeNow(), serverTime + 90 * TicksPerSecond);
    EXPECT_EQ(VelumeUtil::GetCurrentSeason(), "Aqr");

    const Ticks cached = MyDeviceTime::CachedDateTimeNow();
    Clock::Skip(5);
    EXPECT_EQ(MyDeviceTime::CachedDateTimeNow(), cached);
    Advance(1 / 60.0);
    EXPECT_GT(MyDeviceTime::CachedDateTimeNow(), cached);
}
