#include "game/backend/MyCloudSaveManager.h"

#include "engine/base/Json.h"
#include "engine/base/MyDebug.h"
#include "engine/base/PerRun.h"
#include "game/core/GameData.h"
#include "game/core/PPManager.h"

namespace
{
const std::string FileName = "CloudGameData";
constexpr std::string_view AwaitedKey = "CloudAwaited";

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
                                         MyDebug::LogWarning("Error Saving");
                                     if (!isSuccess && !wasMarked)
                                         PPManager::SetPlatformCloudSaved(false);
                                     if (isSuccess && PPManager::Read(AwaitedKey, false))
                                         MyCloudSaveManager::SetAwaited(false);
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
                if (game.answer == SavedGame::Answer::Failed || IsOther(game))
                    callback(false);
                else
                    Write(dataToSave, callback);
            });
}

bool MyCloudSaveManager::IsOther(const SavedGame& copy)
{
    SaveUserInfo clouds;
    FromJson(copy.text, clouds);
    const bool isOurs = clouds.savedDateTime != 0 && clouds.savedDateTime == Save().savedDateTime;
    return copy.answer == SavedGame::Answer::Text && !isOurs;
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

bool MyCloudSaveManager::IsAwaited()
{
    return !PPManager::IsPlatformCloudSaved() && PPManager::Read(AwaitedKey, false);
}

void MyCloudSaveManager::SetAwaited(bool isAwaited)
{
    PPManager::Write(AwaitedKey, isAwaited);
}

void MyCloudSaveManager::DeleteAllCloudData(std::function<void(bool)> callback)
{
    GameService::Current().Delete(FileName, std::move(callback));
}
