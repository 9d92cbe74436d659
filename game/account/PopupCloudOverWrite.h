#pragma once

#include "engine/tasks/Reply.h"
#include "engine/ui/Label.h"
#include "game/core/SaveUserInfo.h"
#include "game/ui/Popup.h"

// Shows the garden of this device beside the one that lies in the cloud, where there is room for only one, and asks which one is to stay.
class PopupCloudOverWrite : public Popup
{
public:
    enum class SaveLocation
    {
        Undecided,
        Here,
        Cloud
    };

    static Reply<SaveLocation> WhichStays(const std::string& copy);    // the one that has grown; only where both have, it asks
    static Reply<SaveLocation> WhichComes(
        const std::string& copy);    // to whoever has signed in: a guest's own waits and needs no question

    Ref<Label> descLabel;
    Ref<Label> hereHeartLabel, hereStarLabel, hereCashLabel, hereSavedDateTimeLabel;
    Ref<Label> heartLabel, starLabel, cashLabel, savedDateTimeLabel;    // the cloud's

    void Init(const SaveUserInfo& clouds);

    SaveLocation Answer() const { return _stays; }

    void OnSaveToCloudButtonClick() { Choose(SaveLocation::Here); }

    void OnLoadFromCloudButtonClick() { Choose(SaveLocation::Cloud); }

private:
    void Choose(SaveLocation stays);

    SaveLocation _stays{};
};
