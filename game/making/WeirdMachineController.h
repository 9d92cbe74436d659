#pragma once

#include "engine/tasks/Task.h"
#include "engine/ui/Sprite.h"
#include "game/ui/BillboardUI.h"

// Animates the crafting machine. Its wheel turns while it is making something, and it hops while a finished item is waiting inside.
class WeirdMachineMotion : public Component
{
protected:
    void OnStart() override;

private:
    Task _play();
};

// The crafting machine on the island. It appears during the crafting tutorial. Tapping it opens PopupMaking.
class WeirdMachineController : public Component
{
public:
    static Ref<WeirdMachineController> instance;

    Ref<Object> machine;

    bool IsEnabled() const { return machine->IsActive(); }

    void Show() { machine->SetActive(true); }

    void Hide() { machine->SetActive(false); }

    Task CoPlayShow();
    static Task ShowCinematicOpenWeirdMachine();

    void OnSelect();
    void Visit();    // moves the camera to the machine and opens PopupMaking
    void OnSelectByTutorial();

protected:
    void OnCreate() override;
    void OnStart() override;
};

// The bubble above the machine. Its icon shows whether an item is finished.
class WeirdMachineBillboardUI : public BillboardUI
{
public:
    Ref<Sprite> spriteRenderer;

    void OnBillboardUIClick();

protected:
    void OnStart() override;

private:
    Task _updateIcon();
};
