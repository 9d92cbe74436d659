#pragma once

#include "engine/ui/Widget.h"

// A picture out of the atlases: <Sprite name="img_heart"/>.
class Sprite : public Widget
{
public:
    NESTED_ENUM(Kind, Simple, Sliced, Tiled, Filled)
    NESTED_ENUM(FillDirection, Horizontal, Vertical, Radial)

    std::string sprite;          // empty: the one that its object is named after
    Kind kind = Kind::Simple;    // one with a border is Sliced by itself: its edges keep their size
    FillDirection fillDirection = FillDirection::Horizontal;
    float fillAmount = 1;       // Filled: how much of it shows
    bool isFlipped = false;     // as in a mirror
    bool keepsShape = false;    // stays in proportion inside its width and height

    void SetSprite(std::string_view name) { sprite = name; }

    const std::string& SpriteName() const;
    static bool Exists(std::string_view sprite);

protected:
    std::optional<Vector2> NaturalSize() const override;
};
