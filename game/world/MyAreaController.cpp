#include "game/world/MyAreaController.h"

#include "engine/base/Random.h"
#include "engine/motion/Tween.h"
#include "game/ui/SoundManager.h"
#include "game/world/AreaBillboardUI.h"
#include "game/world/AreaRules.h"

LAYOUT(MyAreaController);

MyAreaController* MyAreaController::Of(AreaId area)
{
    for (MyAreaController* controller : FindComponents<MyAreaController>())
        if (controller->_areaId == area)
            return controller;
    return nullptr;
}

void MyAreaController::OnCreate()
{
    _areaId = AreaTable::ToEnum(Owner()->name);
}

void MyAreaController::OnStart()
{
    const GotAreaInfo* got = AreaRules::Find(_areaId);
    Setup(got ? got->Level : 0);
}

void MyAreaController::Setup(int level)
{
    SetLandLevel(AreaTable::Instance()->CalcUpgradeStep(_areaId, level));
    if (level > 0)
        AreaBillboardUI::Place(*this);
}

std::vector<Ref<Object>> MyAreaController::SetLandLevel(int landLevel)
{
    std::vector<Ref<Object>> shown;
    for (int step = 0;; ++step)
    {
        Object* land = Owner()->Child("Step" + std::to_string(step));
        if (!land)
            return shown;
        const bool isReached = step < landLevel;
        if (isReached && !land->IsActive())
            shown.emplace_back(land);
        land->SetActive(isReached);
    }
}

void MyAreaController::UpgradeLevel(int level, std::function<void()> finished)
{
    std::vector<Ref<Object>> land = SetLandLevel(AreaTable::Instance()->CalcUpgradeStep(_areaId, level));
    if (!land.empty())
        Run(_grow(std::move(land), std::move(finished)));
}

// New land comes out of the ground with a small bounce.
Task MyAreaController::_grow(std::vector<Ref<Object>> land, std::function<void()> finished)
{
    static const Curve pop{{0, 0}, {0.45f, 1.12f}, {0.72f, 0.95f}, {1, 1}};
    SoundManager::Play(UISoundType::sfx_newappear);
    for (const Ref<Object>& object : land)
    {
        const Vector3 scale = object->LocalScale();
        object->SetLocalScale(scale * 0.01f);
        object->ScaleTo(scale, 0.9).Ease(pop);
    }
    co_await Seconds(1);
    AreaBillboardUI::Place(*this);
    finished();
}

Vector3 MyAreaController::GetNextMovePosition() const
{
    const float angle = static_cast<float>(Random::Range(0.0, 6.2832)), radius = static_cast<float>(std::sqrt(Random::Value())) * 2.2f;
    return Owner()->ToWorld({std::sin(angle) * radius, 0, -4.2f + std::cos(angle) * radius});
}
