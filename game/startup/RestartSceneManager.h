#pragma once

#include "engine/objects/Component.h"

// An empty scene between two lives of the game: the old one has gone before the title begins the next.
class RestartSceneManager : public Component
{
protected:
    void OnStart() override;

private:
    Task _delayedStart();
};
