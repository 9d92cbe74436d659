#include "game/ui/HoldToRepeat.h"

#include "engine/ui/TouchDispatcher.h"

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
    co_await Seconds(0.3);
    Do();
    co_await Seconds(0.1);    // a slow tap ends by now, and does it once
    while (true)
    {
        co_await Seconds(0.1);
        Do();
    }
}

void HoldToRepeat::Do()
{
    onRepeat();
    if (IsRepeating())    // what was refused may still be wanted by a tap
        TouchDispatcher::SuppressTap(*Owner());
}
