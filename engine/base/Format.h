#pragma once

#include "engine/Std.h"

// A value that a text can show.
class FormatValue
{
public:
    template <std::integral T>
    FormatValue(T value) : _kind(Kind::Whole), _whole(static_cast<int64_t>(value))
    {
    }

    FormatValue(double value) : _kind(Kind::Number), _number(value) {}

    FormatValue(std::string value);
    FormatValue(std::string_view value);
    FormatValue(const char* value);

    std::string ToString(std::string_view format) const;

private:
    enum class Kind : uint8_t
    {
        Text,
        Whole,
        Number
    };

    Kind _kind = Kind::Text;
    int64_t _whole = 0;
    double _number = 0;
    std::string _text;
};

// Fills "{0}", "{0:00}", "{1:#.##}", "{0:f1}", "{1:D4}" with the values. A number is taken to 15 digits, then rounded half away
// from zero. A placeholder without a value shows nothing; doubled braces stand for one.
std::string FormatText(std::string_view text, std::span<const FormatValue> values);

template <class... Values>
std::string Format(std::string_view text, const Values&... values)
{
    const std::initializer_list<FormatValue> all{FormatValue(values)...};
    return FormatText(text, {all.begin(), all.size()});
}
