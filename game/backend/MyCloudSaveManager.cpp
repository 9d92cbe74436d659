#include "game/backend/MyCloudSaveManager.h"

#include "engine/base/Json.h"
#include "engine/base/MyDebug.h"
#include "engine/base/PerRun.h"
#include "game/core/PPManager.h"

namespace
{
const std::string FileName = "CloudGameData";

PerRun<bool> isProcessing;

// From the first write on this device's game is the cloud's. The mark stands before the write is through: a game that is killed in between
// must not take its own older copy back.
void Write(const std::string& dataToSave, std::function<void(bool)> callback)
{
    isProcessing = true;
    const bool wasMarked = PPManager::IsPlatformCloudSaved();
    if (!wasMarked)
        PPManager::SetPlatformCloudSaved(true);
    GameService::Current().Write(FileName, dataToSave,
                                 [wasMarked, callback = std::move(callback)](bool isSuccess)
                                 {
                                     isProcessing = false;
                                     if (!isSuccess)
                                     {
                                         MyDebug::LogWarning("Error Saving");
                                         if (!wasMarked)
                                             PPManager::SetPlatformCloudSaved(false);
                                     }
                                     callback(isSuccess);
                                 });
}
}

void MyCloudSaveManager::SaveToCloud(const std::string& dataToSave, std::function<void(bool)> callback)
{
    if (!GameService::Current().SignedIn() || isProcessing)
        callback(false);
    else if (PPManager::IsPlatformCloudSaved())
        Write(dataToSave, std::move(callback));
    else
        LoadFromCloud(
            [dataToSave, callback = std::move(callback)](const SavedGame& game)
            {
                if (game.answer == SavedGame::Answer::None)
                    Write(dataToSave, callback);
                else
                    callback(false);
            });
}

void MyCloudSaveManager::LoadFromCloud(std::function<void(const SavedGame&)> callback)
{
    if (!GameService::Current().SignedIn() || isProcessing)
    {
        callback({});
        return;
    }
    isProcessing = true;
    GameService::Current().Read(FileName,
                                [callback = std::move(callback)](SavedGame game)
                                {
                                    isProcessing = false;
                                    if (game.answer == SavedGame::Answer::Failed)
                                        MyDebug::LogWarning("Error opening Saved Game");
                                    if (game.answer == SavedGame::Answer::Text && !JsonValue::Parse(game.text))
                                        game.answer = SavedGame::Answer::None;
                                    callback(game);
                                });
}

void MyCloudSaveManager::DeleteAllCloudData(std::function<void(bool)> callback)
{
    GameService::Current().Delete(FileName, std::move(callback));
}
