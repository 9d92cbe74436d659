#pragma once

#include "engine/objects/World.h"

// A small show of the world that is told in a task: an area opening, a house growing.
class MyScriptedAnimation : public Component
{
public:
    virtual void Ready() = 0;    // puts its objects where the show begins
    virtual Task Play() = 0;
};
