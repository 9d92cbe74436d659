#include "engine/input/Screen.h"
#include "engine/picture/Picture.h"
#include "engine/ui/InterfaceTest.h"

// The right colours in the right places: a black screen or a lost title must never pass.
TEST_F(InterfaceTest, ThePopupCardLooksAsItShould)
{
    ASSERT_TRUE(Picture::Open());
    Screen::Resize(540, 960);
    Layout::Create("InterfaceLook");
    Advance(0.1);
    Picture::SetDrawing(true);
    Advance(1 / 60.0);
    const Image image = Picture::Take();
    Picture::SetDrawing(false);

    // The mean over a few units around a point of the canvas.
    const auto colourAt = [&](Vector2 point, float reach)
    {
        const Vector2 low = Canvas::ToScreen(point - reach), high = Canvas::ToScreen(point + reach);
        Vector3 sum(0);
        float count = 0;
        for (int y = static_cast<int>(low.y); y <= static_cast<int>(high.y); ++y)
            for (int x = static_cast<int>(low.x); x <= static_cast<int>(high.x); ++x, ++count)
                sum += Vector3(image.At(x, y)) / 255.0f;
        return sum / count;
    };

    struct Case
    {
        const char* what;
        Vector2 point;
        float reach;
        const char* colour;
    };

    for (const Case& c :
         {Case{"card", {0, 450}, 4, "card"}, Case{"its edge", {0, -667}, 2, "cardEdge"}, Case{"title plate", {-90, 630}, 4, "title"},
          Case{"title", {0, 630}, 20, "#A0A8EA"}, Case{"close button", {430, 630}, 3, "close"}, Case{"chosen tab", {-400, 497}, 4, "spend"},
          Case{"row", {120, 330}, 4, "row"}, Case{"button", {210, 335}, 4, "go"}, Case{"unavailable", {210, -97}, 4, "unavailable"},
          Case{"picture", {-350, 340}, 6, "#FFE2B5"}, Case{"name", {-180, 351}, 14, "#C8C7D0"}, Case{"behind", {-510, -760}, 4, "#070A1C"}})
    {
        const Colour expected = Colour::Of(c.colour);
        const Vector3 seen = colourAt(c.point, c.reach);
        EXPECT_LT(glm::distance(seen, Vector3(expected.red, expected.green, expected.blue)), 0.16f)
            << c.what << " " << glm::to_string(seen * 255.0f);
    }
    Screen::Resize(1080, 1920);
}
