#include "engine/app/App.h"
#include "engine/storage/Preferences.h"
#include "game/GameTest.h"
#include "game/account/PopupCoupon.h"
#include "game/account/PopupInquire.h"
#include "game/backend/MyNetManager.h"
#include "game/core/PPManager.h"
#include "game/making/PopupMaking.h"
#include "game/photos/PhotoRewards.h"
#include "game/shop/PopupChestOpen.h"
#include "game/sky/PopupMoonAge.h"
#include "game/sky/PopupPlanetExploration.h"
#include "game/ui/PopupManager.h"
#include "game/wardrobe/SkillPopups.h"

#include <sqlite3.h>
#include <unistd.h>

namespace
{
// A base class that copies the profile before each commit to its database. Each copy is what the game would leave behind if the system
// killed it at that moment.
class ProfileRecorder
{
protected:
    ProfileRecorder() { sqlite3_auto_extension(reinterpret_cast<void (*)()>(OnDatabaseOpened)); }

    ~ProfileRecorder()
    {
        sqlite3_cancel_auto_extension(reinterpret_cast<void (*)()>(OnDatabaseOpened));
        std::filesystem::remove_all(_folder);
    }

    void StartRecording(const std::filesystem::path& profile)
    {
        std::filesystem::remove_all(_folder);
        std::filesystem::create_directories(_folder);
        _profile = profile;
    }

    // Copies the profile one last time, and returns the folders of all copies.
    std::vector<std::filesystem::path> StopRecording()
    {
        CopyProfile(nullptr);
        _profile.clear();
        return {std::filesystem::directory_iterator(_folder), {}};
    }

private:
    static int OnDatabaseOpened(sqlite3* database, const char**, const void*)
    {
        sqlite3_commit_hook(database, CopyProfile, nullptr);
        return SQLITE_OK;
    }

    static int CopyProfile(void*)
    {
        static int count = 0;
        if (!_profile.empty())
            std::filesystem::copy(_profile, _folder / std::to_string(++count));
        return 0;
    }

    static inline const std::filesystem::path _folder =
        std::filesystem::temp_directory_path() / ("velume-every-write-" + std::to_string(getpid()));
    static inline std::filesystem::path _profile;    // empty while nothing is being recorded
};

class CrashSafetyTest : protected ProfileRecorder, public GardenGameTest
{
protected:
    // Runs an action, such as a purchase, then loads each profile that the game would have left behind if it had been killed part-way
    // through. `describe` returns the player's gems, rewards and counters in the loaded save. There must be exactly two different results:
    // the values from before the action, and those from after it. A third would mean that the game can store the payment without the
    // reward.
    void ExpectAllOrNothing(std::string_view name, const std::function<void()>& act, const std::function<std::string()>& describe)
    {
        PPManager::SaveSaveUserInfo(Save());
        MyNetManager::Server().Login(GameData::instance->GetSecretId(), [](const NetResult<LoginResData>&) {});
        StartRecording(Profile());
        act();
        Advance(4);    // long enough for all icons to reach their counters and for all popups to open
        const auto copies = StopRecording();
        Quit();

        std::map<std::string, int> found;
        for (const std::filesystem::path& profile : copies)
        {
            App::Start(profile, "nowhere");
            World::Create("GameData")->AddComponent<GameData>()->LoadStored();
            ++found[describe()];
            App::Quit();
            App::Frame(0);
        }
        EXPECT_EQ(found.size(), 2u) << name << ": expected the state before and the state after, found " << testing::PrintToString(found);
        Start();
        WaitUntil([] { return !MyCinematicManager::IsRunning(); });
        Advance(0.5);
    }

    static std::string DescribeRewards()
    {
        int pieces = 0;
        for (const GotHumanEquipInfo& piece : Save().GotHumanEquipList)
            pieces += piece.Count + 100 * piece.IsOpen;
        for (const GotUIAnimalInfo& animal : Save().GotUIAnimalList)
            pieces += animal.Count + 100 * animal.IsOpen;
        return Format("gems {0}, chests {1}, pieces {2}", Save().Cash, Save().PremiumChest, pieces);
    }

    static std::string DescribeServerRewards() { return DescribeRewards() + Preferences::Lasting().Get<std::string>("OfflineAccounts"); }
};
}

TEST_F(CrashSafetyTest, PriceRewardAndCounterAreStoredTogether)
{
    Save().PremiumChest = 2;
    Save().Cash = 1000;
    ExpectAllOrNothing(
        "opening one more chest",
        []
        {
            auto* popup = PopupManager::instance->ShowPopup<PopupChestOpen>(ChestType::PremiumChest);
            popup->OnOneMoreButtonClick();
        },
        DescribeRewards);
    Save().IsMoonAge = true;
    ExpectAllOrNothing(
        "collecting tonight's Moon", [] { PopupManager::instance->ShowPopup<PopupMoonAge>()->Collect(MoonAgeRules::Tonight()); },
        [] { return Format("{0}, Moons {1}", DescribeRewards(), Save().GotMoonAgeList.size()); });
    Save().GotRecipeList = {"costumechest_01"};
    Save().MakingList = {{.Id = "costumechest_01"}};
    ExpectAllOrNothing(
        "collecting a crafted chest", [] { PopupManager::instance->ShowPopup<PopupMaking>()->OnBubbleClick(0); },
        [] { return Format("{0}, inside {1}", DescribeRewards(), Save().MakingList.size()); });
    ExpectAllOrNothing(
        "the reward of a skill", [] { SkillGifts::Give({{RewardType::HumanEquipId, std::string("astronaut_01_b"), 3}}); }, DescribeRewards);
    ExpectAllOrNothing(
        "sharing a photo", [] { PhotoRewards::RewardSharing(); },
        [] { return Format("{0}, shared {1}", DescribeRewards(), PPManager::GetShareCount()); });
    PPManager::GetPlanetExplorationList("Mars");    // picks random explorations, which the next action replaces
    ExpectAllOrNothing(
        "paying for other explorations", [] { PopupManager::instance->ShowPopup<PopupPlanetExploration>("Mars")->OnRefreshButtonClick(); },
        []
        {
            std::string offers = DescribeRewards();
            for (const PlanetExplorationInfo& offer : PPManager::GetPlanetExplorationList("Mars"))
                offers += " " + offer.PlanetExplorationId;
            return offers;
        });
    ExpectAllOrNothing(
        "using a coupon", [] { PopupManager::instance->ShowPopup<PopupCoupon>("LANTERN")->OnUseCouponButtonClick(); },
        DescribeServerRewards);
    ExpectAllOrNothing(
        "collecting compensation from customer support",
        [] { PopupManager::instance->ShowPopup<PopupInquire>()->OnCheckMyInquiryButtonClick(); }, DescribeServerRewards);
}
