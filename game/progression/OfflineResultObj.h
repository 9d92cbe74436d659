#pragma once

#include "engine/motion/Animator.h"
#include "engine/tasks/Task.h"
#include "engine/ui/Sprite.h"
#include "game/ui/BillboardUI.h"

// The label above the gift by the fire. Its icon shows whether the gift is full: after a certain time away, it no longer grows.
class OfflineResultBillboardUI : public BillboardUI
{
public:
    Ref<Sprite> spriteRenderer;

    void ChangeIcon(bool isFull);
    void OnBillboardUIClick();
};

// The gift by the fire, with what was earned while the player was away. It stays there until the player opens it.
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
