#pragma once

#include "engine/Std.h"

// Declares an enum whose names are available at run time:
//
//     ENUM(PurchaseType, Cash, Heart, Star)
//
//     EnumName(PurchaseType::Heart) == "Heart"
//     ParseEnum<PurchaseType>("Star") == PurchaseType::Star
//
// Values given after "=" must be decimal integers, not expressions such as 1 << 3. Inside a class, use NESTED_ENUM instead.
#define ENUM(Name, ...)                             \
    enum class Name                                 \
    {                                               \
        __VA_ARGS__                                 \
    };                                              \
    inline const EnumNames& NamesOf(Name)           \
    {                                               \
        static const EnumNames names(#__VA_ARGS__); \
        return names;                               \
    }

#define NESTED_ENUM(Name, ...)                      \
    enum class Name                                 \
    {                                               \
        __VA_ARGS__                                 \
    };                                              \
    friend const EnumNames& NamesOf(Name)           \
    {                                               \
        static const EnumNames names(#__VA_ARGS__); \
        return names;                               \
    }

// The names and values of one enum, in declaration order.
class EnumNames
{
public:
    // Takes the text between the enum's braces, such as "None, Heart = 5, Star".
    explicit EnumNames(std::string_view enumerators);

    std::string_view Name(int value) const;    // returns an empty string for a value without a name
    std::optional<int> Value(std::string_view name) const;

    const std::vector<std::pair<std::string_view, int>>& All() const { return _all; }

private:
    std::vector<std::pair<std::string_view, int>> _all;    // a few dozen at most, so a linear search is as fast as a map
};

template <class T>
concept NamedEnum = std::is_enum_v<T> && requires(T value) {
    { NamesOf(value) } -> std::same_as<const EnumNames&>;
};

template <NamedEnum T>
std::string_view EnumName(T value)
{
    return NamesOf(value).Name(static_cast<int>(value));
}

// Finds an enumerator by its exact name.
template <NamedEnum T>
std::optional<T> ParseEnum(std::string_view name)
{
    const std::optional<int> value = NamesOf(T{}).Value(name);
    return value ? std::optional(static_cast<T>(*value)) : std::nullopt;
}
