#pragma once

#include "engine/Std.h"

// Names that several features share.
class MyStrings
{
public:
    static constexpr std::string_view TitleScene = "scTitle";
    static constexpr std::string_view MainScene = "scStars";
    static constexpr std::string_view RestartScene = "scRestart";

    static std::string GetTranslatedLanguage(std::string_view language);    // as its speakers call it
    static bool IsShortLengthLanguage();                                    // one whose texts run short
};
