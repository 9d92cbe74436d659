#pragma once

#include "engine/render/Camera.h"

// The main camera's depth of field: the subject of a photo is sharp, and the rest is blurred.
class MyPPVManager : public Component
{
public:
    static Ref<MyPPVManager> instance;

    void EnableDepthOfField(const Object* target);
    void UpdateDepthOfField(const Object* target);    // call every frame while the target or the camera may move
    void DisableDepthOfField();

protected:
    void OnCreate() override;

private:
    Ref<Camera> _mainCamera;
};
