#pragma once

#include "engine/tasks/Reply.h"
#include "engine/ui/Label.h"
#include "game/core/SaveUserInfo.h"
#include "game/ui/Popup.h"

// Asks the player which save to keep: the one on this device or the one in the cloud. Each has progress that the other lacks.
class PopupCloudOverWrite : public Popup
{
public:
    enum class SaveLocation
    {
        Undecided,
        Here,
        Cloud
    };

    // Returns whether to keep the local save or the cloud save, `copy`. If one of them has all of the other's progress, chooses that one.
    // Otherwise, asks the player, and returns Undecided if the player closes the popup.
    static Reply<SaveLocation> ChooseSave(const std::string& copy);

    // Like ChooseSave(), but for use after a sign-in. If the local save belongs to the guest, returns Cloud instead of asking the player:
    // nothing is lost, because the guest's save comes back after signing out.
    static Reply<SaveLocation> ChooseAfterSignIn(const std::string& copy);

    Ref<Label> descLabel;
    Ref<Label> hereHeartLabel, hereStarLabel, hereCashLabel, hereSavedDateTimeLabel;
    Ref<Label> heartLabel, starLabel, cashLabel, savedDateTimeLabel;    // these describe the cloud save

    void Init(const SaveUserInfo& cloudSave);

    SaveLocation Answer() const { return _kept; }

    void OnSaveToCloudButtonClick() { Choose(SaveLocation::Here); }

    void OnLoadFromCloudButtonClick() { Choose(SaveLocation::Cloud); }

private:
    void Choose(SaveLocation kept);

    SaveLocation _kept{};
};
