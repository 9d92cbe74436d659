#pragma once

#include "engine/text/Texts.h"
#include "engine/ui/Painter.h"

// What a layout says as text: a term like "UIMenu/Setting_Title", or else the words themselves, like "6/10".
struct Caption : std::string
{
    using std::string::string;

    bool IsTerm() const { return !empty() && front() >= 'A' && front() <= 'Z' && find('/') != npos && find(' ') == npos; }
};

bool ParseValue(std::string_view text, Caption& value);    // false for an unknown term

// A text.
//
//     <Label text="UIMenu/Setting_Title" size="44"/>       a term, in the player's language
//     <Label id="countLabel" width="300" lines="1"/>       filled by the class: countLabel->SetText("6/10")
//
// A text of the class's own is shown as it stands; one that is to follow the player's language goes by SetTerm("UIMenu/Level", level).
//
// Its height of 0 is as many lines as the text needs; with a width the text breaks into lines. What has no room in width, height and lines
// gets smaller. Markup: "[ff5d73]red[-]", also with alpha "[ff5d7380]", "[u]underlined[/u]".
class Label : public Widget
{
public:
    NESTED_ENUM(Align, Auto, Left, Center, Right)

    Caption text;
    float size = 32;              // of the font, in units
    int lines = 0;                // at most; 0 as many as it needs
    Align align = Align::Auto;    // as its pivot
    float spacing = 1;            // between lines, 1 as the font has it
    float outline = 0;            // for texts over the world
    Colour outlineColour;
    float shadow = 0;    // how far a soft one lies below
    bool hasMarkup = true;
    std::string sizeGroup;    // "AreaName/" or some terms: the names of one list, which all get the size that the longest needs
    float typed = 1;          // the share of its letters that shows yet; each comes at its own place

    Label();

    void SetText(std::string_view shown);

    template <class... Values>
    void SetTerm(std::string_view term, const Values&... values)
    {
        const std::initializer_list<FormatValue> all{FormatValue(values)...};
        ShowTerm(term, {all.begin(), all.size()});
    }

    Tween Type(double lettersPerSecond);    // letter by letter from the first: co_await label->Type(25);

    const std::string& ShownText() const;
    Vector2 TextSize() const;    // of what is shown, known at once
    Rect TypedArea() const;      // of the letters that show yet, from the middle of the text

protected:
    void OnDraw(Painter& painter) const override;
    std::optional<Vector2> NaturalSize() const override;

private:
    void ShowTerm(std::string_view term, std::span<const FormatValue> values);
    const TextLayout& Layout() const;
    float Alignment() const;

    enum class Source
    {
        Layout,
        Text,
        Term
    };

    Source _source = Source::Layout;    // the last one to say what it shows
    std::string _term;
    std::vector<FormatValue> _values;
    mutable std::string _shown;
    mutable uint32_t _shownVersion = 0;    // of the language, for a term

    // Set once for as long as nothing changes.
    mutable TextLayout _layout;
    mutable TextStyle _style;
    mutable std::string _setText;
    mutable uint32_t _fontVersion = 0;
    mutable Painter::TextScale _scale;
};
