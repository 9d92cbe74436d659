#pragma once

#include "engine/ui/Sprite.h"
#include "game/ui/BillboardUI.h"
#include "game/ui/Flash.h"

class MyAnimal;

// A heart that an animal carries for the player. A tap collects it, and after a while it comes by itself.
class AnimalHeartBillboardUI : public BillboardUI
{
public:
    Ref<Flash> newEff;    // small hearts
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

// How happy an animal is, after a rest or a meal: so many times it gives stars.
class AnimalHappyBillboardUI : public BillboardUI
{
public:
    Ref<Sprite> spriteRenderer;

    static void Roll(MyAnimal& animal);    // not everybody is, each time

private:
    Task _pay(int happyNum);
};
