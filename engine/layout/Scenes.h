#pragma once

#include "engine/objects/World.h"

// The state of a scene that is loading in the background. The scene replaces the current one once it has loaded and `mayActivate` is true.
struct SceneLoad
{
    float progress = 0;         // from 0 to 0.9 while loading; 1 when the scene has replaced the current one
    bool mayActivate = true;    // the caller can set this to false to delay the scene change
    bool isDone = false;        // whether the scene has replaced the current one
};

// The scene manager. A scene is a layout file, and only one scene exists at a time. Before the next one is created, all objects are
// destroyed, except those kept by Object::KeepAcrossScenes.
class Scenes
{
public:
    static const std::string& Current();         // returns the name of the layout file, such as "scTitle"
    static void Load(std::string_view scene);    // replaces the current scene at the beginning of the next frame

    // Loads a scene while the current one keeps running, then switches to it, even if Load has switched to a third scene in the meantime.
    // Only another call of LoadInBackground cancels this.
    static std::shared_ptr<SceneLoad> LoadInBackground(std::string_view scene);

    // Adds work that LoadInBackground does before it creates a scene's objects, such as loading models. `step` is called once per frame
    // until it returns false.
    static void AddPreparation(std::function<bool(std::string_view scene)> step);
};
