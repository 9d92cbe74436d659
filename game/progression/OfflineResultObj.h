#pragma once

#include "engine/motion/Animator.h"
#include "engine/tasks/Task.h"
#include "engine/ui/Sprite.h"
#include "game/ui/BillboardUI.h"

// Over the gift: whether it holds all that it can.
class OfflineResultBillboardUI : public BillboardUI
{
public:
    Ref<Sprite> spriteRenderer;

    void ChangeIcon(bool isFull);
    void OnBillboardUIClick();
};

// A gift by the fire for who comes back: what the garden has earned meanwhile. It waits until somebody opens it.
class OfflineResultObj : public Component
{
public:
    static Ref<OfflineResultObj> instance;

    Ref<Animator> giftBoxObj;
    Ref<OfflineResultBillboardUI> billboardUI;

    void ShowGiftBox();
    void HideGiftBox();
    void OnShowPopupOfflineResult();

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnPause(bool isPaused) override;

private:
    Task _offer();
    Task _play(NameHash clip);
    Task _open();
};
