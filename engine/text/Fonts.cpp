#include "engine/text/Fonts.h"

#include "engine/base/Content.h"
#include "engine/base/MyDebug.h"

#include <ft2build.h>
#include <hb.h>
#include FT_FREETYPE_H

namespace
{
constexpr std::array<const char*, Fonts::Count> files{"fonts/Quicksand-Bold.ttf", "fonts/NotoSans-Bold.ttf", "fonts/NotoSansCJK-Bold.ttc"};
constexpr int eastAsian = 2;

struct Font
{
    hb_font_t* shaping = nullptr;
    FT_Face drawing = nullptr;
    int face = 0;    // of those in the file
};

std::array<Font, Fonts::Count> fonts;
std::string currentLanguage;
uint32_t version = 1;

int FaceFor(std::string_view language)
{
    return language == "ko" ? 1 : language == "zh-Hans" ? 2 : language == "zh-Hant" ? 3 : 0;
}

void Close(Font& font)
{
    if (font.shaping)
        hb_font_destroy(font.shaping);
    if (font.drawing)
        FT_Done_Face(font.drawing);
    font.shaping = nullptr;
    font.drawing = nullptr;
}

bool Has(int font, char32_t letter)
{
    hb_codepoint_t glyph = 0;
    return hb_font_get_nominal_glyph(Fonts::Shaping(font), letter, &glyph);
}

// Dots, dashes and quotes that Latin and East Asian texts draw differently.
bool IsSharedPunctuation(char32_t letter)
{
    return letter == 0xB7 || (letter >= 0x2010 && letter <= 0x2027);
}
}

void Fonts::SetLanguage(std::string_view language)
{
    if (language == currentLanguage)
        return;

    currentLanguage = language;
    ++version;
    if (const int face = FaceFor(language); face != fonts[eastAsian].face)
    {
        Close(fonts[eastAsian]);
        fonts[eastAsian].face = face;
    }
}

const std::string& Fonts::Language()
{
    return currentLanguage;
}

uint32_t Fonts::Version()
{
    return version;
}

int Fonts::FontFor(char32_t letter, int before)
{
    if (letter == ' ' || (IsSharedPunctuation(letter) && Has(before, letter)))
        return before;
    for (int font = 0; font < Count; ++font)
        if (Has(font, letter))
            return font;
    return before;
}

hb_font_t* Fonts::Shaping(int index)
{
    Font& font = fonts[index];
    if (!font.shaping)
    {
        const std::string path = Content::PathOf(files[index]).string();
        hb_blob_t* blob = path.empty() ? hb_blob_get_empty() : hb_blob_create_from_file(path.c_str());
        if (hb_blob_get_length(blob) == 0)
            MyDebug::LogError(std::string("> Fonts: cannot read ") + files[index]);
        hb_face_t* face = hb_face_create(blob, font.face);
        font.shaping = hb_font_create(face);
        hb_font_set_scale(font.shaping, UnitsPerEm, UnitsPerEm);
        hb_face_destroy(face);
        hb_blob_destroy(blob);
    }
    return font.shaping;
}

FT_Face Fonts::Drawing(int index)
{
    static FT_Library library = []
    {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();

    Font& font = fonts[index];
    if (!font.drawing)
        FT_New_Face(library, Content::PathOf(files[index]).c_str(), font.face, &font.drawing);
    return font.drawing;
}
