#pragma once

#include "engine/Std.h"

typedef struct hb_font_t hb_font_t;
typedef struct FT_FaceRec_* FT_Face;

// The game's fonts: a rounded one for Latin letters, and two fallback fonts for the characters that it lacks. Each font is identified by
// its index.
class Fonts
{
public:
    static constexpr int Count = 3;
    static constexpr int UnitsPerEm = 4096;    // HarfBuzz returns glyph positions in these units

    // Sets the language by its code, such as "de" or "zh-Hans". The language determines the shapes of East Asian characters, which differ
    // between Japanese, Korean, Simplified Chinese and Traditional Chinese.
    static void SetLanguage(std::string_view language);
    static const std::string& Language();
    static uint32_t Version();    // changes with the language, so that callers know when to lay out their text again

    // Returns the font for a character. `previous` is the font of the preceding character, or 0 at the start of a text. Spaces and some
    // punctuation marks use the same font as the preceding character.
    static int FontFor(char32_t character, int previous);
    static hb_font_t* Shaping(int font);    // for HarfBuzz, which shapes text
    static FT_Face Drawing(int font);       // for FreeType, which rasterises glyphs; `nullptr` if the font can't be read
};
