#include "engine/ui/ShakeEffect.h"

#include "engine/layout/Layout.h"

LAYOUT(ShakeEffect, delayTime, popupName, isDisable);
LAYOUT(ShakeEffectEx);

void ShakeEffect::OnStart()
{
    Run(_shake(), popupName);
}

void ShakeEffectEx::OnStart()
{
    CoroutineHandle = Run(_shake(), popupName);
}

Task ShakeEffect::_shake()
{
    while (true)
    {
        co_await Seconds(delayTime);
        if (!IsToShake())
            continue;

        for (int swing = 0; swing < 10; ++swing)
        {
            RotateTo(swing % 2 == 0 ? _shakeAngle1 : _shakeAngle2, _shakeTime).Ease(Easing::OutQuad);
            co_await Seconds(_shakeTime);
        }
        RotateTo(0, _shakeTime).Ease(Easing::OutQuad);
    }
}
