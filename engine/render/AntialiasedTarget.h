#pragma once

#include "engine/render/Graphics.h"

// Where solid things are drawn, so that their edges become smooth: with several samples for each pixel, or, where that is too slow, by a look
// at the finished picture.
class AntialiasedTarget
{
public:
    // It is large and slow to make: all pictures share one, and smaller ones use a part of it. It shrinks when none has
    // needed all of it for a while.
    const RenderTarget& Start(glm::ivec2 size, bool hasSamples);

    const RenderTarget& Start(glm::ivec2 size) { return Start(size, _hasSamples); }    // as the last one was

    bool ResolveTo(const RenderTarget& target);    // where nothing was drawn; false when that takes no copies

    // What was drawn, for others to paint with; nothing when it has samples. They smooth it on the way:
    //     vec4 Smooth(sampler2D picture, vec2 pixel)
    // With SEE_THROUGH defined before it, edges against nothing count as well.
    const Texture* Unsmoothed() const { return _hasSamples ? nullptr : &_colours; }

    static const std::string_view FilterShader;

private:
    Texture _colours, _distances;    // without samples
    RenderTarget _drawn;
    glm::ivec2 _room{0};
    glm::ivec2 _needed{0};    // of late
    int _pictures = 0;
    bool _hasSamples = true;
    Shader _filter;
};
