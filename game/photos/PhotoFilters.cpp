#include "game/photos/PhotoFilters.h"

#include "engine/render/PostEffect.h"

namespace
{
using enum CameraFilterType;

constexpr int firstOrder = 100;    // filters come after the camera's other effects, such as rain on the lens, whose order is 0

struct FilterEffect
{
    CameraFilterType type;
    std::string_view effect;
    std::string_view dark = "#000000", middle = "#808080", light = "#FFFFFF";
    Vector4 values{0};
};

// The effects of all filters. If a filter has several rows, its effects run in the order of the rows.
constexpr FilterEffect filterEffects[] = {
    {Color_GrayScale, "Colours.Moonlight", "#07090F", "#7C8190", "#FBFCFF"},
    {Color_Sepia, "Colours.OldLetter", "#4E3220", "#BC9868", "#FFF2D6"},
    {Film_ColorPerfection, "Colours.Cinema", "#04141C", "#7E8078", "#FFE9C4"},
    {Drawing_WaterColor, "Watercolour.Wobble", "", "", "", {1, 0.01, 0, 0}},
    {Drawing_WaterColor, "Watercolour.Paper", "", "", "#FFFAF0", {1, 0.1, 3, 0}},
    {Drawing_NewCellShading, "Drawn.PaperCut"},
    {Drawing_Lines, "Lines.Pencil", "#2E2E3A", "", "#FAFAF6"},
    {Drawing_Paper, "Drawn.Sketchbook", "#2E2B3A", "", "#FBF4E4"},
    {Drawing_BluePrint, "Drawn.BluePrint", "#123A7C", "#2A62B4", "#EAF4FF"},
    {Drawing_Crosshatch, "Drawn.Hatching", "#1E1C2A", "", "#FBF7EC"},
    {Drawing_EnhancedComics, "Drawn.Comic"},
    {Drawing_Halftone, "Cells.Newspaper", "#26231F", "", "#EDE6D4"},
    {Drawing_Manga4, "Drawn.InkWash", "#14151A", "#C2362B", "#F6F0E0"},
    {Drawing_Manga_Color_Manga_Color, "Drawn.PictureBook", "#3E2A4A", "", "#FFF2D8"},
    {Drawing_Manga_Flash_Color, "Drawn.TaDa", "", "#FFD23F", "#FFFDF0"},
    {Drawing_Toon, "Drawn.Puppets", "#5E0F1E", "#C42A3C", "#F2C14E"},
    {Edge_Green, "Lines.Threads", "#020805", "#1D5A2C", "#A8FF5C", {0, 0.8, 0.35, 0}},
    {Edge_Red, "Lines.Threads", "#0A0202", "#7A1C08", "#FF6A2A", {0, 0.6, 0.6, 0}},
    {Edge_Blue, "Lines.Threads", "#010618", "#0C4A8C", "#58B4FF", {1, 0.2, 0.8, 0}},
    {Edge_Neon, "Lines.Neon", "#2A1848", "", "#FF5AD0"},
    {Edge_Golden, "Lines.Gold", "#2A0E2C", "#A8701E", "#FFE08A"},
    {Edge_Sigmoid, "Lines.Chalk", "#20382E", "", "#F4F4EC"},
    {Edge_Sobel, "Lines.Charcoal", "#1A1816", "", "#EFE8DA"},

    // In the Colours.Developed rows, the four numbers are saturation, brightness, grain and vignette.
    {BlueLagoon, "Colours.Developed", "#003A4C", "#3FA6A0", "#F2FFE4", {0.8, 0.5, 0, 0.1}},
    {BlueMoon, "Colours.Developed", "#080C30", "#4460B8", "#EAF2FF", {0.15, 0.6, 0, 0.3}},
    {RedWhite, "Colours.Developed", "#B4101E", "#F4606A", "#FFFFFF", {0, 1, 0, 0}},
    {NashVille, "Colours.Developed", "#2C2450", "#B08A78", "#FFE8C0", {0.8, 0.6, 0, 0.1}},
    {VintageYellow, "Colours.Developed", "#3C2A10", "#A88C3C", "#FFF0B8", {0.45, 0.6, 0.05, 0.4}},
    {GoldenPink, "Colours.Developed", "#5A2430", "#E08C6C", "#FFF0D0", {0.6, 0.7, 0, 0}},
    {DarkPink, "Colours.Developed", "#2A0424", "#A02468", "#FFC4DC", {0.3, 0.5, 0, 0.4}},
    {PopRocket, "Colours.Developed", "#100038", "#F02880", "#FFF060", {0.9, 0.4, 0, 0.2}},
    {RedSoftLight, "Colours.Developed", "#2C0C0C", "#B86448", "#FFE4B4", {0.75, 0.5, 0, 0.35}},
    {YellowSunSet, "Colours.Developed", "#38104C", "#F07838", "#FFF0A0", {0.5, 0.6, 0, 0.2}},
    {Walden, "Colours.Developed", "#143430", "#7C9C70", "#F4F4D0", {0.65, 0.6, 0, 0.2}},
    {WhiteShine, "Colours.Developed", "#6C7CA8", "#CCD8EC", "#FFFFFF", {1, 1, 0, 0}},
    {Fluo, "Colours.Developed", "#1C0064", "#20E0D0", "#FFB0F0", {0.5, 0.4, 0, 0.1}},
    {MarsSunRise, "Colours.Developed", "#3C1008", "#C05C30", "#C8E4F4", {0.1, 0.5, 0.04, 0.2}},
    {Amelie, "Colours.Developed", "#0C2C08", "#A08020", "#FFE890", {1.1, 0.6, 0, 0.4}},
    {BlueJeans, "Colours.Developed", "#1C2C4C", "#6C88AC", "#F0E8D4", {0.25, 0.5, 0.14, 0.1}},
    {NightVision, "Colours.Developed", "#041404", "#2C9C34", "#E0FFB0", {0, 1, 0.12, 0.8}},
    {BlueParadise, "Colours.Developed", "#141450", "#5C6CC0", "#FFD8D0", {0.7, 0.5, 0, 0.1}},

    {FX_Dot_Circle, "Cells.Confetti", "#6A6288"},
    {FX_superDot, "Cells.Buttons", "#241C30"},
    {FX_Hexagon_Black, "Cells.Honeycomb", "#2A1404", "", "#FFC23C"},
    {FX_InverChromiLum, "Colours.OtherSide", "#182030", "#8C8494", "#FFF4E4"},
    {Glow_Glow, "Shine.Halo", "", "", "#BFD4FF"},
    {Glow_Glow_Color, "Shine.Dream", "#FFFFFF", "#F4B8E0", "#A8B4F8"},
    {FX_Spot, "Shine.Spotlight", "#1E2038", "", "#FFF2CC"},
    {Broken_Screen, "Elsewhere.Cracks"},
    {Broken_Spliter, "Elsewhere.Strips"},
    {FX_Mirror, "Elsewhere.StillWater", "", "", "#9CC8F0"},
};

PostEffect& FindOrAdd(Object& camera, std::string_view effect)
{
    for (PostEffect* made : camera.GetComponents<PostEffect>())
        if (made->effect == effect)
            return *made;
    auto* added = camera.AddComponent<PostEffect>();
    added->effect = effect;
    return *added;
}
}

void PhotoFilters::Enable(Object& camera, CameraFilterType type, bool isOn)
{
    int nextOrder = firstOrder;
    for (const FilterEffect& filter : filterEffects)
    {
        if (filter.type != type)
            continue;
        PostEffect& effect = FindOrAdd(camera, filter.effect);
        effect.dark = Colour::Of(filter.dark);
        effect.middle = Colour::Of(filter.middle);
        effect.light = Colour::Of(filter.light);
        effect.values = filter.values;
        effect.order = nextOrder++;
        effect.SetEnabled(isOn);
    }
}
