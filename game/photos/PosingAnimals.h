#pragma once

#include "game/ui/BillboardUI.h"

class MyAnimal;

// The camera icon above an animal that is posing for a photo. Tapping the icon opens photo mode, and taking a photo removes the icon.
class CameraBillboardUI : public BillboardUI
{
public:
    static inline Ref<CameraBillboardUI> instance;    // only one animal poses at a time

    static void Place(MyAnimal& animal);

    Object* Animal() const { return Owner()->Parent(); }

    void OnBillboardUIClick();

protected:
    void OnCreate() override;
};

// Makes an animal pose from time to time. If the current mission asks for a photo, an animal poses at once.
class PosingAnimals : public Component
{
protected:
    void OnStart() override;

private:
    Task _findCamearaFocusAnimal();
};
