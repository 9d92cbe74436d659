#include "engine/ui/Label.h"

#include "engine/base/ResetOnRestart.h"
#include "engine/text/Fonts.h"
#include "engine/text/Texts.h"

LAYOUT(Label, text, size, lines, align, spacing, outline, outlineColour, shadow, hasMarkup, sizeGroup, typed);

namespace
{
// The font sizes shared by labels with the same `sizeGroup`.
struct GroupSizes
{
    uint32_t fontVersion = 0;              // Fonts::Version() when the sizes were calculated; they change with the language
    std::map<std::string, float> sizes;    // the key combines sizeGroup and style
};

ResetOnRestart<GroupSizes> groupSizes;

// Returns the font size at which all texts fit. But one long text shouldn't make all the others small: the longest text of a long list is
// ignored if it needs a much smaller font, and the size isn't reduced below `smallest`. Texts that don't fit at the returned size get a
// smaller font of their own.
float SizeOfLongest(const std::vector<std::string>& texts, const TextStyle& style)
{
    constexpr float smallest = 24;
    constexpr float muchSmaller = 0.9f;    // the smallest font size is ignored if it is less than this fraction of the second-smallest
    // The longest text is only ignored in lists of at least this length. A shorter list is often a single row, such as tabs, where one
    // smaller text would stand out.
    constexpr size_t longList = 10;
    std::vector<float> sizes{style.size};
    for (const std::string& text : texts)
        sizes.push_back(LayOut(text, style).fontSize);
    std::ranges::sort(sizes);
    const bool isOutlier = texts.size() >= longList && sizes[0] < muchSmaller * sizes[1];
    return std::min(style.size, std::max(sizes[isOutlier ? 1 : 0], smallest));
}

float SizeForAll(const std::string& sizeGroup, const TextStyle& style)
{
    if (std::exchange(groupSizes->fontVersion, Fonts::Version()) != Fonts::Version())
        groupSizes->sizes.clear();
    const auto [size, isNew] = groupSizes->sizes.try_emplace(
        Format("{0} {1} {2} {3} {4}", sizeGroup, style.size, style.width, style.height, style.lines), style.size);
    if (isNew)
        size->second = SizeOfLongest(Texts::GetAll(sizeGroup), style);
    return size->second;
}
}

Label::Label()
{
    colour = Colour::Of("ink");
    outlineColour = Colour::Of("night");
}

bool ParseValue(std::string_view text, Caption& value)
{
    value.assign(text);
    return !value.IsTerm() || Texts::Has(text);
}

void Label::ShowTerm(std::string_view term, std::span<const FormatValue> values)
{
    _source = Source::Term;
    _term = term;
    _values.assign(values.begin(), values.end());
    _shownVersion = 0;
}

void Label::SetText(std::string_view shown)
{
    _source = Source::Text;
    _shown = shown;
}

const std::string& Label::ShownText() const
{
    if (_source == Source::Layout)
        return text.IsTerm() ? Texts::Get(text) : text;
    if (_source == Source::Term && std::exchange(_shownVersion, Fonts::Version()) != Fonts::Version())
        _shown = _values.empty() ? Texts::Get(_term) : FormatText(Texts::Get(_term), _values);
    return _shown;
}

Tween Label::Type(double lettersPerSecond)
{
    typed = 0;
    const auto letters = std::ranges::count_if(ShownText(), [](char byte) { return (byte & 0xC0) != 0x80; });
    return Tween::Change(this, &Label::typed, 1, static_cast<double>(letters) / lettersPerSecond);
}

float Label::Alignment() const
{
    return align == Align::Auto ? PivotPoint(pivot).x : static_cast<float>(static_cast<int>(align) - 1) / 2;
}

const TextLayout& Label::Layout() const
{
    TextStyle style{size, width, std::max(height, 0.0f), lines, spacing, Alignment(), hasMarkup};
    if (const Widget* around = width < 0 ? SizeParent() : nullptr)
        style.width = std::max(around->Size().x + width, 1.0f);
    if (_fontVersion != Fonts::Version() || style != _style || ShownText() != _layoutText)
    {
        _fontVersion = Fonts::Version();
        _style = style;
        _layoutText = ShownText();
        if (!sizeGroup.empty())
            style.size = SizeForAll(sizeGroup, style);
        _layout = LayOut(_layoutText, style);
    }
    return _layout;
}

Vector2 Label::TextSize() const
{
    return Layout().size;
}

Rect Label::TypedArea() const
{
    return Layout().TypedArea(typed);
}

std::optional<Vector2> Label::NaturalSize() const
{
    return TextSize();
}

void Label::OnDraw(Painter& painter) const
{
    const TextLayout& layout = Layout();
    if (layout.glyphs.empty())
        return;
    const Rect area = Area();
    const Vector2 freeSpace = area.Size() - layout.size;
    const Vector2 middle = Vector2(area.left, area.bottom) + layout.size / 2.0f + freeSpace * Vector2(Alignment(), PivotPoint(pivot).y);
    painter.DrawText(layout, middle, {colour, outline, outlineColour, shadow, typed}, _scale);
}
