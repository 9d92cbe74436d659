#include "engine/ui/Label.h"

LAYOUT(Label, text, size, lines, align, spacing, outline, outlineColour, shadow, hasMarkup);

Label::Label()
{
    colour = Colour::Of("ink");
    outlineColour = Colour::Of("night");
}

void Label::SetText(std::string_view shown)
{
    _isPlain = true;
    _shown = shown;
}

void Label::SetTerm(std::string_view term)
{
    _isPlain = false;
    text = term;
}

const std::string& Label::ShownText() const
{
    if (!_isPlain)
        _shown = text;
    return _shown;
}

Vector2 Label::TextSize() const
{
    return {static_cast<float>(ShownText().size()) * size * 0.55f, size * 1.25f};
}

std::optional<Vector2> Label::NaturalSize() const
{
    return TextSize();
}
