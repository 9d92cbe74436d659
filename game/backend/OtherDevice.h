#pragma once

#include "engine/app/App.h"
#include "game/core/GameData.h"
#include "game/core/MyDeviceTime.h"
#include "game/core/MyUtils.h"

#include <fstream>

// Simulates the player's other device in tests: writes a cloud save with progress that the local save lacks.
class OtherDevice
{
public:
    static void Upload(SaveUserInfo save)
    {
        save.Growth.RingList.insert(save.Growth.RingList.begin(), {MyUtils::NewGuid(), 1});
        save.savedDateTime = MyDeviceTime::DateTimeNow();
        std::filesystem::create_directories(App::Profile() / "saved-games");
        std::ofstream(App::Profile() / "saved-games" / "CloudGameData") << ToJson(save);
    }

    static void UploadWithGems(int gems)
    {
        SaveUserInfo save = Save();
        save.Cash = gems;
        Upload(save);
    }
};
