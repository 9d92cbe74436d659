#include "engine/text/GlyphAtlas.h"

#include "engine/text/Fonts.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H

namespace
{
using Image = GlyphAtlas::Image;
using Look = GlyphAtlas::Look;

struct LookHash
{
    size_t operator()(const Look& look) const
    {
        uint64_t hash = look.glyph * 64ull + static_cast<uint64_t>(look.font * 8 + look.step);
        for (const float part : {look.pixels, look.outline, look.blur})
            hash = (hash ^ std::bit_cast<uint32_t>(part)) * 0x9E3779B97F4A7C15ull;
        return hash ^ hash >> 32;
    }
};

std::unordered_map<Look, Image, LookHash> images;
std::vector<GlyphAtlas::Drawn> waiting;    // pixels that still have to be copied to the texture, see TakeDrawn
int rowX = 0, rowY = 0, rowHeight = 0;     // the atlas is filled row by row: the next free position, and the height of the current row
bool isFull = false;

// A rasterised glyph that isn't in the atlas yet. `left` and `top` are the position of its upper left corner, relative to the glyph's
// origin on the baseline.
struct Coverage
{
    int width = 0, height = 0, left = 0, top = 0;
    std::vector<uint8_t> pixels;    // 0 outside the glyph, 255 inside
};

Coverage Draw(const Look& look)
{
    Coverage drawn;
    FT_Face face = Fonts::Drawing(look.font);
    if (!face || FT_Set_Char_Size(face, 0, std::lround(look.pixels * 64), 72, 72) ||
        FT_Load_Glyph(face, look.glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP))
        return drawn;

    FT_Glyph glyph = nullptr;
    if (FT_Get_Glyph(face->glyph, &glyph))
        return drawn;
    if (look.outline > 0)
    {
        FT_Stroker stroker = nullptr;
        FT_Stroker_New(face->glyph->library, &stroker);
        FT_Stroker_Set(stroker, std::lround(look.outline * 64), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Glyph_StrokeBorder(&glyph, stroker, false, true);
        FT_Stroker_Done(stroker);
    }
    FT_Vector step{look.step * 64 / GlyphAtlas::Steps, 0};
    if (FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, &step, true) == 0)
    {
        const auto* bitmap = reinterpret_cast<FT_BitmapGlyph>(glyph);
        drawn = {static_cast<int>(bitmap->bitmap.width), static_cast<int>(bitmap->bitmap.rows), bitmap->left, bitmap->top, {}};
        for (int row = 0; row < drawn.height; ++row)
            drawn.pixels.insert(drawn.pixels.end(), bitmap->bitmap.buffer + row * bitmap->bitmap.pitch,
                                bitmap->bitmap.buffer + row * bitmap->bitmap.pitch + drawn.width);
    }
    FT_Done_Glyph(glyph);
    return drawn;
}

// Blurs the lines of an image, which are either its rows or its columns. Three box blurs approximate a Gaussian blur. There are `count`
// lines of `length` pixels. In the array, `lineStep` is the distance between lines, and `pixelStep` the distance between a line's pixels.
void BlurLines(std::vector<uint8_t>& image, int count, int length, int lineStep, int pixelStep, int radius)
{
    std::vector<uint8_t> line(length);
    for (int index = 0; index < count; ++index)
    {
        uint8_t* start = image.data() + index * lineStep;
        for (int pass = 0; pass < 3; ++pass)
        {
            int sum = 0;
            for (int at = 0; at < length; ++at)
                line[at] = start[at * pixelStep];
            for (int at = -radius; at < length; ++at)
            {
                sum += at + radius < length ? line[at + radius] : 0;
                sum -= at - radius - 1 >= 0 ? line[at - radius - 1] : 0;
                if (at >= 0)
                    start[at * pixelStep] = static_cast<uint8_t>(sum / (2 * radius + 1));
            }
        }
    }
}

void Blur(Coverage& drawn, float blur)
{
    const int radius = std::max(static_cast<int>(std::lround(blur / 2)), 1);
    const int margin = radius * 3;
    Coverage soft{drawn.width + 2 * margin, drawn.height + 2 * margin, drawn.left - margin, drawn.top + margin, {}};
    soft.pixels.resize(static_cast<size_t>(soft.width) * soft.height);
    for (int row = 0; row < drawn.height; ++row)
        std::copy_n(drawn.pixels.data() + row * drawn.width, drawn.width, soft.pixels.data() + (row + margin) * soft.width + margin);
    BlurLines(soft.pixels, soft.height, soft.width, soft.width, 1, radius);
    BlurLines(soft.pixels, soft.width, soft.height, 1, soft.width, radius);
    drawn = std::move(soft);
}

// Places a glyph in the atlas; returns false if the atlas is full. Leaves one pixel free between glyphs, so that they don't bleed into each
// other when the texture is filtered.
bool Place(const Coverage& drawn, Image& image)
{
    if (rowX + drawn.width + 1 > GlyphAtlas::Width)
    {
        rowY += rowHeight;
        rowX = rowHeight = 0;
    }
    if (drawn.width >= GlyphAtlas::Width || rowY + drawn.height + 1 > GlyphAtlas::Height)
        return false;

    image = {rowX, rowY, drawn.width, drawn.height, drawn.left, drawn.top};
    rowX += drawn.width + 1;
    rowHeight = std::max(rowHeight, drawn.height + 1);
    GlyphAtlas::Drawn& whole = waiting.emplace_back(GlyphAtlas::Drawn{image.x, image.y, drawn.width + 1, drawn.height + 1, {}});
    whole.pixels.resize(static_cast<size_t>(whole.width) * whole.height);
    for (int row = 0; row < drawn.height; ++row)
        std::copy_n(drawn.pixels.data() + row * drawn.width, drawn.width, whole.pixels.data() + row * whole.width);
    return true;
}
}

const Image& GlyphAtlas::Find(Look look)
{
    look.pixels = std::round(look.pixels * 4) / 4;
    look.outline = std::round(look.outline * 4) / 4;
    look.blur = std::round(look.blur);
    const auto [found, isNew] = images.try_emplace(look);
    if (isNew)
    {
        Coverage drawn = Draw(look);
        if (look.blur > 0 && !drawn.pixels.empty())
            Blur(drawn, look.blur);
        if (!drawn.pixels.empty() && !Place(drawn, found->second))
            isFull = true;
    }
    return found->second;
}

std::vector<GlyphAtlas::Drawn> GlyphAtlas::TakeDrawn()
{
    return std::exchange(waiting, {});
}

void GlyphAtlas::MakeRoom()
{
    if (!isFull)
        return;
    isFull = false;
    images.clear();
    rowX = rowY = rowHeight = 0;
    waiting.assign(1, {0, 0, Width, Height, std::vector<uint8_t>(static_cast<size_t>(Width) * Height)});    // clears the whole texture
}
