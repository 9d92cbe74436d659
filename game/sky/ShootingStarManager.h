#pragma once

#include "engine/render/WorldDrawable.h"
#include "game/core/Singletons.h"

// Where a shooting star comes from.
ENUM(SHOOTINGSTAR_SPAWN_POS, TOP_LEFT, TOP_RIGHT, RANDOM)

// One shooting star: it crosses the view within a second and leaves a trail that fades.
class MyShootingStar : public WorldDrawable
{
public:
    float spawnTime = 4;           // seconds in which its trail would get short
    bool isWaitDestory = false;    // it does not

    void Generate(Vector3 startPosition, Vector3 endPosition);

protected:
    void OnUpdate() override;
    void OnDraw(WorldPainter& painter) const override;    // its head
};

// Sends a shooting star when somebody asks for one.
class ShootingStarManager : public DestroyableSingleton<ShootingStarManager>
{
public:
    bool isWaitDestory = false;
    Ref<Object> spawnGroupTrans;                  // it is held before the camera, with all points in it
    std::vector<Ref<Object>> spawners, endPos;    // from where to where

    void PlayShootingStarOnce(SHOOTINGSTAR_SPAWN_POS ESpawnPos, float delay, float offsetY);    // offsetY: degrees above the view's middle

private:
    Task _play(SHOOTINGSTAR_SPAWN_POS ESpawnPos, float delay, float offsetY);
};
