#pragma once

#include "engine/layout/Layout.h"

// A component that takes a photo of each kind of animal. The photos are stored in the profile, as "photographs/Dog.png" and so on.
class TestTakePhoto : public Component
{
public:
    Ref<Object> animalPivot;

    void OnTakePhoto();    // takes all photos; if it is already doing so, only shows a message

    bool IsTaking() const { return _taking.IsRunning(); }

protected:
    void OnCreate() override;

private:
    Task StartTakePhoto5();

    TaskHandle _taking;
};
