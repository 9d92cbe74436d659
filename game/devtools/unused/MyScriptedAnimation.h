#pragma once

#include "engine/objects/World.h"

// A base class for short animations in the 3D world that are written as coroutines, such as an area opening or a house growing.
class MyScriptedAnimation : public Component
{
public:
    virtual void Ready() = 0;    // puts the animated objects into their initial state
    virtual Task Play() = 0;
};
