#pragma once

#include "game/backend/MyNetManager.h"

// Texts written by the game's operators: one per language, or one for all languages, marked with "*". Labels must show these texts with
// hasMarkup="false", so that square brackets in them aren't mistaken for markup.
class ServerTexts
{
public:
    // Returns the text in the player's language. If there is none, returns the text for all languages, or an empty string.
    template <class T>
    static std::string Choose(const std::vector<T>& texts, std::string T::* text)
    {
        for (const std::string& code : {MyNetManager::GetServerLocaleCode(), std::string("*")})
            if (const auto found = std::ranges::find(texts, code, &T::Lang); found != texts.end())
                return (*found).*text;
        return {};
    }

    // Translates texts that start with "@": "@Spring" becomes the game's own text AdminMessage/Spring. Returns a text unchanged if it has
    // no "@" or no translation.
    static std::string ToLocaleMessage(const std::string& text);
};
