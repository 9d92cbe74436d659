#pragma once

#include "engine/tasks/Task.h"
#include "engine/ui/Sprite.h"
#include "game/ui/BillboardUI.h"

// What the machine does can be seen: it turns its wheel while it thinks, works, and hops when something is done.
class WeirdMachineMotion : public Component
{
protected:
    void OnStart() override;

private:
    Task _play();
};

// The crafting machine on the island. It comes out of the ground once crafting begins; a tap opens its recipes.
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
    void Visit();    // from elsewhere; one sees where it stands
    void OnSelectByTutorial();

protected:
    void OnCreate() override;
    void OnStart() override;
};

// Over it: whether something can be taken out.
class WeirdMachineBillboardUI : public BillboardUI
{
public:
    Ref<Sprite> spriteRenderer;

    void OnBillboardUIClick();

protected:
    void OnStart() override;

private:
    Task _look();
};
