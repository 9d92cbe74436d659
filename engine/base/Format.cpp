#include "engine/base/Format.h"

#include <charconv>

namespace
{
// A number as decimal digits: 0.d1d2d3… × 10^exponent.
struct Decimal
{
    std::string digits;
    int exponent = 0;
    bool isNegative = false;

    explicit Decimal(double value)
    {
        std::array<char, 40> text;
        const char* end = std::to_chars(text.data(), text.data() + text.size(), std::abs(value), std::chars_format::scientific, 14).ptr;
        const std::string_view all(text.data(), end);
        const size_t e = all.find('e');
        digits = all.substr(0, 1);
        digits += all.substr(2, e - 2);
        std::from_chars(all.data() + e + 1 + (all[e + 1] == '+'), end, exponent);
        ++exponent;
        isNegative = value < 0;
    }

    explicit Decimal(int64_t value) : digits(std::to_string(value)), exponent(static_cast<int>(digits.size()))
    {
        isNegative = value < 0;
        if (isNegative)
        {
            digits.erase(0, 1);
            --exponent;
        }
    }

    void Round(int places)
    {
        const int kept = exponent + places;
        if (kept >= static_cast<int>(digits.size()))
            return;
        const bool isUp = kept >= 0 && digits[kept] >= '5';
        digits.resize(std::max(kept, 0));
        if (!isUp)
            return;
        int place = kept - 1;
        while (place >= 0 && digits[place] == '9')
            digits[place--] = '0';
        if (place >= 0)
            ++digits[place];
        else
        {
            digits.insert(digits.begin(), '1');
            ++exponent;
        }
    }

    char Digit(int place) const    // place 0 is the ones, -1 the first decimal
    {
        const int index = exponent - 1 - place;
        return index >= 0 && index < static_cast<int>(digits.size()) ? digits[index] : '0';
    }

    bool IsZero() const { return digits.find_first_not_of('0') == digits.npos; }
};

// At least `minimum` and at most `maximum` decimals, and at least `whole` digits before the point.
std::string Write(Decimal number, int whole, int minimum, int maximum, bool isGrouped = false)
{
    number.Round(maximum);
    std::string text;
    for (int place = std::max(number.exponent, whole) - 1; place >= 0; --place)
    {
        const char digit = number.Digit(place);
        if (digit == '0' && text.empty() && place >= whole)
            continue;
        text += digit;
        if (isGrouped && place > 0 && place % 3 == 0)
            text += ',';
    }

    std::string decimals;
    for (int place = 1; place <= maximum; ++place)
        decimals += number.Digit(-place);
    while (static_cast<int>(decimals.size()) > minimum && decimals.back() == '0')
        decimals.pop_back();
    if (!decimals.empty())
        text += '.' + decimals;
    return (number.isNegative && !number.IsZero() ? "-" : "") + text;
}

std::string WritePattern(const Decimal& number, std::string_view pattern)
{
    const size_t point = std::min(pattern.find('.'), pattern.size());
    const std::string_view whole = pattern.substr(0, point), decimals = pattern.substr(std::min(point + 1, pattern.size()));
    const auto count = [](std::string_view text, char sign) { return static_cast<int>(std::ranges::count(text, sign)); };
    return Write(number, count(whole, '0'), count(decimals, '0'), count(decimals, '0') + count(decimals, '#'), count(whole, ',') > 0);
}

std::string WriteNumber(const Decimal& number, std::string_view format)
{
    int digits = -1;
    const bool isStandard = std::isalpha(static_cast<unsigned char>(format[0])) &&
                            std::from_chars(format.data() + 1, format.data() + format.size(), digits).ptr == format.data() + format.size();
    if (!isStandard)
        return WritePattern(number, format);

    const int decimals = digits < 0 ? 2 : digits;
    switch (std::toupper(format[0]))
    {
    case 'D':
        return Write(number, std::max(digits, 1), 0, 0);
    case 'N':
        return Write(number, 1, decimals, decimals, true);
    default:
        return Write(number, 1, decimals, decimals);
    }
}

std::string General(double value)
{
    std::array<char, 40> text;
    return {text.data(), std::to_chars(text.data(), text.data() + text.size(), value, std::chars_format::general, 15).ptr};
}
}

FormatValue::FormatValue(std::string value) : _text(std::move(value)) {}

FormatValue::FormatValue(std::string_view value) : _text(value) {}

FormatValue::FormatValue(const char* value) : _text(value) {}

std::string FormatValue::ToString(std::string_view format) const
{
    if (_kind == Kind::Text)
        return _text;
    if (_kind == Kind::Whole)
        return format.empty() ? std::to_string(_whole) : WriteNumber(Decimal(_whole), format);
    return format.empty() || !std::isfinite(_number) ? General(_number) : WriteNumber(Decimal(_number), format);
}

std::string FormatText(std::string_view text, std::span<const FormatValue> values)
{
    std::string result;
    for (size_t place = 0; place < text.size(); ++place)
    {
        const char sign = text[place];
        if ((sign == '{' || sign == '}') && place + 1 < text.size() && text[place + 1] == sign)
        {
            result += sign;
            ++place;
            continue;
        }
        const size_t end = sign == '{' ? text.find('}', place) : text.npos;
        if (end == text.npos)
        {
            result += sign;
            continue;
        }

        const std::string_view placeholder = text.substr(place + 1, end - place - 1);
        const size_t colon = std::min(placeholder.find(':'), placeholder.size());
        size_t index = values.size();
        std::from_chars(placeholder.data(), placeholder.data() + colon, index);
        if (index < values.size())
            result += values[index].ToString(placeholder.substr(std::min(colon + 1, placeholder.size())));
        place = end;
    }
    return result;
}
