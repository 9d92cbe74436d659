#include "game/making/WeirdMachineController.h"

#include "engine/motion/Animator.h"
#include "engine/ui/Sprite.h"
#include "game/camera/MyCameraController.h"
#include "game/camera/MyCinematicManager.h"
#include "game/camera/WorldTap.h"
#include "game/effects/MyEffectManager.h"
#include "game/home/HudFold.h"
#include "game/making/MakingHelper.h"
#include "game/making/MakingTutorial.h"
#include "game/making/PopupMaking.h"
#include "game/progression/PopupOpenInfo.h"
#include "game/ui/PopupManager.h"

LAYOUT(WeirdMachineMotion);
LAYOUT(WeirdMachineController, machine, OnSelect);
LAYOUT(WeirdMachineBillboardUI, spriteRenderer, OnBillboardUIClick);

Ref<WeirdMachineController> WeirdMachineController::instance;

void WeirdMachineMotion::OnStart()
{
    Run(_play());
}

Task WeirdMachineMotion::_play()
{
    Animator* animator = GetComponent<Animator>();
    bool isWorking = false;
    while (true)
    {
        if (MakingHelperManager::IsHasCompleted())
        {
            animator->Play("Done", 0.2f);
            co_await Seconds(1.4);
            animator->Play("Idle", 0.2f);
            co_await Seconds(2.4);
            isWorking = false;
            continue;
        }
        const bool wasWorking = std::exchange(isWorking, MakingHelperManager::Count(EMakingState::Running) > 0);
        if (isWorking != wasWorking)
            animator->Play(isWorking ? "Work" : "Idle", 0.2f);
        co_await Seconds(1);
    }
}

// --- WeirdMachineController ---

void WeirdMachineController::OnCreate()
{
    if (!instance)
        instance = this;
}

void WeirdMachineController::OnStart()
{
    machine->SetActive(MakingTutorial::HasBegun());
}

Task WeirdMachineController::CoPlayShow()
{
    const Ref<Object> dust = MyEffectManager::instance->GetInstanceEffect(InstanceEffectType::AreaLevelUpBefore, nullptr);
    dust->SetPosition(Owner()->Position() + Vector3(0, 1.6f, 0));
    Show();
    Animator* animator = machine->GetComponent<Animator>();
    animator->Play("Appear");
    co_await NextFrame();
    co_await Until([animator = Ref(animator)] { return animator->IsDone(); });
}

Task WeirdMachineController::ShowCinematicOpenWeirdMachine()
{
    const MyCinematicManager::Running running;
    if (!running)
    {
        instance->Show();
        co_return;
    }

    MyCinematicManager& cinematics = *MyCinematicManager::instance;
    co_await cinematics.CoEnterCinematicMode(instance->machine);
    SoundManager::Play(UISoundType::sfx_newappear);
    co_await instance->CoPlayShow();
    SoundManager::Play(UISoundType::sfx_area_open);
    MyEffectManager::instance->ShowSpawnAreaEff();
    co_await Seconds(2);
    MyCameraController::instance->ForceSetPositionOpenWeirdTutorial();
    co_await cinematics.CoExitCinematicMode();
    PopupOpenInfo::Announce(MenuOpen::Making);
}

void WeirdMachineController::OnSelect()
{
    if (AcceptWorldTap(machine.Get()))
        PopupManager::ShowByButton<PopupMaking>();
}

void WeirdMachineController::Visit()
{
    MyCameraController::instance->ComeDown(Owner()->Position());
    PopupManager::ShowByButton<PopupMaking>();
}

void WeirdMachineController::OnSelectByTutorial()
{
    HudFold::FoldAny();
    if (!MyCinematicManager::IsRunning())
        PopupManager::instance->ShowPopup<PopupMaking>();
}

// --- WeirdMachineBillboardUI ---

void WeirdMachineBillboardUI::OnStart()
{
    Run(_updateIcon());
}

Task WeirdMachineBillboardUI::_updateIcon()
{
    while (true)
    {
        spriteRenderer->sprite = MakingHelperManager::IsHasCompleted() ? "img_emoji_pick_up" : "img_emoji_make";
        co_await Seconds(1);
    }
}

void WeirdMachineBillboardUI::OnBillboardUIClick()
{
    WeirdMachineController::instance->OnSelect();
}
