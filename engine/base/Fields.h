#pragma once

#include "engine/Std.h"

// Lists the fields of a struct, which makes the struct a Record. JSON, tables, comparisons and tests all use this list:
//
//     struct RewardInfo
//     {
//         ::RewardType RewardType{};
//         std::string Value;
//         int Count = 0;
//
//         FIELDS(RewardType, Value, Count)
//     };
#define FIELDS(...)                                                                                   \
    template <class Text = std::string_view> /* a template, so that names are split only if used */   \
    static std::span<const std::string_view> FieldNames()                                             \
    {                                                                                                 \
        static constexpr auto names = SplitNames<CountNames(Text(#__VA_ARGS__))>(Text(#__VA_ARGS__)); \
        return names;                                                                                 \
    }                                                                                                 \
    template <class Visitor>                                                                          \
    decltype(auto) WithFields(Visitor&& visit)                                                        \
    {                                                                                                 \
        return visit(__VA_ARGS__);                                                                    \
    }                                                                                                 \
    template <class Visitor>                                                                          \
    decltype(auto) WithFields(Visitor&& visit) const                                                  \
    {                                                                                                 \
        return visit(__VA_ARGS__);                                                                    \
    }

// A visitor for WithFields that returns the first field. In a table row, this is the key.
struct FirstField
{
    template <class First>
    const First& operator()(const First& first, const auto&...) const
    {
        return first;
    }
};

constexpr size_t CountNames(std::string_view list)
{
    size_t count = 1;
    for (const char character : list)
        count += character == ',';
    return count;
}

template <size_t Count>
constexpr std::array<std::string_view, Count> SplitNames(std::string_view list)
{
    std::array<std::string_view, Count> names;
    for (std::string_view& name : names)
    {
        const size_t comma = std::min(list.find(','), list.size());
        name = list.substr(0, comma);
        list.remove_prefix(std::min(comma + 1, list.size()));
        name.remove_prefix(std::min(name.find_first_not_of(" \n"), name.size()));
    }
    return names;
}

// A type with FIELDS.
template <class T>
concept Record = requires { std::remove_cv_t<T>::FieldNames(); };

// Calls visit(name, value) for each field, in the order of FIELDS.
template <Record T, class Visitor>
void ForEachField(T& record, Visitor&& visit)
{
    const std::string_view* name = std::remove_cv_t<T>::FieldNames().data();
    record.WithFields([&](auto&... fields) { (visit(*name++, fields), ...); });
}

template <Record T>
bool operator==(const T& left, const T& right)
{
    return left.WithFields([&](const auto&... these)
                           { return right.WithFields([&](const auto&... those) { return ((these == those) && ...); }); });
}
