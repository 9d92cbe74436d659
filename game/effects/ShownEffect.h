#pragma once

#include "game/effects/MyEffect.h"

// A small effect for as long as this lives. Keep it in the task that shows it: however that ends, the effect goes.
//
//     const ShownEffect hearts(MyEffectType::CommunicationLoving, cat);
//     co_await Seconds(5);
class ShownEffect
{
public:
    ShownEffect(MyEffectType type, Object* parent, float height = 0);    // so far above where it usually is

    ~ShownEffect() { Hide(); }

    ShownEffect(const ShownEffect&) = delete;
    ShownEffect& operator=(const ShownEffect&) = delete;

    void Hide();    // already now

private:
    Ref<MyEffect> _effect;
};
