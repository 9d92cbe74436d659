#pragma once

#include "engine/layout/Layout.h"

// Photographs the models below it one by one; each picture is named like its model. They lie in the profile, in "photographs".
class TestTakePhoto : public Component
{
public:
    Ref<Object> animalPivot;

    void OnTakePhoto();    // not while it is at it

    bool IsTaking() const { return _taking.IsRunning(); }

protected:
    void OnCreate() override;

private:
    Task StartTakePhoto5();

    TaskHandle _taking;
};
