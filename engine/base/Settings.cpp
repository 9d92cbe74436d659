#include "engine/base/Settings.h"

#include "engine/base/Content.h"
#include "engine/base/ResetOnRestart.h"

namespace
{
using Values = std::map<std::string, std::string, std::less<>>;

Values overrides;    // set by Settings::Set
ResetOnRestart<Values> profileSettings;

std::string_view Trim(std::string_view text)
{
    const size_t first = text.find_first_not_of(" \t\r");
    return first == text.npos ? std::string_view() : text.substr(first, text.find_last_not_of(" \t\r") - first + 1);
}

Values Parse(std::string_view text)
{
    Values values;
    while (!text.empty())
    {
        const size_t end = std::min(text.find('\n'), text.size());
        const std::string_view line = text.substr(0, end);
        text.remove_prefix(std::min(end + 1, text.size()));
        const size_t equals = line.find('=');
        if (equals != line.npos && !line.starts_with('#'))
            values.insert_or_assign(std::string(Trim(line.substr(0, equals))), std::string(Trim(line.substr(equals + 1))));
    }
    return values;
}
}

std::string Settings::Get(std::string_view name)
{
    if (const auto found = overrides.find(name); found != overrides.end())
        return found->second;
    if (const auto found = profileSettings->find(name); found != profileSettings->end())
        return found->second;

    // Read on first use, because Content isn't open yet when global variables are initialised.
    static const Values defaults = Parse(Content::Read("settings/game.settings").value_or(""));
    const auto found = defaults.find(name);
    return found == defaults.end() ? std::string() : found->second;
}

void Settings::Set(std::string_view name, std::string value)
{
    overrides.insert_or_assign(std::string(name), std::move(value));
}

void Settings::Read(std::string_view text)
{
    profileSettings = Parse(text);
}
