#pragma once

#include "game/backend/MyNetManager.h"

// Texts written by the operators: one per language, or one for all languages, marked with "*". Labels must show these texts with
// hasMarkup="false".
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

    // For "@Spring", returns the game's own text AdminMessage/Spring, if it exists. Returns all other texts unchanged.
    static std::string ToLocaleMessage(const std::string& text);
};
