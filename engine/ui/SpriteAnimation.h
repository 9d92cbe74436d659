#pragma once

#include "engine/ui/Sprite.h"

// Shows sprites one after the other, like a flip-book: those whose names begin with its prefix, in the order of their names.
//
//     <SpriteAnimation id="spriteAni" prefix="sparkle_" rate="24" isLooping="false"/>
class SpriteAnimation : public Sprite
{
public:
    std::string prefix;
    float rate = 30;    // sprites a second
    bool isLooping = true;
    bool isPlaying = true;
    bool hidesAtEnd = true;    // when it doesn't loop

    void ResetToBeginning();

protected:
    void OnEnable() override;
    void OnUpdate() override;

private:
    std::vector<std::string> _sprites;
    float _time = 0;
};

// A sparkle that plays again and again.
class SparkleSpriteAni : public Component
{
public:
    Ref<SpriteAnimation> spriteAni;

    void Init();    // until the tasks named "SparkleSpriteAni" end

private:
    Task _sparkle();
};
