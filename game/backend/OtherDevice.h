#pragma once

#include "engine/app/App.h"
#include "game/core/GameData.h"
#include "game/core/MyDeviceTime.h"
#include "game/core/MyUtils.h"

#include <fstream>

// For tests: the player has spent an evening on another device, and the cloud keeps what came of it.
class OtherDevice
{
public:
    static void Upload(SaveUserInfo garden)
    {
        garden.Growth.RingList.insert(garden.Growth.RingList.begin(), {MyUtils::NewGuid(), 1});
        garden.savedDateTime = MyDeviceTime::DateTimeNow();
        std::filesystem::create_directories(App::Profile() / "saved-games");
        std::ofstream(App::Profile() / "saved-games" / "CloudGameData") << ToJson(garden);
    }

    static void UploadWithGems(int gems)
    {
        SaveUserInfo garden = Save();
        garden.Cash = gems;
        Upload(garden);
    }
};
