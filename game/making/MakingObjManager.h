#pragma once

#include "engine/tasks/Task.h"
#include "game/world/MyAreaEnableAnim.h"

// Animates a new decoration, which pops out of the ground just like a new area.
class MakingObjController : public AreaEnableCommonAnim
{
public:
    Task Play() override;
};

// Manages the crafted decorations on the island. Updates the scene whenever the decorations in the save change.
class MakingObjManager : public Component
{
public:
    static Ref<MakingObjManager> instance;

    // Moves the camera to the newest decoration with this ID, and shows it popping out of the ground. Does nothing if another cinematic is
    // running, because the decoration is already on the island anyway.
    static Task ShowCinematicNewDeco(std::string makingObjId);

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    void Refresh();
    MakingObjController* Newest(const std::string& makingObjId);

    std::vector<Ref<Object>> _pivots;    // the parent object of each decoration, in the same order as GotMakingObjList
    int _version = 0;                    // MakingObjHelper::Version() at the last update; if it differs now, the scene is out of date
};
