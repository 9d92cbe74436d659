#pragma once

#include "engine/objects/World.h"

// A scene that is loaded in the background. It takes over once it is ready and may.
struct SceneLoad
{
    float progress = 0;    // 0.9 when it is ready, 1 when it has taken over
    bool mayActivate = true;
    bool isDone = false;
};

// One scene stands at a time: a layout whose objects go when the next one comes. Persistent objects stay.
class Scenes
{
public:
    static const std::string& Current();
    static void Load(std::string_view scene);    // at the beginning of the next frame
    static std::shared_ptr<SceneLoad> LoadInBackground(std::string_view scene);

    // What must be loaded before a scene may take over, a step a call: false when there is nothing left to do.
    static void AddPreparation(std::function<bool(std::string_view scene)> step);
};
