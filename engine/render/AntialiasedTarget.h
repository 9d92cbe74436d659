#pragma once

#include "engine/render/Graphics.h"

// An anti-aliased render target for 3D models. It uses multisampling or, where that is too slow, a post-processing filter.
class AntialiasedTarget
{
public:
    // Returns the target for an image of this size in pixels, with multisampling if `hasSamples` is true. All images share one target,
    // because a target takes a lot of memory and is slow to create. It is large enough for the largest image; smaller images use only its
    // lower left part. If no image has needed the whole target for a while, the target shrinks.
    const RenderTarget& Start(glm::ivec2 size, bool hasSamples);

    const RenderTarget& Start(glm::ivec2 size) { return Start(size, _hasSamples); }    // uses multisampling if the last call did

    // Copies the smoothed image to another target, replacing what was there. Returns false if that target has an incompatible format.
    bool ResolveTo(const RenderTarget& target);

    // Returns the image before smoothing, for shaders that include FilterShader and call `vec4 Smooth(sampler2D picture, vec2 pixel)` for
    // each pixel. Returns nullptr with multisampling: shaders can't read such an image, so copy it to a texture with RenderTarget::CopyTo.
    const Texture* Unsmoothed() const { return _hasSamples ? nullptr : &_colours; }

    // GLSL source of the function Smooth. For images with a transparent background, add "#define SEE_THROUGH" in front of this source, so
    // that the outlines of models are smoothed, too.
    static const std::string_view FilterShader;

private:
    Texture _colours, _depth;    // what _target draws into; empty with multisampling
    RenderTarget _target;
    glm::ivec2 _capacity{0};    // the size of _target in pixels
    glm::ivec2 _needed{0};      // the largest size requested since Start last checked whether _target can shrink
    int _images = 0;            // number of calls to Start
    bool _hasSamples = true;
    Shader _filter;
};
