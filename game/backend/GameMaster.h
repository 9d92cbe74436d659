#pragma once

#include "engine/base/Clock.h"
#include "engine/objects/Component.h"
#include "engine/tasks/Task.h"
#include "game/backend/LaunchingConfig.h"

struct PopupNoticeInfo
{
    int PopupNoticeId = 0;
    Ticks StartTime = 0, EndTime = 0;
    std::string Message;
};

using BannerNoticeInfo = PopupNoticeInfo;

// The root of the running game: made by the first title scene, there until the game is left. It brings up the tables and the player's
// record, saves when the game goes out of sight, and answers what the launching configuration says.
class GameMaster : public Component
{
public:
    static Ref<GameMaster> instance;

    // Makes it and the other objects that live as long as the game, if this scene is the first one.
    static void Ensure();

    LaunchingConfig Config;
    bool IsReady = false;    // tables and record stand
    bool IsLowMemoryDevice = false;
    bool IsSaveLost = false;    // nothing on this device could be read: the title asks the cloud before it tells

    // Begins anew from the title, with the record that is in memory now.
    void RestartScene();

    void ShowSavingFails();    // until the player closes it
    bool CanSave();            // asked before whatever comes only once. If not, the player is told

    // The launching configuration
    bool IsAvailabeNewVersion() const;

    bool IsForceAppUpdate() const { return Config.live_force_aos; }

    bool IsMaintenance() const { return Config.is_maintenance_aos; }

    Ticks GetMaintenanceTime() const { return Config.maintenance_time.ticks; }

    bool IsLockedContents(LockedContentFlag flag) const;
    bool IsNewPost(int lastPostId) const;

    int GetLastPostBoxRewardId() const { return Config.post_box_reward_id; }

    // An event's switch and its days. Its end doesn't belong to it.
    struct EventWindow
    {
        bool isEnabled = false;
        Ticks start = 0, end = 0;

        bool IsNow() const;
        std::string ToString() const;    // its days
    };

    EventWindow DaysOf(const LaunchingEvent& event) const;
    double GetBoostingEventValue() const;    // what it multiplies income by
    double BoostingFactor() const;           // the same while it runs, else 1

    std::optional<PopupNoticeInfo> GetNowPopupNoticeInfo() const;
    std::optional<BannerNoticeInfo> GetNowBannerNoticeInfo() const;

protected:
    void OnCreate() override;
    void OnPause(bool isPaused) override;
    void OnQuit() override;

private:
    void TellLater(const std::string& message);
    Task _restart();
    void StartRestartScene();
    void SaveOnLeaving();

    Ref<Object> _savingFailsBox;
};
