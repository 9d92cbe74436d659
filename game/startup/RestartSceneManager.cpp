#include "game/startup/RestartSceneManager.h"

#include "engine/layout/Scenes.h"
#include "game/core/MyPauseObject.h"
#include "game/core/MyStrings.h"

LAYOUT(RestartSceneManager);

void RestartSceneManager::OnStart()
{
    Run(_delayedStart());
}

Task RestartSceneManager::_delayedStart()
{
    co_await Seconds(2);
    MyPauseObject::PauseAll(false);
    Scenes::Load(MyStrings::TitleScene);
}
