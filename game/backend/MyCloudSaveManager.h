#pragma once

#include "engine/device/GameService.h"

// The player's record in the platform's saved games. It is only ever taken or written whole.
//
// A copy that nobody has looked at may be the player's only one: nothing is written over it before a read has told what is there. One that was
// cut short is none.
class MyCloudSaveManager
{
public:
    using SavedGame = GameService::SavedGame;

    static void SaveToCloud(const std::string& dataToSave, std::function<void(bool isSuccess)> callback);
    static void LoadFromCloud(std::function<void(const SavedGame&)> callback);
    static void DeleteAllCloudData(std::function<void(bool isSuccess)> callback);
};
