#pragma once

#include "game/ui/BillboardUI.h"

class MyAnimal;

// The camera that floats over an animal while it poses. A tap takes up the player's; a photo ends the pose.
class CameraBillboardUI : public BillboardUI
{
public:
    static inline Ref<CameraBillboardUI> instance;    // nobody poses beside another

    static void Place(MyAnimal& animal);

    Object* Animal() const { return Owner()->Parent(); }

    void OnBillboardUIClick();

protected:
    void OnCreate() override;
};

// Lets an animal pose now and then, and at once when a photo is wished for.
class PosingAnimals : public Component
{
protected:
    void OnStart() override;

private:
    Task _findCamearaFocusAnimal();
};
