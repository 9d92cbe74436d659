#pragma once

#include "engine/ui/Sprite.h"
#include "game/ui/Flash.h"

// Makes an icon fly across the screen: a gathered material into the bag, a material into the crafting machine, or a crafted item to the
// button that leads to it. This is only an animation: it doesn't give the player anything.
class GetMaterialEff : public Component
{
public:
    Ref<Sprite> element;
    Ref<Flash> pickUpEff;    // sparks that appear as the icon takes off

    // `from` and `to` are in world space. `landed` is called when the icon arrives.
    static void Play(const std::string& picture, Vector3 from, Vector3 to, double delay = 0, std::function<void()> landed = {});

private:
    Task _fly(Vector3 from, Vector3 to, double delay, std::function<void()> landed);
};
