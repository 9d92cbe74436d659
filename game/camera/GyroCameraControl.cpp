#include "game/camera/GyroCameraControl.h"

#include "engine/device/MotionSensors.h"
#include "engine/layout/Layout.h"

LAYOUT(GyroCameraControl, gyroCamera);

void GyroCameraControl::OnStart()
{
    gyroCamera->Parent()->SetLocalAngles({90, 180, 0});
    if (MotionSensors::Current().hasGyroscope)
        MotionSensors::Current().Enable();
    else if (OnGyroIsNotSupported)
        OnGyroIsNotSupported();
}

void GyroCameraControl::OnUpdate()
{
    const Quaternion rotationFix(0, 0, 0, 1);    // half a turn about z; otherwise, the picture would be upside down
    if (MotionSensors::Current().hasGyroscope)
        gyroCamera->SetLocalRotation(MotionSensors::Current().Attitude() * rotationFix);
}
