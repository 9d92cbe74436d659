#pragma once

#include "engine/input/Screen.h"
#include "engine/layout/Colour.h"
#include "engine/layout/Layout.h"
#include "engine/objects/Listed.h"
#include "engine/physics/Solid.h"

ENUM(Projection, Perspective, Orthographic)

// A set of layers, by default all except Hidden and UI. In layouts, it is written as a list, such as "Default, Sky".
struct LayerMask
{
    static constexpr std::string_view Expected = "a list of layers, such as Default, Sky";

    uint32_t bits = ~(1u << static_cast<int>(Layer::Hidden) | 1u << static_cast<int>(Layer::UI));

    bool Has(Layer layer) const { return bits >> static_cast<int>(layer) & 1; }

    void Add(Layer layer) { bits |= 1u << static_cast<int>(layer); }

    void Remove(Layer layer) { bits &= ~(1u << static_cast<int>(layer)); }

    bool operator==(const LayerMask&) const = default;
};

bool ParseValue(std::string_view text, LayerMask& value);

// A camera, which looks along its object's z axis. All its functions work even when nothing is rendered, as in most tests.
//
//     <Camera name="MainCamera" position="0 10.5 -21.5" angles="12 0 0" fieldOfView="60"/>
//
// The x and y of a screen point are in pixels from the lower left corner, like those of a touch. Its z is the distance from the camera in
// metres, measured along the camera's z axis; it is negative behind the camera.
class Camera : public Listed<Camera>
{
public:
    ::Projection projection = ::Projection::Perspective;
    float fieldOfView = 60;    // for perspective projection: the vertical field of view in degrees
    float viewHeight = 10;     // for orthographic projection: the height of the view in metres
    float nearPlane = 0.1f;    // metres; nothing nearer is drawn
    float farPlane = 1200;     // metres; nothing farther is drawn

    // The focus distance in metres. Everything nearer or farther is blurred, as in a photo. 0 keeps everything sharp. If several cameras
    // draw to the screen, only the main camera's value counts.
    float focusDistance = 0;

    LayerMask layers;                // the layers that the camera draws; the UI draws Layer::UI itself, without a camera
    Ref<Object> only;                // if set, the camera draws only this object and its descendants
    int depth = 0;                   // cameras with a higher depth draw later, over the others
    std::string target;              // name of the texture to draw into, see Renderer::CameraTexture; empty to draw to the screen
    Vector2 targetSize{512, 512};    // size in pixels of the texture that `target` names

    // Returns the camera with the lowest depth among the enabled ones that draw to the screen, or nullptr if there are none.
    static Camera* Main();

    // Returns all enabled cameras in drawing order: first those that draw into a texture, then those that draw to the screen.
    static std::vector<Camera*> InOrder();

    Vector3 ToScreen(Vector3 worldPoint) const;
    Vector3 ToWorld(Vector3 screenPoint) const;
    Ray RayThrough(Vector2 screenPoint) const;
    Vector3 ToView(Vector3 worldPoint) const;    // like ToScreen, but x and y go from 0 to 1 across the image

    // Returns whether the camera would draw the object if it were in view. Checks only `layers` and `only`, not where the object is.
    bool Sees(const Object& object) const { return layers.Has(object.layer) && (!only || object.IsChildOf(only.Get())); }

    Vector2 ViewportSize() const;    // returns the size of the image in pixels
    Matrix4 ViewMatrix() const;      // returns the transform from world space to camera space, in which z points forward
    Matrix4 ProjectionMatrix() const;

private:
    Vector2 HalfViewAt(float distance) const;
};
