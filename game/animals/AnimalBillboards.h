#pragma once

#include "engine/ui/Sprite.h"
#include "game/ui/BillboardUI.h"
#include "game/ui/Flash.h"

class MyAnimal;

// A heart bubble over an animal. The player collects its hearts with a tap, or gets them automatically after `AnimalHeartGetTime` seconds.
class AnimalHeartBillboardUI : public BillboardUI
{
public:
    Ref<Flash> newEff;    // small hearts that burst out when the bubble is tapped
    Ref<Widget> bubble;

    static void Place(MyAnimal& animal);

    void OnBillboardUIClick();

protected:
    void OnStart() override;

private:
    Task _payByItself();
    void Pay(bool isTouched);

    bool _isPaid = false;
};

// A bubble that shows the mood of an animal that has just rested, eaten or waited at a MyWayPoint. The player gets stars without tapping
// the bubble: the better the mood, the more stars.
class AnimalHappyBillboardUI : public BillboardUI
{
public:
    Ref<Sprite> spriteRenderer;

    static void Roll(MyAnimal& animal);    // may show a bubble, with a random mood

private:
    Task _pay(int happyNum);
};
