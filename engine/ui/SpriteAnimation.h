#pragma once

#include "engine/ui/Sprite.h"

// Plays all sprites whose names begin with `prefix` as an animation, in alphabetical order.
//
//     <SpriteAnimation id="spriteAni" prefix="chest_glint_" rate="10" isLooping="false"/>
class SpriteAnimation : public Sprite
{
public:
    std::string prefix;
    float rate = 30;    // sprites per second
    bool isLooping = true;
    bool isPlaying = true;
    bool hidesAtEnd = true;    // hides the last sprite at the end, unless the animation loops

    void ResetToBeginning();    // restarts the animation from the first sprite

protected:
    void OnEnable() override;
    void OnUpdate() override;

private:
    std::vector<std::string> _sprites;
    double _time = 0;    // seconds
};

// A component that plays a sprite animation every 2.5 seconds.
class SparkleSpriteAni : public Component
{
public:
    Ref<SpriteAnimation> spriteAni;

    void Init();    // starts repeating the animation; Tasks::Kill("SparkleSpriteAni") stops it

private:
    Task _sparkle();
};
