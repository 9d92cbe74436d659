#include "game/ui/HoldToRepeat.h"

LAYOUT(HoldToRepeat, onRepeat);

void HoldToRepeat::OnPress(bool isPressed)
{
    Stop();
    if (isPressed)
        _repeating = Run(_repeat());
}

void HoldToRepeat::OnDrag(Vector2 delta)
{
    constexpr float slip = 8;    // units: a finger is never quite still
    if (glm::length(delta) > slip)
        Stop();
}

Task HoldToRepeat::_repeat()
{
    _tries = 0;
    co_await Seconds(0.2);
    while (true)
    {
        co_await Seconds(0.1);
        ++_tries;
        onRepeat();
    }
}
