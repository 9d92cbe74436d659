#pragma once

#include "engine/tasks/Task.h"
#include "game/world/MyAreaEnableAnim.h"

// A crafted decoration pops out of the ground, as new land does.
class MakingObjController : public AreaEnableCommonAnim
{
public:
    Task Play() override;
};

// The crafted decorations on the island. It follows the player's record.
class MakingObjManager : public Component
{
public:
    static Ref<MakingObjManager> instance;

    // Flies to the newest one of a kind and lets it appear. While something else has the player's eye, it simply stands there.
    static Task ShowCinematicNewDeco(std::string makingObjId);

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    void Refresh();
    MakingObjController* Newest(const std::string& makingObjId);

    std::vector<Ref<Object>> _places;    // one for each record
    int _version = 0;
};
