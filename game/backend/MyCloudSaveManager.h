#pragma once

#include "engine/device/GameService.h"

// The player's record in the platform's saved games. It is only ever taken or written whole.
//
// A copy that nobody has looked at may be the player's only one: nothing is written over it before a read has told what is there. Another garden
// than the one played here stays until the player has chosen. One that was cut short is none.
class MyCloudSaveManager
{
public:
    using SavedGame = GameService::SavedGame;

    static void SaveToCloud(const std::string& dataToSave, std::function<void(bool isSuccess)> callback);
    static bool IsOther(const SavedGame& copy);    // not the one that this garden comes from: both note when it was made
    static void LoadFromCloud(std::function<void(const SavedGame&)> callback);
    // Somebody plays here while nobody knows what the cloud keeps: when it answers, there may be two gardens for one place. Until that is settled
    // neither the cloud nor the server gets this one.
    static bool IsAwaited();
    static void SetAwaited(bool isAwaited);

    static void DeleteAllCloudData(std::function<void(bool isSuccess)> callback);
};
