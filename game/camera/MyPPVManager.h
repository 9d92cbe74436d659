#pragma once

#include "engine/render/Camera.h"

// The lens of the player's camera: what a photo focuses on is sharp, and the rest is soft.
class MyPPVManager : public Component
{
public:
    static Ref<MyPPVManager> instance;

    void EnableDepthOfField(const Object* target);
    void UpdateDepthOfField(const Object* target);    // while it moves
    void DisableDepthOfField();

protected:
    void OnCreate() override;

private:
    Ref<Camera> _mainCamera;
};
