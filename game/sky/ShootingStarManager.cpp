#include "game/sky/ShootingStarManager.h"

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/render/Camera.h"
#include "engine/render/WorldPainter.h"

LAYOUT(MyShootingStar, spawnTime, isWaitDestory);
LAYOUT(ShootingStarManager, isWaitDestory, spawnGroupTrans, spawners, endPos);

void MyShootingStar::Generate(Vector3 startPosition, Vector3 endPosition)
{
    Owner()->SetPosition(startPosition);
    MoveInWorldTo(endPosition, 1).OnEnd([this] { DestroyMe(); });
    Tween::Change(GetComponent<Trail>(), &Trail::width, 0, 0.4).Delay(0.6);    // narrows the trail to nothing by the time the star arrives
}

void MyShootingStar::OnUpdate()
{
    auto* trail = GetComponent<Trail>();
    if (!isWaitDestory)
        trail->time = std::max(0.0f, trail->time - static_cast<float>(Clock::DeltaTime()) / spawnTime);
}

void MyShootingStar::OnDraw(WorldPainter& painter) const
{
    const auto* trail = GetComponent<Trail>();
    painter.SetAdditive(true);
    painter.DrawSpot(Owner()->Position(), trail->width * 7, trail->colour);
}

void ShootingStarManager::PlayShootingStarOnce(SHOOTINGSTAR_SPAWN_POS ESpawnPos, float delay, float offsetY)
{
    Run(_play(ESpawnPos, delay, offsetY));
}

Task ShootingStarManager::_play(SHOOTINGSTAR_SPAWN_POS ESpawnPos, float delay, float offsetY)
{
    co_await Seconds(delay);
    if (const Camera* camera = Camera::Main())
    {
        spawnGroupTrans->SetPosition(camera->Owner()->Position());
        spawnGroupTrans->SetRotation(camera->Owner()->Rotation() * FromAngles({-offsetY, 0, 0}));
    }

    const bool isRandom = ESpawnPos == SHOOTINGSTAR_SPAWN_POS::RANDOM;
    const int index = isRandom ? Random::Range(0, static_cast<int>(spawners.size())) : static_cast<int>(ESpawnPos);
    auto* star = Create<MyShootingStar>();
    star->isWaitDestory = isWaitDestory;
    star->Generate(spawners.at(index)->Position(), endPos.at(index)->Position());
}
