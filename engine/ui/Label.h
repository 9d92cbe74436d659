#pragma once

#include "engine/ui/Painter.h"

// A text.
//
//     <Label text="UIMenu/Setting_Title" size="44"/>      a term, in the player's language
//     <Label id="countLabel" width="300" lines="1"/>      filled by the class: countLabel->SetText("6/10")
//
// Its height of 0 is as many lines as the text needs; with a width the text breaks into lines. What has no room in width, height and lines gets
// smaller. Markup: "[ff5d73]red[-]", also with alpha "[ff5d7380]", "[u]underlined[/u]".
class Label : public Widget
{
public:
    NESTED_ENUM(Align, Auto, Left, Center, Right)

    std::string text;             // in layouts: a term, or plain words where there is no slash in them
    float size = 32;              // of the font, in units
    int lines = 0;                // at most; 0 as many as it needs
    Align align = Align::Auto;    // as its pivot
    float spacing = 1;            // between lines, 1 as the font has it
    float outline = 0;            // for texts over the world
    Colour outlineColour;
    float shadow = 0;    // how far a soft one lies below
    bool hasMarkup = true;

    Label();

    void SetText(std::string_view shown);    // as it stands
    void SetTerm(std::string_view term);     // follows the player's language

    const std::string& ShownText() const;
    Vector2 TextSize() const;    // of what is shown, known at once

protected:
    void OnDraw(Painter& painter) const override;
    std::optional<Vector2> NaturalSize() const override;

private:
    const TextLayout& Layout() const;
    float Alignment() const;

    std::string _shown;
    bool _isPlain = false;    // SetText was called last

    // Set once for as long as nothing changes.
    mutable TextLayout _layout;
    mutable TextStyle _style;
    mutable std::string _setText;
    mutable uint32_t _fontVersion = 0;
    mutable Painter::TextScale _scale;
};
