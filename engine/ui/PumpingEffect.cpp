#include "engine/ui/PumpingEffect.h"

#include "engine/layout/Layout.h"

LAYOUT(OnePumpingEffect, minSize, maxSize, popupName, OnPumping);
LAYOUT(PumpingEffect, delayTime, isDisable, isStart);

void OnePumpingEffect::OnPumping()
{
    Run(_pump(), popupName);
}

Task OnePumpingEffect::_pump()
{
    for (const float size : {minSize, maxSize})
    {
        ScaleTo(Vector3(size, size, 1), _pumpingTime).Ease(Easing::OutQuad);
        co_await Seconds(_pumpingTime);
    }
    ScaleTo(1, _pumpingTime).Ease(Easing::OutQuad);
}

void PumpingEffect::OnStart()
{
    if (isStart)
        CoroutineHandle = Run(_Init(), popupName);
}

Task PumpingEffect::_Init()
{
    while (true)
    {
        co_await Seconds(delayTime);
        if (Owner()->IsActive() && !isDisable)
            co_await _pump();
    }
}
