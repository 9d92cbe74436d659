#pragma once

#include "engine/base/Enum.h"

// Parses the text of an attribute in a layout file. Returns false if the text is invalid. To let layouts set fields of another type,
// declare an overload next to that type.
bool ParseValue(std::string_view text, bool& value);
bool ParseValue(std::string_view text, int& value);
bool ParseValue(std::string_view text, float& value);
bool ParseValue(std::string_view text, double& value);
bool ParseValue(std::string_view text, std::string& value);
bool ParseValue(std::string_view text, Vector2& value);    // "1 2.5"
bool ParseValue(std::string_view text, Vector3& value);
bool ParseValue(std::string_view text, Vector4& value);
bool ParseValue(std::string_view text, std::vector<std::string>& values);

template <NamedEnum T>
bool ParseValue(std::string_view text, T& value)
{
    const std::optional<T> found = ParseEnum<T>(text);
    value = found.value_or(value);
    return found.has_value();
}

template <class T>
concept Parsable = requires(std::string_view text, T& value) {
    { ParseValue(text, value) } -> std::same_as<bool>;
};

// Parses a comma-separated list: "a, b, c".
template <Parsable T>
bool ParseValue(std::string_view text, std::vector<T>& values)
{
    values.clear();
    while (!text.empty())
    {
        const size_t comma = std::min(text.find(','), text.size());
        std::string_view part = text.substr(0, comma);
        part.remove_prefix(std::min(part.find_first_not_of(' '), part.size()));
        if (!ParseValue(part, values.emplace_back()))
            return false;
        text.remove_prefix(std::min(comma + 1, text.size()));
    }
    return true;
}
