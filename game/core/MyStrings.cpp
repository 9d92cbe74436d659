/*
 * Looks up a language's own name in a fixed table, and tests whether the language chosen in the
 * options is one of four with short texts.
 */
#include "game/core/MyStrings.h"

#include "game/core/PPManager.h"

std::string MyStrings::GetTranslatedLanguage(std::string_view language)
{
    static const std::map<std::string_view, std::string_view> names{
        {"English", "English"},
        {"Korean", "한국어"},
        {"Japanese", "日本語"},
        {"Chinese (Simplified)", "简体中文"},
        {"Chinese (Traditional)", "繁體中文"},
        {"German", "Deutsch"},
        {"Spanish", "Español"},
        {"French", "Français"},
        {"Italian", "Italiano"},
        {"Portuguese", "Português"},
        {"Russian", "Русский"},
        {"Turkish", "Türkçe"},
        {"Vietnamese", "Tiếng Việt"},
        {"Indonesian", "Indonesia"},
    };
    // The key must match exactly, including the part in brackets: "Chinese" alone isn't in the
    // table and gives "English", as does an empty text.
    const auto found = names.find(language);
    return std::string(found == names.end() ? "English" : found->second);
}

bool MyStrings::IsShortLengthLanguage()
{
    const std::string language = PPManager::GetOptionLanguage();
    return language == "Korean" || language == "Japanese" || language == "Chinese (Simplified)" || language == "Chinese (Traditional)";
}
