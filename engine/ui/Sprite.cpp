#include "engine/ui/Sprite.h"

LAYOUT(Sprite, sprite, kind, fillDirection, fillAmount, isFlipped, keepsShape);

const std::string& Sprite::SpriteName() const
{
    return sprite.empty() ? Owner()->name : sprite;
}

std::optional<Vector2> Sprite::NaturalSize() const
{
    return Vector2(0);
}
