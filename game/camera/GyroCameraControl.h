#pragma once

#include "engine/objects/Component.h"

// A camera that is turned by the device alone, without a garden around it. Its parent stands it upright.
class GyroCameraControl : public Component
{
public:
    Ref<Object> gyroCamera;
    std::function<void()> OnGyroIsNotSupported;

protected:
    void OnStart() override;
    void OnUpdate() override;
};
