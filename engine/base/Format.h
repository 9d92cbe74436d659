#pragma once

#include "engine/Std.h"

// A value that a text can show.
class FormatValue
{
public:
    template <std::integral T>
    FormatValue(T value) : _value(static_cast<int64_t>(value))
    {
    }

    FormatValue(double value) : _value(value) {}

    FormatValue(std::string value) : _value(std::move(value)) {}

    FormatValue(std::string_view value) : _value(std::string(value)) {}

    FormatValue(const char* value) : _value(std::string(value)) {}

    std::string ToString(std::string_view format) const;

private:
    std::variant<int64_t, double, std::string> _value;
};

// Fills "{0}", "{0:00}", "{1:#.##}", "{0:f1}", "{1:D4}" with the values. A number is taken to 15 digits, then rounded half away
// from zero. A placeholder without a value shows nothing; doubled braces stand for one.
std::string FormatText(std::string_view text, std::span<const FormatValue> values);

template <class... Values>
std::string Format(std::string_view text, const Values&... values)
{
    const std::array<FormatValue, sizeof...(Values)> all{FormatValue(values)...};
    return FormatText(text, all);
}
