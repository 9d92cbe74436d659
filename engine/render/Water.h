#pragma once

#include "engine/objects/Listed.h"
#include "engine/render/Camera.h"

// Lets the model of its object be water: ripples run over it, the moon glitters in it, and what is steep falls.
//
//     <Model model="Pond" class="Water"/>
//
// It always mirrors the sky. What it mirrors of the world costs a second look at it, so it is nothing until somebody asks.
class Water : public Listed<Water>
{
public:
    LayerMask mirrored{0};
    float height = -0.2f;    // of its surface, from its object

    static Water* Mirroring();    // the one that mirrors something of the world; nothing when there is none
};
