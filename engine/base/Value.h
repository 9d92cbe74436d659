#pragma once

#include "engine/base/Enum.h"

// Parses text, such as an attribute in a layout file or a value in the settings. Returns false if the text is invalid. To let layouts set
// fields of another type, declare an overload next to that type.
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

// Returns what an attribute of type T must contain, for error messages, such as "one of Left, Right". For a list, describes a single entry.
// For a class, returns its constant `Expected`, such as Colour::Expected, or an empty string if it has none.
template <class T>
std::string ExpectedText()
{
    std::string expected;
    if constexpr (NamedEnum<T>)
        for (const auto& [name, value] : NamesOf(T{}).All())
            expected += (expected.empty() ? "one of " : ", ") + std::string(name);
    else if constexpr (std::is_same_v<T, bool>)
        expected = "true or false";
    else if constexpr (std::is_arithmetic_v<T>)
        expected = std::is_integral_v<T> ? "a whole number" : "a number";
    else if constexpr (requires { T::length(); })    // Vector2, Vector3 or Vector4
        expected = std::to_string(T::length()) + " numbers with spaces between them";
    else if constexpr (requires { T::Expected; })
        expected = T::Expected;
    else if constexpr (requires(T list) { list.emplace_back(); })
        expected = ExpectedText<typename T::value_type>();
    return expected;
}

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

// Returns the number of the line that contains the character at `offset`, for error messages. The first line is 1.
int LineAt(std::string_view text, ptrdiff_t offset);
