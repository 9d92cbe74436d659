#pragma once

#include "engine/text/Texts.h"
#include "engine/ui/Painter.h"

// The text of a label in a layout. It is either a term, which is the key of a translated text ("UIMenu/Setting_Title"), or
// the text itself ("6/10").
struct Caption : std::string
{
    using std::string::string;

    static constexpr std::string_view Expected = "a term in content/texts";

    bool IsTerm() const { return !empty() && front() >= 'A' && front() <= 'Z' && find('/') != npos && find(' ') == npos; }
};

bool ParseValue(std::string_view text, Caption& value);    // returns false for an unknown term

// Text on one or more lines.
//
//     <Label text="UIMenu/Setting_Title" size="44"/>       a term, shown in the player's language
//     <Label id="countLabel" width="300" lines="1"/>       set by code: countLabel->SetText("6/10")
//
// SetText shows a string as it is. SetTerm("UICommon/LBL_Level", level) shows a translated text with its placeholders filled in, and
// updates it when the player changes the language.
//
// A label with a `width` wraps its text. With a `height` of 0, it is as tall as its text. If the text needs more space than `width`,
// `height` and `lines` allow, it gets a smaller font.
//
// Markup: "[ff5d73]red[-]", "[ff5d7380]half transparent[-]", "[u]underlined[/u]".
class Label : public Widget
{
public:
    NESTED_ENUM(Align, Auto, Left, Center, Right)

    Caption text;
    float size = 32;              // font size in canvas units
    int lines = 0;                // maximum number of lines; 0 for any number
    Align align = Align::Auto;    // Auto aligns the text to the side that `pivot` is on
    float spacing = 1;            // scales the distance between lines
    float outline = 0;            // width in canvas units; keeps text legible over the 3D world
    Colour outlineColour;         // also the colour of the shadow
    float shadow = 0;             // width of the soft shadow in canvas units; 0 for none
    bool hasMarkup = true;

    // Labels with the same `sizeGroup` and the same dimensions share a font size, at which the longest of their texts fits. This makes the
    // names in a list look consistent. `sizeGroup` lists the terms (keys of texts) that these labels can show, separated by spaces;
    // "AreaName/" stands for all terms that begin with it.
    std::string sizeGroup;
    float typed = 1;    // how much of the text is visible, from 0 to 1, if it appears letter by letter; hidden letters still take up space

    Label();

    void SetText(std::string_view shown);

    template <class... Values>
    void SetTerm(std::string_view term, const Values&... values)
    {
        const std::initializer_list<FormatValue> all{FormatValue(values)...};
        ShowTerm(term, {all.begin(), all.size()});
    }

    Tween Type(double lettersPerSecond);    // shows the text letter by letter: co_await label->Type(25);

    const std::string& ShownText() const;
    Vector2 TextSize() const;    // returns the size of the current text, even before it has been drawn
    Rect TypedArea() const;      // returns the area of the letters that are visible so far, relative to the middle of the text

protected:
    void OnDraw(Painter& painter) const override;
    std::optional<Vector2> NaturalSize() const override;

private:
    void ShowTerm(std::string_view term, std::span<const FormatValue> values);
    const TextLayout& Layout() const;
    float Alignment() const;

    // Where the current text comes from: `text` in the layout, SetText or SetTerm.
    enum class Source
    {
        Layout,
        Text,
        Term
    };

    Source _source = Source::Layout;
    std::string _term;
    std::vector<FormatValue> _values;
    mutable std::string _shown;            // the text passed to SetText, or the translation of _term
    mutable uint32_t _shownVersion = 0;    // Fonts::Version() when _term was last translated; if it has changed, so has the language

    // Caches the glyph positions, together with the style, text and Fonts::Version() for which they are valid.
    mutable TextLayout _layout;
    mutable TextStyle _style;
    mutable std::string _layoutText;
    mutable uint32_t _fontVersion = 0;

    mutable Painter::TextScale _scale;
};
