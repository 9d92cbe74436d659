#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "game/rules/OwedGain.h"

// An amount that rises from where it was earned in the world and fades. It credits nothing: who shows it does.
class GainLabel : public Component
{
public:
    Ref<Sprite> icon;
    Ref<Label> valueLabel;
    Ref<Widget> content;

    static void Show(GameMoneyType type, Vector3 worldPosition, double value);

private:
    void Rise(float height);
};
