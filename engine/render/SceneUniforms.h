#pragma once

#include "engine/render/Atmosphere.h"
#include "engine/render/Camera.h"

class Model;

// A light in the world: a Lamp, or one of a Model's own lights.
struct PointLight
{
    Vector3 position;
    Vector3 colour;    // in linear colour space, see ToLinear
    float reach;       // distance from `position` at which the light ends, in metres
    float glow;        // diameter of the visible glow, in metres
    float opacity;     // opacity of the lamp or model, 0 to 1; its light and glow fade with it
};

// The uniform block shared by all shaders that draw the world. It describes the current camera, and the light, sky and haze around it.
// Colours are in linear colour space, see ToLinear. Distances are in metres. The fields must be in the same order as in ShaderText.
struct SceneUniforms
{
    static int ShadowSize();    // returns the width and height of the shadow map in pixels

    // The game time in eye.w restarts at 0 after this many seconds, because a large float loses precision. To avoid a visible jump, shaders
    // use it only in waves such as sin(eye.w * factor), where factor is a multiple of 0.01: these fit the period exactly.
    static constexpr double WavePeriod = 200 * glm::pi<double>();

    Matrix4 toScreen;         // from world space to the camera's clip space
    Matrix4 toShadow;         // from world space to the shadow map's clip space
    Vector4 eye;              // camera position; w: game time in seconds, which restarts at 0 after WavePeriod
    Vector4 right, up;        // camera axes; their lengths are half the width and height of the view at a distance of 1 metre
    Vector4 moonDirection;    // towards the moon; w: darkness of the shadows, 0 to 1
    Vector4 moonColour;       // w: maximum distance from the camera at which shadows are visible
    Vector4 lightAbove, lightBelow, rim;
    Vector4 haze;    // w: distance from the camera at which the haze begins
    Vector4 skyTop, skyMiddle, skyHorizon;
    Vector4 lampArea;        // ground covered by the lamp map: minimum x and z, 1 / width; w: scales the light of all lamps
    float hazeScale;         // 1 / (hazeEnd - hazeStart), see Atmosphere
    float shadowTexel;       // 1 / ShadowSize()
    float exposure;          // scales all light; unlike Atmosphere::exposure, this isn't in stops
    float pixelsPerMetre;    // at a distance of 1 metre from the camera

    explicit SceneUniforms(const Camera& camera);

    // Returns the opacity of a model, 0 to 1. When the camera is high up, a model fades out as its base leaves the screen at the bottom, so
    // that roofs close to the camera don't block the view. `radius` is half the size of the model, in metres.
    float OpacityOf(const Model& model, float radius) const;

    // Returns the lights that reach the land seen by the current camera, which is the one last passed to the constructor.
    static const std::vector<PointLight>& Lights();

    static const std::string_view ShaderText;    // GLSL code: the uniform block, and functions for all shaders that draw the world

private:
    void FitShadow(const Camera& camera, const Atmosphere& atmosphere);
    void FitLamps(const Camera& camera, const Atmosphere& atmosphere);
};

// Squares a colour to convert it to linear colour space, in which lights can be added up. The shaders convert the sum back with a square
// root. `strength` multiplies the light. The fourth component of the result is 0.
Vector4 ToLinear(const Colour& colour, float strength = 1);
