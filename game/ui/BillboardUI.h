#pragma once

#include "engine/layout/Layout.h"

// Something to read in the world: it faces the camera, stays readable from afar and yields a little while it is pressed.
class BillboardUI : public Component
{
public:
    bool isSmallerNear = false;    // seems to be of one size at any distance; else it keeps its own until it is far away, or fills the view
    float shareFromAfar = 0.65f;    // of its size, where it is a mark on a map and leaves room for the homes

    static void ShowAll(bool isShown);    // photos and cinematics hide them, and those that come meanwhile. What is hidden earns nothing
    static bool AreShown();
    static void Veil();    // nobody sees them, nor what they earn, until all are shown again; they earn it all the same
    static bool AreVeiled();
    static void SetUsualDistance(float distance);    // of the camera: there they have their own size

    void SetPressed(bool isPressed);

protected:
    void OnCreate() override;
    void OnLateUpdate() override;

private:
    float _baseScale = 1;    // as its layout has it
    float _press = 1;
};

// Notices whose finger is on a billboard.
class BillboardUIController : public Component
{
protected:
    void OnUpdate() override;

private:
    Ref<BillboardUI> _pressed;
};
