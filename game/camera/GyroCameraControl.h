#pragma once

#include "engine/objects/Component.h"

// Turns a camera with the device, in scenes without MyCameraController. The camera's parent object converts device axes to scene axes.
class GyroCameraControl : public Component
{
public:
    Ref<Object> gyroCamera;
    std::function<void()> OnGyroIsNotSupported;    // called from OnStart if the device has no gyroscope

protected:
    void OnStart() override;
    void OnUpdate() override;
};
