#pragma once

#include "engine/render/Model.h"
#include "engine/ui/ModelViewport.h"

// A ModelViewport that shows a character or a thing on a small floating island, usually above the card of a popup. `set` is the model of
// the island, and `model` that of the character or thing.
//
//     <Islet id="islet" style="island" y="480" set="SetFriend" model="HumanCat1"/>       islet->figure->SetModel("HumanBear1");
class Islet : public ModelViewport
{
public:
    Ref<Model> figure;      // the character or thing
    float headroom = 10;    // maximum height of a character in metres; the game scales taller ones down
};
