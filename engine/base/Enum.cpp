/*
 * Builds an enum's table of names and values by parsing the source text of its enumerators, then
 * searches it in both directions. The names are views into that text, so it must outlive the
 * table; the ENUM macros pass a string literal, which does.
 */
#include "engine/base/Enum.h"

#include <charconv>

namespace
{
std::string_view Trim(std::string_view text)
{
    const size_t first = text.find_first_not_of(" \n\t");
    return first == text.npos ? std::string_view() : text.substr(first, text.find_last_not_of(" \n\t") - first + 1);
}
}

EnumNames::EnumNames(std::string_view enumerators)
{
    while (!enumerators.empty())
    {
        const size_t comma = std::min(enumerators.find(','), enumerators.size());
        const std::string_view entry = enumerators.substr(0, comma);
        enumerators.remove_prefix(std::min(comma + 1, enumerators.size()));

        const size_t equals = entry.find('=');
        const std::string_view name = Trim(entry.substr(0, equals));
        // Skips the empty entry after a trailing comma.
        if (name.empty())
            continue;
        // Without "=", an enumerator gets the previous value plus 1, and the first one gets 0. So
        // "None, Heart = 5, Star" gives 0, 5 and 6.
        int value = _all.empty() ? 0 : _all.back().second;    // the previous value
        if (equals != entry.npos)
        {
            // Trimmed because from_chars doesn't skip leading spaces.
            const std::string_view text = Trim(entry.substr(equals + 1));
            std::from_chars(text.data(), text.data() + text.size(), value);
        }
        else if (!_all.empty())
            ++value;    // can't overflow, because an enumerator after INT_MAX must have an explicit value
        _all.emplace_back(name, value);
    }
}

std::string_view EnumNames::Name(int value) const
{
    // If several enumerators share a value, the one declared first gives the name.
    const auto found = std::ranges::find(_all, value, &std::pair<std::string_view, int>::second);
    return found == _all.end() ? std::string_view() : found->first;
}

std::optional<int> EnumNames::Value(std::string_view name) const
{
    const auto found = std::ranges::find(_all, name, &std::pair<std::string_view, int>::first);
    return found == _all.end() ? std::nullopt : std::optional(found->second);
}
