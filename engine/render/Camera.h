#pragma once

#include "engine/input/Screen.h"
#include "engine/layout/Colour.h"
#include "engine/layout/Layout.h"
#include "engine/objects/Listed.h"
#include "engine/physics/Solid.h"

ENUM(Projection, Perspective, Orthographic)

// Some of the layers that objects are on: "Default, Sky".
struct LayerMask
{
    uint32_t bits = ~(1u << static_cast<int>(Layer::Hidden) | 1u << static_cast<int>(Layer::UI));

    bool Has(Layer layer) const { return bits >> static_cast<int>(layer) & 1; }

    void Add(Layer layer) { bits |= 1u << static_cast<int>(layer); }

    void Remove(Layer layer) { bits &= ~(1u << static_cast<int>(layer)); }

    bool operator==(const LayerMask&) const = default;
};

bool ParseValue(std::string_view text, LayerMask& value);

// What the player sees the world through. It looks along its object's z. Without a picture everything here answers all the same.
//
//     <Camera name="MainCamera" position="0 10.5 -21.5" angles="12 0 0" fieldOfView="60"/>
//
// Points on the screen are in pixels from its lower left corner, as touches are (Screen.h); their z is how far they lie before the camera.
class Camera : public Listed<Camera>
{
public:
    ::Projection projection = ::Projection::Perspective;
    float fieldOfView = 60;    // degrees from bottom to top
    float viewHeight = 10;     // metres from bottom to top, when orthographic
    float nearPlane = 0.1f;    // what is closer than this or farther than the other is not seen
    float farPlane = 1200;
    float focusDistance = 0;    // metres: what lies there is sharp, the rest blurs as in a photo; 0 is all sharp
    LayerMask layers;           // the interface draws its own
    Ref<Object> only;           // sees nothing but what is below this object
    int depth = 0;              // of several cameras the one with the higher depth draws over the others
    std::string target;         // draws into the picture of this name in place of the screen, see Renderer::CameraTexture
    Vector2 targetSize{512, 512};

    static Camera* Main();                    // the lowest one that draws on the screen; nothing when there is none
    static std::vector<Camera*> InOrder();    // as they draw: pictures first, then the screen

    Vector3 ToScreen(Vector3 worldPoint) const;
    Vector3 ToWorld(Vector3 screenPoint) const;
    Ray RayThrough(Vector2 screenPoint) const;
    Vector3 ToView(Vector3 worldPoint) const;    // as ToScreen, but 0 to 1 across its picture

    bool Sees(const Object& object) const { return layers.Has(object.layer) && (!only || object.IsChildOf(only.Get())); }

    Vector2 ViewportSize() const;    // pixels
    Matrix4 ViewMatrix() const;      // from the world to what stands before the camera, z forward
    Matrix4 ProjectionMatrix() const;

private:
    Vector2 HalfViewAt(float distance) const;
};
