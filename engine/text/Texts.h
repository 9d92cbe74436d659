#pragma once

#include "engine/base/Format.h"

class Component;

// The game's texts in the player's language. Each text is looked up by its key, which is called a term. The texts are stored in the tables
// of content/texts.
class Texts
{
public:
    // Returns the text of a term such as "UICommon/BTN_Ok". If the term is unknown, logs an error and returns an empty string. The
    // reference is valid until the language changes.
    static const std::string& Get(std::string_view term);
    static bool Has(std::string_view term);

    // Returns the texts of several terms. Separate the terms with spaces. "AreaName/" stands for all terms that start with it.
    static std::vector<std::string> GetAll(std::string_view terms);

    // Returns a term's text in the given language, or in English if that language is unknown. This is slow for all languages except the
    // player's, because each call reads all texts of the language.
    static std::string GetIn(std::string_view language, std::string_view term);

    // Languages are identified by their English names, such as "Korean" or "Chinese (Simplified)".
    static const std::vector<std::string>& Languages();
    static const std::string& Language();
    static bool HasLanguage(std::string_view language);    // "English (Canada)" counts as "English"
    static bool SetLanguage(std::string_view language);    // returns false if the language is unknown; labels update themselves

    // Sets the device's preferred languages, such as "de", "zh-TW" or "pt-BR", most preferred first. The game starts in the first one that
    // it supports, or in English if it supports none.
    static void SetDeviceLocales(std::vector<std::string> locales);

    // Calls `call` whenever the language has changed, as long as the listener exists.
    static void WhenChanged(Component* listener, std::function<void()> call);
};

// Returns a term's text, with {0} and {1} replaced by the values: Text("UIMenu/Area_LvUpLimit", name, level). Without values, the
// placeholders stay in the text.
template <class... Values>
std::string Text(std::string_view term, const Values&... values)
{
    if constexpr (sizeof...(Values) == 0)
        return Texts::Get(term);
    else
        return Format(Texts::Get(term), values...);
}
