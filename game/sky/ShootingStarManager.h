#pragma once

#include "engine/render/WorldDrawable.h"
#include "game/core/Singletons.h"

// The corner of the camera's view in which a shooting star appears.
ENUM(SHOOTINGSTAR_SPAWN_POS, TOP_LEFT, TOP_RIGHT, RANDOM)

// A shooting star, which crosses the view in one second and leaves a fading trail.
class MyShootingStar : public WorldDrawable
{
public:
    float spawnTime = 4;           // seconds in which Trail::time decreases by 1, which makes the trail shorter
    bool isWaitDestory = false;    // if true, the trail doesn't get shorter

    void Generate(Vector3 startPosition, Vector3 endPosition);

protected:
    void OnUpdate() override;
    void OnDraw(WorldPainter& painter) const override;    // draws the bright head; the object's Trail component draws the trail
};

// Creates shooting stars in front of the camera.
class ShootingStarManager : public DestroyableSingleton<ShootingStarManager>
{
public:
    bool isWaitDestory = false;                   // if true, the trails of new shooting stars don't get shorter
    Ref<Object> spawnGroupTrans;                  // parent of `spawners` and `endPos`; moved to the camera for each shooting star
    std::vector<Ref<Object>> spawners, endPos;    // start and end points, in the order of SHOOTINGSTAR_SPAWN_POS

    // Creates a shooting star after `delay` seconds. Raises its path in the camera's view by `offsetY` degrees.
    void PlayShootingStarOnce(SHOOTINGSTAR_SPAWN_POS ESpawnPos, float delay, float offsetY);

private:
    Task _play(SHOOTINGSTAR_SPAWN_POS ESpawnPos, float delay, float offsetY);
};
