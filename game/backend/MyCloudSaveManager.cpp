#include "game/backend/MyCloudSaveManager.h"

#include "engine/base/MyDebug.h"
#include "engine/base/PerRun.h"
#include "game/core/PPManager.h"

namespace
{
const std::string FileName = "CloudGameData";

PerRun<bool> isProcessing;
PerRun<bool> isEmpty;    // a read has told that there is no copy

void Write(const std::string& dataToSave, std::function<void(bool)> callback)
{
    isProcessing = true;
    GameService::Current().Write(FileName, dataToSave,
                                 [callback = std::move(callback)](bool isSuccess)
                                 {
                                     isProcessing = false;
                                     if (!isSuccess)
                                         MyDebug::LogWarning("Error Saving");
                                     callback(isSuccess);
                                 });
}
}

void MyCloudSaveManager::SaveToCloud(const std::string& dataToSave, std::function<void(bool)> callback)
{
    if (!GameService::Current().SignedIn() || isProcessing)
        callback(false);
    else if (isEmpty || PPManager::IsPlatformCloudSaved())    // this device's game is the cloud's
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
                                    if (game.answer == SavedGame::Answer::Text && game.text.empty())
                                        game.answer = SavedGame::Answer::None;
                                    isEmpty = game.answer == SavedGame::Answer::None;
                                    callback(game);
                                });
}

void MyCloudSaveManager::DeleteAllCloudData(std::function<void(bool)> callback)
{
    GameService::Current().Delete(FileName, std::move(callback));
}
