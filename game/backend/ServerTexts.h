#pragma once

#include "game/backend/MyNetManager.h"

// Texts that the operators write themselves: one for each language, or "*" for all. Labels show them as they stand, without markup.
class ServerTexts
{
public:
    // The text in the player's language, else the one for all; empty when there is neither.
    template <class T>
    static std::string Choose(const std::vector<T>& texts, std::string T::* text)
    {
        for (const std::string& code : {MyNetManager::GetServerLocaleCode(), std::string("*")})
            if (const auto found = std::ranges::find(texts, code, &T::Lang); found != texts.end())
                return (*found).*text;
        return {};
    }

    // "@Spring" stands for the term AdminMessage/Spring, where there is one.
    static std::string ToLocaleMessage(const std::string& text);
};
