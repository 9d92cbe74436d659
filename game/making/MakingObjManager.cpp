#include "game/making/MakingObjManager.h"

#include "engine/base/MyDebug.h"
#include "engine/picture/Model.h"
#include "game/camera/MyCameraController.h"
#include "game/camera/MyCinematicManager.h"
#include "game/core/GameData.h"
#include "game/effects/MyEffectManager.h"
#include "game/making/MakingHelper.h"
#include "game/rules/MakingObjHelper.h"
#include "game/tables/MakingObjTable.h"
#include "game/ui/SoundManager.h"

LAYOUT(MakingObjController);
LAYOUT(MakingObjManager);

Ref<MakingObjManager> MakingObjManager::instance;

namespace
{
const std::vector<GotMakingObjInfo>& Owned()
{
    return GameData::instance->SaveUserInfo.GotMakingObjList;
}

// The thing itself hangs on its place, so that it can grow there.
Object* PutUp(Object* parent, const std::string& id, size_t number)
{
    Object* place = World::Create(id + std::to_string(number), parent);
    if (MakingObjTable::Instance()->GetMakingObjTableInfo(id).MakingObjId.empty())
    {
        MyDebug::LogWarning("> Unknown decoration " + id);
        return place;
    }
    Object* thing = World::Create("Thing", place);
    thing->AddComponent<Model>()->SetModel(id);
    auto* anim = thing->AddComponent<MakingObjController>();
    anim->focusPosition = place;
    anim->Init();
    return place;
}
}

Task MakingObjController::Play()
{
    const Ref<Object> dust = MyEffectManager::instance->GetInstanceEffect(InstanceEffectType::AreaLevelUpBefore, nullptr);
    dust->SetPosition(focusPosition->Position() + Vector3(0, 1, 0));
    dust->SetLocalScale(0.5f);
    co_await Pop();
}

void MakingObjManager::OnCreate()
{
    if (!instance)
        instance = this;
}

void MakingObjManager::OnStart()
{
    MakingHelperManager::Init();
    MakingObjHelper::Init();
    Refresh();
}

void MakingObjManager::OnUpdate()
{
    if (_version != MakingObjHelper::Version())
        Refresh();
}

void MakingObjManager::Refresh()
{
    _version = MakingObjHelper::Version();
    for (size_t index = 0; index < Owned().size(); ++index)
    {
        const GotMakingObjInfo& owned = Owned()[index];
        if (index == _places.size())
        {
            const auto number = std::count_if(Owned().begin(), Owned().begin() + static_cast<int>(index),
                                              [&](const GotMakingObjInfo& other) { return other.Id == owned.Id; });
            _places.emplace_back(PutUp(Owner(), owned.Id, static_cast<size_t>(number)));
        }
        Object* place = _places[index].Get();
        place->SetPosition(owned.Pos);
        place->SetAngles(owned.Rot);
        place->SetLocalScale(owned.Scale);
        place->SetActive(!owned.IsHide);
    }
}

MakingObjController* MakingObjManager::Newest(const std::string& makingObjId)
{
    Refresh();
    for (size_t index = _places.size(); index-- > 0;)
        if (Owned()[index].Id == makingObjId)
            return _places[index]->GetComponentInChildren<MakingObjController>();
    return nullptr;
}

Task MakingObjManager::ShowCinematicNewDeco(std::string makingObjId)
{
    const MyCinematicManager::Running running;
    const Ref<MakingObjController> thing(running && instance ? instance->Newest(makingObjId) : nullptr);
    if (!thing)
        co_return;

    MyCinematicManager& cinematics = *MyCinematicManager::instance;
    thing->Ready();
    co_await cinematics.CoEnterCinematicMode(thing->focusPosition);
    CamInfo closer = MyCameraController::instance->GetCurrCamInfo();
    closer.FieldOfView = 34;
    co_await MyCameraController::instance->MoveCamera(closer, 0.5);
    co_await thing->Play();
    SoundManager::Play(UISoundType::sfx_area_open);
    MyEffectManager::instance->ShowSpawnAreaEff();
    co_await Seconds(2);
    co_await cinematics.CoExitCinematicMode();
}
