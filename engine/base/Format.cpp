#include "engine/base/Format.h"

#include <charconv>

namespace
{
// A decimal number. The digits d1, d2, d3 … stand for 0.d1d2d3… × 10^exponent.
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

    void Round(int decimals)
    {
        const int kept = exponent + decimals;    // number of digits to keep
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

    char Digit(int place) const    // place 1 is the tens, 0 the ones, -1 the first decimal
    {
        const int index = exponent - 1 - place;
        return index >= 0 && index < static_cast<int>(digits.size()) ? digits[index] : '0';
    }

    bool IsZero() const { return digits.find_first_not_of('0') == digits.npos; }
};

// Formats a number with at least `minDigits` digits before the decimal point, and `minDecimals` to `maxDecimals` digits after it.
// `isGrouped` adds commas, as in 1,234,567.
std::string Write(Decimal number, int minDigits, int minDecimals, int maxDecimals, bool isGrouped = false)
{
    number.Round(maxDecimals);
    std::string text;
    for (int place = std::max(number.exponent, minDigits) - 1; place >= 0; --place)
    {
        const char digit = number.Digit(place);
        if (digit == '0' && text.empty() && place >= minDigits)
            continue;
        text += digit;
        if (isGrouped && place > 0 && place % 3 == 0)
            text += ',';
    }

    std::string decimals;
    for (int place = 1; place <= maxDecimals; ++place)
        decimals += number.Digit(-place);
    while (static_cast<int>(decimals.size()) > minDecimals && decimals.back() == '0')
        decimals.pop_back();
    if (!decimals.empty())
        text += '.' + decimals;
    return (number.isNegative && !number.IsZero() ? "-" : "") + text;
}

// Formats a number according to a pattern such as "#,0.0#". Each 0 is a digit that always appears. After the decimal point, each # is a
// digit that is omitted if it would be a trailing zero; before the point, # has no effect. A comma switches on thousands separators.
std::string WritePattern(const Decimal& number, std::string_view pattern)
{
    const size_t point = std::min(pattern.find('.'), pattern.size());
    const std::string_view digits = pattern.substr(0, point), decimals = pattern.substr(std::min(point + 1, pattern.size()));
    const auto count = [](std::string_view text, char character) { return static_cast<int>(std::ranges::count(text, character)); };
    return Write(number, count(digits, '0'), count(decimals, '0'), count(decimals, '0') + count(decimals, '#'), count(digits, ',') > 0);
}

// Formats a number. `format` is a pattern for WritePattern, or a letter and a number of digits: "D4" writes an integer with at least four
// digits, "F1" writes one decimal, and "N1" also adds thousands separators. Without a number, F and N write two decimals.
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

// Formats a number with at most 15 significant digits.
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
    if (_kind == Kind::Integer)
        return format.empty() ? std::to_string(_integer) : WriteNumber(Decimal(_integer), format);
    return format.empty() || !std::isfinite(_double) ? General(_double) : WriteNumber(Decimal(_double), format);
}

std::string FormatText(std::string_view text, std::span<const FormatValue> values)
{
    std::string result;
    for (size_t position = 0; position < text.size(); ++position)
    {
        const char character = text[position];
        if ((character == '{' || character == '}') && position + 1 < text.size() && text[position + 1] == character)
        {
            result += character;
            ++position;
            continue;
        }
        const size_t end = character == '{' ? text.find('}', position) : text.npos;
        if (end == text.npos)
        {
            result += character;
            continue;
        }

        const std::string_view placeholder = text.substr(position + 1, end - position - 1);
        const size_t colon = std::min(placeholder.find(':'), placeholder.size());
        size_t index = values.size();
        std::from_chars(placeholder.data(), placeholder.data() + colon, index);
        if (index < values.size())
            result += values[index].ToString(placeholder.substr(std::min(colon + 1, placeholder.size())));
        position = end;
    }
    return result;
}
