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
    int face = 0;    // index in the font file, which may contain several faces
};

std::array<Font, Fonts::Count> fonts;
std::string currentLanguage;
uint32_t version = 1;

// Returns which face of the East Asian font file a language uses. Languages without a face of their own use the Japanese one.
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

bool Has(int font, char32_t character)
{
    hb_codepoint_t glyph = 0;
    return hb_font_get_nominal_glyph(Fonts::Shaping(font), character, &glyph);
}

// Returns true for dots, dashes and quotation marks that look different in Latin and East Asian fonts, and so should use the same font as
// the text before them.
bool IsSharedPunctuation(char32_t character)
{
    return character == 0xB7 || (character >= 0x2010 && character <= 0x2027);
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

int Fonts::FontFor(char32_t character, int previous)
{
    if (character == ' ' || (IsSharedPunctuation(character) && Has(previous, character)))
        return previous;
    for (int font = 0; font < Count; ++font)
        if (Has(font, character))
            return font;
    return previous;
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
        FT_Library library = nullptr;
        FT_Init_FreeType(&library);
        return library;
    }();

    Font& font = fonts[index];
    if (!font.drawing)
        FT_New_Face(library, Content::PathOf(files[index]).c_str(), font.face, &font.drawing);
    return font.drawing;
}
