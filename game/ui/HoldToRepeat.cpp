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
    constexpr float smallestDrag = 8;    // canvas units per frame; less is ignored, because even a resting finger moves a little
    if (glm::length(delta) > smallestDrag)
        Stop();
}

Task HoldToRepeat::_repeat()
{
    co_await Seconds(0.3);
    RepeatOnce();
    co_await Seconds(0.1);    // makes the pause after the first repeat twice as long, so that a slow tap triggers the action only once
    while (true)
    {
        co_await Seconds(0.1);
        RepeatOnce();
    }
}

void HoldToRepeat::RepeatOnce()
{
    onRepeat();
    // After a successful action, releasing the button mustn't trigger another one. If the action wasn't possible, onRepeat has called Stop.
    if (IsRepeating())
        TouchDispatcher::SuppressTap(*Owner());
}
