#pragma once

#include "engine/base/Format.h"

class Component;

// The game's words in the player's language. They stand in content/texts, a table for each feature.
class Texts
{
public:
    // Of a term, "UICommon/BTN_Ok"; empty when there is none. It stays until the language changes.
    static const std::string& Get(std::string_view term);
    static bool Has(std::string_view term);
    static std::vector<std::string> Family(
        std::string_view terms);    // texts of "AreaName/", all terms that begin so, or of "UICommon/BTN_Ok …"
    static std::string GetIn(std::string_view language, std::string_view term);    // whatever the player reads; slow

    // Languages go by their English names: "Korean", "Chinese (Simplified)".
    static const std::vector<std::string>& Languages();
    static const std::string& Language();
    static bool HasLanguage(std::string_view language);    // also "English (Canada)", where there is but one English
    static bool SetLanguage(std::string_view language);    // false when there is none such; labels follow by themselves

    // A run of the game begins in English, or in what the device prefers: "de", "zh-TW" or "pt-BR", the dearest first.
    static void SetDeviceLocales(std::vector<std::string> locales);

    // Calls after each change of language, for as long as the listener lives.
    static void WhenChanged(Component* listener, std::function<void()> call);
};

// Text("UIMenu/Area_LvUpLimit", name, level): the term's text with its {0} and {1} filled in. Without values they stay as they are.
template <class... Values>
std::string Text(std::string_view term, const Values&... values)
{
    if constexpr (sizeof...(Values) == 0)
        return Texts::Get(term);
    else
        return Format(Texts::Get(term), values...);
}
