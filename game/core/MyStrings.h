#pragma once

#include "engine/Std.h"

// The names of scenes and languages.
class MyStrings
{
public:
    static constexpr std::string_view TitleScene = "scTitle";
    static constexpr std::string_view MainScene = "scStars";
    static constexpr std::string_view RestartScene = "scRestart";

    static std::string GetTranslatedLanguage(std::string_view language);    // the language's own name: "Deutsch" for "German"
    static bool IsShortLengthLanguage();                                    // true for Korean, Japanese and Chinese, whose texts are short
};
