#pragma once

#include "engine/render/Atmosphere.h"
#include "engine/render/Camera.h"

class Model;

// A light, and what one sees around it.
struct PointLight
{
    Vector3 place;
    Vector3 colour;    // squared
    float reach;
    float glow;       // metres across
    float opacity;    // of both, while it fades
};

// What all shaders of the world know while a camera draws: where it stands, and the light there. Laid out as the machine reads it.
struct SceneUniforms
{
    static int ShadowSize();    // pixels of the shadow map, across

    Matrix4 toScreen;
    Matrix4 toShadow;
    Vector4 eye;              // its place; the seconds played
    Vector4 right, up;        // its axes, as long as half of what it sees at a distance of 1
    Vector4 moonDirection;    // towards it; how dark its shadows are
    Vector4 moonColour;       // how far its shadows reach
    Vector4 lightAbove, lightBelow, rim;
    Vector4 haze;    // its colour; where it begins
    Vector4 skyTop, skyMiddle, skyHorizon;
    Vector4 lampArea;    // the part of the land that the map of the lamps shows: its corner, one over its width; how bright they shine
    Vector4 more;        // one over the haze's length; a pixel of the shadow map; exposure; pixels for one metre at a distance of 1

    explicit SceneUniforms(const Camera& camera);

    // Seen from above, what has its foot below the picture fades, so that no roof stands before the garden.
    float OpacityOf(const Model& model, float radius) const;

    static const std::vector<PointLight>& Lights();    // around what the last camera sees

    static const std::string_view ShaderText;    // the same in the machine's language, with what all need

private:
    void FitShadow(const Camera& camera, const Atmosphere& atmosphere);
    void FitLamps(const Camera& camera, const Atmosphere& atmosphere);
};

// Colours mix as light does when they are squared before and rooted after.
Vector4 Squared(const Colour& colour, float strength = 1);
