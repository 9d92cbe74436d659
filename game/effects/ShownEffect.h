#pragma once

#include "game/effects/MyEffect.h"

// An effect that is shown for as long as this object exists. Make the object a local variable of a coroutine, so that the effect disappears
// when the coroutine ends, for whatever reason:
//
//     const ShownEffect hearts(MyEffectType::CommunicationLoving, cat);
//     co_await Seconds(5);
class ShownEffect
{
public:
    // Shows an effect on `parent`, `height` metres above the position set in the effect's layout. `type` must not be None.
    ShownEffect(MyEffectType type, Object* parent, float height = 0);

    ~ShownEffect() { Hide(); }

    ShownEffect(const ShownEffect&) = delete;
    ShownEffect& operator=(const ShownEffect&) = delete;

    void Hide();    // ends the effect early

private:
    Ref<MyEffect> _effect;
};
