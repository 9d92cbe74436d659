#include "engine/picture/Picture.h"

#include "engine/input/Screen.h"
#include "engine/layout/Colour.h"
#include "engine/objects/WorldTest.h"

namespace
{
// Draws a small screen without any display.
class PictureTest : public WorldTest
{
protected:
    PictureTest()
    {
        EXPECT_TRUE(Picture::Open());
        Screen::Resize(270, 480);
    }

    ~PictureTest() override
    {
        Screen::Resize(1080, 1920);
        Picture::SetDrawing(false);    // for the tests after this one
    }

    Image Shoot()
    {
        Picture::SetDrawing(true);
        Advance(1 / 60.0);
        return Picture::Take();
    }

    void Show(std::string layout)
    {
        Content::Provide("layouts/Shown.xml", std::move(layout));
        ASSERT_TRUE(::Layout::Create("Shown"));
    }
};

void ExpectColour(const glm::u8vec4& pixel, const Colour& expected)
{
    const Vector3 difference = Vector3(pixel) / 255.0f - Vector3(expected.red, expected.green, expected.blue);
    EXPECT_LT(glm::length(difference), 0.1f) << glm::to_string(pixel);
}
}

TEST_F(PictureTest, TheInterfaceIsDrawnWhereItLies)
{
    Show(R"(<Canvas><Box width="400" height="400" x="-200" y="600" colour="#FFF7EA"/></Canvas>)");
    const Image image = Shoot();
    ExpectColour(image.At(135 - 50, 240 + 150), Colour::Of("#FFF7EA"));
    ExpectColour(image.At(135 + 50, 240 - 150), Colour::Of("#000000"));
}

TEST_F(PictureTest, TheGardenHasItsColours)
{
    ASSERT_TRUE(::Layout::Create("GardenLook"));
    const Image image = Shoot();
    ExpectColour(image.At(135, 470), Colour::Of("#15183E"));    // sky
    ExpectColour(image.At(200, 12), Colour::Of("#86C9B0"));     // grass
    ExpectColour(image.At(66, 200), Colour::Of("#E87A78"));     // the roof on the left
}
