#pragma once

#include "engine/objects/Component.h"

// The empty scene shown while the game restarts. Loading it destroys all objects of the old scene before the title scene is created.
class RestartSceneManager : public Component
{
protected:
    void OnStart() override;

private:
    Task _delayedStart();
};
