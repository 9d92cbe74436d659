#pragma once

#include "engine/render/Model.h"
#include "engine/ui/ModelViewport.h"

// The small floating island above a card, with whom or what one visits.
//
//     <Islet id="islet" style="island" y="480" set="SetFriend" model="HumanCat1"/>       islet->figure->SetModel("HumanBear1");
class Islet : public ModelViewport
{
public:
    Ref<Model> figure;
    float headroom = 10;    // metres from the ground to what hangs above it
};
