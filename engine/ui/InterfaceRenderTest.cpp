#include "engine/input/Screen.h"
#include "engine/render/Renderer.h"
#include "engine/ui/InterfaceTest.h"

namespace
{
class InterfaceRenderTest : public InterfaceTest
{
protected:
    InterfaceRenderTest()
    {
        EXPECT_TRUE(Renderer::Open());
        Screen::Resize(540, 960);
    }

    ~InterfaceRenderTest() override
    {
        Renderer::SetDrawing(false);    // later tests don't need images
        Screen::Resize(1080, 1920);
    }

    // Draws a frame, and keeps its image for ExpectColour.
    void Shoot()
    {
        Advance(0.1);
        Renderer::SetDrawing(true);
        Advance(1 / 60.0);
        _image = Renderer::Capture();
    }

    // Checks the average colour of a square on the canvas. Its centre is `point`, and it extends `reach` units to each side. `colour` is
    // the expected colour, as a name or a hex value.
    void ExpectColour(const char* what, Vector2 point, float reach, const char* colour)
    {
        const Vector2 low = Canvas::ToScreen(point - reach), high = Canvas::ToScreen(point + reach);
        Vector3 sum(0);
        float count = 0;
        for (int y = static_cast<int>(low.y); y <= static_cast<int>(high.y); ++y)
            for (int x = static_cast<int>(low.x); x <= static_cast<int>(high.x); ++x, ++count)
                sum += Vector3(_image.At(x, y)) / 255.0f;
        const Colour expected = Colour::Of(colour);
        EXPECT_LT(glm::distance(sum / count, Vector3(expected.red, expected.green, expected.blue)), 0.16f)
            << what << ": expected " << colour << ", found " << glm::to_string(sum / count * 255.0f);
    }

private:
    Image _image;
};
}

// Checks many points, so that the test fails if the screen is black or if even one part is missing.
TEST_F(InterfaceRenderTest, APopupShowsAllItsParts)
{
    Layout::Create("InterfacePreview");
    Shoot();
    ExpectColour("card", {-470, -400}, 4, "card");
    ExpectColour("edge of the card", {0, -907}, 2, "cardEdge");
    ExpectColour("title plate", {-110, 160}, 4, "title");
    ExpectColour("title", {0, 160}, 20, "#A0A8EA");
    ExpectColour("close button", {430, 160}, 3, "close");
    ExpectColour("chosen tab", {-400, 42}, 4, "spend");
    ExpectColour("row", {120, -120}, 4, "row");
    ExpectColour("button", {210, -115}, 4, "go");
    ExpectColour("unavailable button", {210, -331}, 4, "unavailable");
    ExpectColour("island", {0, 300}, 20, "#7CD09A");
    ExpectColour("background", {-510, -760}, 4, "#070A1C");
}

TEST_F(InterfaceRenderTest, ModelsAreOrderedAndClippedLikeOtherWidgets)
{
    Make(R"xml(<Box width="1000" height="1000">
        <Panel width="400" height="400">
            <ModelViewport height="800"> <Model model="GardenGround" angles="-90 0 0" scale="100"/> </ModelViewport>
            <Box x="100" width="100" height="100" colour="heart"/>
        </Panel>
        <ModelViewport x="350" width="200" height="200"> <Model model="GardenGround" tint="#FF4040" angles="-90 0 0" scale="100"/> </ModelViewport>
    </Box>)xml");
    for (const bool hasSamples : {true, false})
    {
        Renderer::SetResolution({.hasSamples = hasSamples});
        Shoot();
        ExpectColour("model", {-100, 0}, 20, "#8FD2A5");
        ExpectColour("box in front of the model", {100, 0}, 20, "heart");
        ExpectColour("outside the panel", {0, 300}, 20, "white");
        ExpectColour("model in the second viewport", {350, 0}, 20, "#8F362A");
    }
    Renderer::SetResolution({});
}

TEST_F(InterfaceRenderTest, ModelsAreVisibleInVeryManyViewportsAtOnce)
{
    for (int i = 0; i < 40; ++i)
        Make(
            R"xml(<ModelViewport width="1000" height="1000"> <Model model="GardenGround" angles="-90 0 0" scale="100"/> </ModelViewport>)xml");
    Shoot();
    ExpectColour("model", {0, 0}, 20, "#8FD2A5");
}

TEST_F(InterfaceRenderTest, AModelIsVisibleBehindATranslucentBox)
{
    Make(R"xml(<ModelViewport width="400" height="400"> <Model model="GardenGround" angles="-90 0 0" scale="100"/> </ModelViewport>)xml");
    auto* box = Make(R"xml(<Box width="4000" height="5000" colour="heart"/>)xml")->GetComponent<Widget>();
    for (const auto& [alpha, colour] : {std::pair(1.0f, "heart"), {0.1f, "#98C89F"}})
    {
        box->alpha = alpha;
        Shoot();
        ExpectColour("model", {0, 0}, 20, colour);
    }
}

TEST_F(InterfaceRenderTest, TheTutorialMaskLeavesAHole)
{
    Make(R"xml(<Box colour="white"> <TutorialMask colour="night" size="300 300" corner="150" hole="200 300"/> </Box>)xml");
    Shoot();
    ExpectColour("inside the hole", {200, 300}, 40, "white");
    ExpectColour("beside the hole", {200, 100}, 20, "night");
    ExpectColour("corner of the hole", {60, 440}, 4, "night");
}
