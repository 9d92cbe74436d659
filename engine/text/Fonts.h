#pragma once

#include "engine/Std.h"

typedef struct hb_font_t hb_font_t;
typedef struct FT_FaceRec_* FT_Face;

// The fonts of the game: a round one for Latin letters, others for what it lacks.
class Fonts
{
public:
    static constexpr int Count = 3;
    static constexpr int UnitsPerEm = 4096;    // in which shaping counts

    // "ko", "ja", "zh-Hans", "zh-Hant": the same sign is drawn differently there.
    static void SetLanguage(std::string_view language);
    static const std::string& Language();
    static uint32_t Version();    // changes with the language

    static int FontFor(char32_t letter, int before);    // punctuation stays in the font before it
    static hb_font_t* Shaping(int font);
    static FT_Face Drawing(int font);    // nothing when it cannot be read
};
