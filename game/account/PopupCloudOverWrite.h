#pragma once

#include "engine/ui/Label.h"
#include "game/core/SaveUserInfo.h"
#include "game/ui/Popup.h"

// Shows the game that lies in the cloud, and asks whether to play on with it.
class PopupCloudOverWrite : public Popup
{
public:
    Ref<Label> heartLabel, starLabel, cashLabel, savedDateTimeLabel;

    void Init(const SaveUserInfo& info);

    void OnLoadFromCloudButtonClick();
};
