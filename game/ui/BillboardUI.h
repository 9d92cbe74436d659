#pragma once

#include "engine/objects/Component.h"

// Something to read in the world: it faces the camera, and stays readable from afar.
class BillboardUI : public Component
{
protected:
    void OnCreate() override;
    void OnLateUpdate() override;

private:
    float _baseScale = 1;    // as its layout has it, for what is near
};
