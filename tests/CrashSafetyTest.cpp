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
// Sees each write of the game, and keeps what a game that is killed right before it leaves behind.
class Witness
{
protected:
    Witness() { sqlite3_auto_extension(reinterpret_cast<void (*)()>(Attend)); }

    ~Witness()
    {
        sqlite3_cancel_auto_extension(reinterpret_cast<void (*)()>(Attend));
        std::filesystem::remove_all(_folder);
    }

    void Watch(const std::filesystem::path& profile)
    {
        std::filesystem::remove_all(_folder);
        std::filesystem::create_directories(_folder);
        _watched = profile;
    }

    std::vector<std::filesystem::path> StopWatching()
    {
        Keep(nullptr);
        _watched.clear();
        return {std::filesystem::directory_iterator(_folder), {}};
    }

private:
    static int Attend(sqlite3* database, const char**, const void*)
    {
        sqlite3_commit_hook(database, Keep, nullptr);
        return SQLITE_OK;
    }

    static int Keep(void*)
    {
        static int count = 0;
        if (!_watched.empty())
            std::filesystem::copy(_watched, _folder / std::to_string(++count));
        return 0;
    }

    static inline const std::filesystem::path _folder =
        std::filesystem::temp_directory_path() / ("velume-every-write-" + std::to_string(getpid()));
    static inline std::filesystem::path _watched;
};

class CrashSafetyTest : protected Witness, public GardenGameTest
{
protected:
    // Whichever write a killed game ends with, what is stored is as it was before or as it is after: the price, the gift and all notes.
    void Happens(std::string_view moment, const std::function<void()>& happen, const std::function<std::string()>& describe)
    {
        PPManager::SaveSaveUserInfo(Save());
        MyNetManager::Server().Login(GameData::instance->GetSecretId(), [](const NetResult<LoginResData>&) {});
        Watch(Profile());
        happen();
        Advance(4);    // gains land, popups open
        const auto left = StopWatching();
        Quit();

        std::map<std::string, int> found;
        for (const std::filesystem::path& profile : left)
        {
            App::Start(profile, "nowhere");
            World::Create("GameData")->AddComponent<GameData>()->LoadStored();
            ++found[describe()];
            App::Quit();
            App::Frame(0);
        }
        EXPECT_EQ(found.size(), 2u) << moment << testing::PrintToString(found);
        Start();
        WaitUntil([] { return !MyCinematicManager::IsRunning(); });
        Advance(0.5);
    }

    static std::string Gifts()
    {
        int pieces = 0;
        for (const GotHumanEquipInfo& piece : Save().GotHumanEquipList)
            pieces += piece.Count + 100 * piece.IsOpen;
        for (const GotUIAnimalInfo& animal : Save().GotUIAnimalList)
            pieces += animal.Count + 100 * animal.IsOpen;
        return Format("gems {0}, chests {1}, pieces {2}", Save().Cash, Save().PremiumChest, pieces);
    }

    static std::string GivenByServer() { return Gifts() + Preferences::Lasting().Get<std::string>("OfflineAccounts"); }
};
}

TEST_F(CrashSafetyTest, PriceGiftAndNoteAreOne)
{
    Save().PremiumChest = 2;
    Save().Cash = 1000;
    Happens(
        "one more chest",
        []
        {
            auto* popup = PopupManager::instance->ShowPopup<PopupChestOpen>(ChestType::PremiumChest);
            popup->OnOneMoreButtonClick();
        },
        Gifts);
    Save().IsMoonAge = true;
    Happens(
        "tonight's Moon", [] { PopupManager::instance->ShowPopup<PopupMoonAge>()->Collect(MoonAgeRules::Tonight()); },
        [] { return Format("{0}, Moons {1}", Gifts(), Save().GotMoonAgeList.size()); });
    Save().GotRecipeList = {"costumechest_01"};
    Save().MakingList = {{.Id = "costumechest_01"}};
    Happens(
        "a chest out of the machine", [] { PopupManager::instance->ShowPopup<PopupMaking>()->OnBubbleClick(0); },
        [] { return Format("{0}, inside {1}", Gifts(), Save().MakingList.size()); });
    Happens("a talent's gift", [] { SkillGifts::Give({{RewardType::HumanEquipId, std::string("astronaut_01_b"), 3}}); }, Gifts);
    Happens(
        "a shared photo", [] { PhotoRewards::RewardSharing(); },
        [] { return Format("{0}, shared {1}", Gifts(), PPManager::GetShareCount()); });
    PPManager::GetPlanetExplorationList("Mars");    // draws them
    Happens(
        "other journeys", [] { PopupManager::instance->ShowPopup<PopupPlanetExploration>("Mars")->OnRefreshButtonClick(); },
        []
        {
            std::string offers = Gifts();
            for (const PlanetExplorationInfo& offer : PPManager::GetPlanetExplorationList("Mars"))
                offers += " " + offer.PlanetExplorationId;
            return offers;
        });
    Happens("a coupon", [] { PopupManager::instance->ShowPopup<PopupCoupon>("LANTERN")->OnUseCouponButtonClick(); }, GivenByServer);
    Happens("the help desk", [] { PopupManager::instance->ShowPopup<PopupInquire>()->OnCheckMyInquiryButtonClick(); }, GivenByServer);
}
