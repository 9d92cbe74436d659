#pragma once

#include "engine/Std.h"

// An argument of Format: a string, an integer or a floating-point number.
class FormatValue
{
public:
    template <std::integral T>
    FormatValue(T value) : _kind(Kind::Integer), _integer(static_cast<int64_t>(value))
    {
    }

    FormatValue(double value) : _kind(Kind::Double), _double(value) {}

    FormatValue(std::string value);
    FormatValue(std::string_view value);
    FormatValue(const char* value);

    std::string ToString(std::string_view format) const;

private:
    enum class Kind : uint8_t
    {
        Text,
        Integer,
        Double
    };

    Kind _kind = Kind::Text;
    int64_t _integer = 0;
    double _double = 0;
    std::string _text;
};

// Replaces placeholders with the values: "{0}" with the first one, "{1}" with the second. After a colon, a placeholder can have a format:
//
//     {0:00}      at least two digits: 07
//     {0:#.##}    at most two decimals: 1.5
//     {0:0.00}    two decimals: 1.50; {0:F2} is the same
//     {0:D4}      an integer with at least four digits: 0042
//     {0:N0}      with commas and no decimals: 1,234,567
//
// Numbers are first rounded to 15 significant digits, then to the given number of decimals. Halves are rounded away from zero. Placeholders
// without a value are removed. "{{" and "}}" stand for single braces.
std::string FormatText(std::string_view text, std::span<const FormatValue> values);

// Like FormatText, but takes the values as arguments: Format("{0} of {1}", 3, 12).
template <class... Values>
std::string Format(std::string_view text, const Values&... values)
{
    const std::initializer_list<FormatValue> all{FormatValue(values)...};
    return FormatText(text, {all.begin(), all.size()});
}
