#include "engine/render/Renderer.h"

#include "engine/input/Screen.h"
#include "engine/layout/Colour.h"
#include "engine/objects/WorldTest.h"
#include "engine/render/ImageTest.h"
#include "engine/render/Models.h"
#include "engine/render/ObjectFade.h"
#include "engine/render/PostEffect.h"
#include "engine/render/Stars.h"
#include "engine/render/Water.h"
#include "engine/ui/Box.h"

#include <epoxy/gl.h>
#include <regex>

namespace
{
// A fixture that renders off-screen, at a low resolution.
class RendererTest : public WorldTest
{
protected:
    RendererTest()
    {
        EXPECT_TRUE(Renderer::Open());
        Screen::Resize(270, 480);
    }

    ~RendererTest() override
    {
        Screen::Resize(1080, 1920);
        Renderer::SetDrawing(false);    // the tests that follow needn't render anything
    }

    Image Shoot()    // renders the next frame and returns its image
    {
        Renderer::SetDrawing(true);
        Advance(1 / 60.0);
        return Renderer::Capture();
    }

    void Show(std::string layout)    // creates the objects of a layout, given as XML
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

// Returns the number of shader programs that exist in the OpenGL context.
auto CountPrograms()
{
    return std::ranges::count_if(std::views::iota(1u, 1000u), [](GLuint name) { return glIsProgram(name); });
}
}

TEST_F(RendererTest, TheInterfaceIsDrawnAtItsPosition)
{
    Show(R"(<Canvas><Box width="400" height="400" x="-200" y="600" colour="#FFF7EA"/></Canvas>)");
    const Image image = Shoot();
    ExpectColour(image.At(135 - 50, 240 + 150), Colour::Of("#FFF7EA"));
    ExpectColour(image.At(135 + 50, 240 - 150), Colour::Of("#000000"));
}

TEST_F(RendererTest, PostEffectsChangeTheWorldInTheirOrderButNotTheInterface)
{
    Content::Provide("effects/Invert.glsl", "vec3 Change(vec2 at) { return 1.0 - Picture(at); }");
    Content::Provide("effects/Scale.glsl", "vec3 Change(vec2 at) { return Picture(at) * values.xyz; }");
    Show(R"(<Object> <Camera/> <PostEffect effect="Scale" values="1 0.5 0 0" order="1"/> <PostEffect effect="Invert"/>
            <Atmosphere skyTop="#000000" skyMiddle="#000000" skyHorizon="#000000"/> <Canvas><Box width="100" height="100" colour="#00FF00"/></Canvas> </Object>)");
    const Image image = Shoot();
    ExpectColour(image.At(135, 20), Colour::Of("#FF8000"));
    ExpectColour(image.At(135, 240), Colour::Of("#00FF00"));
    ExpectColour(Renderer::CaptureWorld().At(135, 240), Colour::Of("#FF8000"));
    EXPECT_EQ(Renderer::CaptureWorld(540).size, glm::ivec2(540, 960));    // larger than the test's screen
}

TEST_F(RendererTest, EveryPostEffectCompilesAndUnusedOnesAreFreed)
{
    ASSERT_FALSE(Content::List("effects/").empty());
    World::Create("Camera")->AddComponent<Camera>();
    Shoot();
    const auto before = CountPrograms();
    auto* effect = World::Create("Effect")->AddComponent<PostEffect>();
    const std::regex look(R"(vec3 (\w+)\(vec2 at\))");
    for (const std::string& file : Content::List("effects/"))
    {
        const std::string text = *Content::Read(file);
        for (std::sregex_iterator found(text.begin(), text.end(), look), end; found != end; ++found)
        {
            effect->effect = std::filesystem::path(file).stem().string() + "." + found->str(1);
            Shoot();
            EXPECT_TRUE(complaints.empty()) << effect->effect << ": " << complaints.front();
            complaints.clear();
        }
    }
    EXPECT_LT(CountPrograms(), before + 5);
}

// A red house stands behind the water. Only the reflection of the house can make the water redder.
TEST_F(RendererTest, WaterReflectsTheWorldOnlyIfLayersAreMirrored)
{
    Show(R"(<Object> <Camera position="0 3 -9" angles="18 0 0"/> <Atmosphere/>
            <Model name="Water" model="IslandWater" class="Water" position="-10 0.2 0" height="-0.2"/> <Model model="RedHouse" position="0 0 4" angles="0 180 0" scale="1.5"/> </Object>)");
    const auto redness = [&]
    {
        const Image image = Shoot();
        int red = 0;
        for (int x = 0; x < 270; ++x)
            for (int y = 60; y < 240; ++y)
                red += image.At(x, y).r - image.At(x, y).b;
        return red;
    };
    const int before = redness();
    FindObject("Water")->GetComponent<Water>()->mirrored = {~0u};
    EXPECT_GT(redness(), before + 20'000);
}

// Renders the outline of a house against the sky with each kind of anti-aliasing, and compares the images.
TEST_F(RendererTest, EdgesLookTheSameWithMultisamplingAndWithTheFilter)
{
    Show(R"(<Object> <Camera position="0 1 -6"/> <Atmosphere/> <Model model="RedHouse" angles="0 20 8"/> </Object>)");
    const Image sampled = Shoot();
    Renderer::SetResolution({.share = 1, .hasSamples = false});
    const Image filtered = Shoot();
    Renderer::SetResolution({});
    constexpr int tolerated = 50;    // pixels; an image without any anti-aliasing would differ in 229
    EXPECT_LT(CountDifferentPixels(sampled, filtered, 100), tolerated);
}

// The mesh of StaticModels is at first too small for 400 houses, so it must be rebuilt. Then the camera moves closer, so the houses in the
// mesh must be replaced by more detailed ones.
TEST_F(RendererTest, ModelsLookTheSameInTheStaticMesh)
{
    std::string houses;
    for (int house = 0; house < 400; ++house)
        houses +=
            "<Model model=\"RedHouse\" position=\"" + std::to_string(house % 20 * 5 - 50) + " 0 " + std::to_string(house / 20 * 5) + "\"/>";
    Show("<Object> <Camera position=\"0 30 -40\" angles=\"25 0 0\"/> <Atmosphere/> <Object name=\"Houses\">" + houses +
         "</Object> </Object>");
    const auto rest = [this]
    {
        for (int frame = 0; frame < 60; ++frame)
            Shoot();
        return Shoot();
    };
    const Image afar = Shoot();
    EXPECT_LT(CountDifferentPixels(afar, rest(), 60), 50);
    Camera::Main()->Owner()->SetPosition({0, 4, -8});
    const Image nearby = rest();
    FindObject("Houses")->SetPosition({});    // counts as movement, so the houses are drawn without the static mesh
    EXPECT_LT(CountDifferentPixels(Shoot(), nearby, 60), 50);
}

TEST_F(RendererTest, ASceneGetsItsModelsAgainWhenItIsLoadedAgain)
{
    Content::Provide("layouts/Shown.xml", R"(<Object> <Model model="RedHouse"/> </Object>)");
    static int uploads = 0;
    for (int load = 1; load <= 2; ++load)
    {
        while (Models::Prepare("Shown", [](const ModelData&) { ++uploads; }))
            ;
        EXPECT_EQ(uploads, load);
    }
}

TEST_F(RendererTest, AModelInTheStaticMeshCanBeReplaced)
{
    Show(R"(<Object> <Camera position="0 1 -6"/> <Atmosphere/> <Model name="House" model="RedHouse"/> </Object>)");
    for (int frame = 0; frame < 30; ++frame)
        Shoot();
    FindObject("House")->GetComponent<Model>()->SetModel("BlueHouse");
    const Image replaced = Shoot();
    FindObject("House")->SetPosition({});    // counts as movement, so the house is drawn without the static mesh
    EXPECT_EQ(CountDifferentPixels(replaced, Shoot()), 0);
}

TEST_F(RendererTest, NothingJumpsWhenTheSecondsInTheShadersStartAgain)
{
    Show(R"(<Object> <Camera position="0 3 -9"/> <Atmosphere/> <Stars name="Stars"/> <Model model="TreePink" sway="0.3"/>
            <Model model="IslandWater" class="Water" position="-10 0.2 0" height="-0.2"/> </Object>)");
    std::vector<Stars::Star> stars;
    for (int star = 0; star < 50; ++star)
        stars.push_back({.position = {star % 10 * 4 - 18, star / 10 * 4 + 10, 50}, .size = 2});
    FindObject("Stars")->GetComponent<Stars>()->Set(stars);
    Renderer::SetDrawing(true);
    constexpr double instant = 1e-4;    // seconds, too short to see any movement
    World::Frame(SceneUniforms::WavePeriod - std::fmod(Clock::Time(), SceneUniforms::WavePeriod) - instant);
    const Image before = Renderer::Capture();
    World::Frame(2 * instant);
    EXPECT_LT(CountDifferentPixels(before, Renderer::Capture()), 50);    // a visible jump would change more than a thousand pixels
}

TEST_F(RendererTest, StarsNeverTwinkleInStep)
{
    Show(R"(<Object> <Camera/> <Atmosphere skyTop="#000000" skyMiddle="#000000" skyHorizon="#000000"/>
            <Stars name="Stars" twinkle="1"/> </Object>)");
    std::vector<Stars::Star> stars;
    for (int star = 0; star < 300; ++star)
        stars.push_back({.position = {star % 20 - 10, star / 20 - 7, 25}, .size = 0.5f});
    FindObject("Stars")->GetComponent<Stars>()->Set(stars);
    Screen::Resize(135, 240);    // renders faster
    Renderer::SetDrawing(true);
    int darkest = INT_MAX, brightest = 0;
    for (double time = 0; time < SceneUniforms::WavePeriod; time += 3)
    {
        World::Frame(3);
        int light = 0;
        for (const glm::u8vec4& pixel : Renderer::Capture().pixels)
            light += pixel.g;
        darkest = std::min(darkest, light);
        brightest = std::max(brightest, light);
    }
    EXPECT_GT(darkest, brightest / 2);
}

// Models must not lose any triangles: small parts such as doors and hands would be the first to disappear.
TEST_F(RendererTest, ModelsKeepTheirDetailOnASmallScreenAndAtALowResolution)
{
    Show(R"(<Object> <Camera position="0 1 -14"/> <Atmosphere/> <Model model="RedHouse"/> </Object>)");
    const auto countTriangles = [this]
    {
        DrawCount::Take();
        Shoot();
        return DrawCount::Take().triangles;
    };
    const int small = countTriangles();
    Screen::Resize(1080, 1920);
    EXPECT_EQ(small, countTriangles());
    Renderer::SetResolution({.share = 0.5f});
    EXPECT_EQ(small, countTriangles());
    Renderer::SetResolution({});
}

TEST_F(RendererTest, ModelsInAModelViewportAreDrawnInFullDetail)
{
    Show(R"(<Canvas> <ModelViewport width="1000" height="1000"> <Model model="RedHouse" scale="150"/> </ModelViewport> </Canvas>)");
    DrawCount::Take();
    Shoot();
    EXPECT_GE(DrawCount::Take().triangles, static_cast<int>(FindComponent<Model>()->Data()->Triangles[0]));
}

// Behind a translucent card, the whole world is drawn. Behind an opaque card, fewer triangles are drawn, but the image around the card must
// stay the same.
TEST_F(RendererTest, TheWorldIsNotDrawnBehindAnOpaqueCard)
{
    Show(
        R"(<Object> <Camera position="0 1 -6"/> <Atmosphere/> <Model model="RedHouse" angles="0 20 8"/> <Model model="RedHouse" position="2 0 9" scale="0.2"/>
            <Canvas> <Panel width="1080" height="1500" softness="0 60"> <Box id="card" width="700" height="1300" corner="60"/> </Panel> </Canvas> </Object>)");
    Box& card = *FindObject("card")->GetComponent<Box>();
    for (const bool hasSamples : {true, false})
    {
        Renderer::SetResolution({.hasSamples = hasSamples});
        const auto shoot = [&](float alpha)
        {
            card.colour.alpha = alpha;
            DrawCount::Take();
            const Image image = Shoot();
            return std::pair(image, DrawCount::Take().triangles);
        };
        const auto [all, triangles] = shoot(0.99f);
        const auto [covered, fewer] = shoot(1);
        EXPECT_LT(fewer, triangles);
        EXPECT_EQ(CountDifferentPixels(all, covered), 0);
    }
    Renderer::SetResolution({});
}

TEST_F(RendererTest, ObjectFadeHidesEverythingAttachedToTheObject)
{
    Show(R"(<Object> <Camera position="0 1 -6"/> <Atmosphere/>
            <Object name="Somebody"> <Model model="RedHouse" scale="0.4"/> <Lamp position="-1 1 0"/> <Particles position="1 1 0" burst="9" life="9 9" size="1 1"/>
            <Line start="-1 2 0" end="1 2 0" width="0.2"/> <WorldCanvas y="3" scale="0.01"> <Box width="100" height="100"/> </WorldCanvas> </Object> </Object>)");
    Object& somebody = *FindObject("Somebody");
    somebody.SetActive(false);
    const Image without = Shoot();
    somebody.SetActive(true);
    EXPECT_GT(CountDifferentPixels(Shoot(), without), 3000);
    somebody.AddComponent<ObjectFade>()->amount = 1;
    EXPECT_EQ(CountDifferentPixels(Shoot(), without), 0);
}

// The wide line stands for a cloud, the left canvas for a name in the sky, and the right one for a speech bubble.
TEST_F(RendererTest, CloudsHideNamesInTheSkyButNoSpeechBubbles)
{
    Show(R"(<Object> <Camera/> <Line start="-9 0 20" end="9 0 20" width="9"/>
            <WorldCanvas layer="Sky" position="-8 0 50"> <Box width="8" height="8" colour="#FF0000"/> </WorldCanvas>
            <WorldCanvas position="8 0 50"> <Box width="8" height="8" colour="#FF0000"/> </WorldCanvas> </Object>)");
    const Image image = Shoot();
    ExpectColour(image.At(135 - 67, 240), Colour::Of("#FFFFFF"));
    ExpectColour(image.At(135 + 67, 240), Colour::Of("#FF0000"));
}

TEST_F(RendererTest, ACameraWithATargetDrawsToATexture)
{
    Show(
        R"(<Object> <Camera target="sky" targetSize="32 16"/> <Atmosphere skyTop="#FF0000" skyMiddle="#FF0000" skyHorizon="#FF0000"/> </Object>)");
    Shoot();
    ASSERT_TRUE(Renderer::CameraTexture("sky"));
    EXPECT_EQ(Renderer::CameraTexture("sky")->Size(), glm::ivec2(32, 16));
    ExpectColour(RenderTarget(Renderer::CameraTexture("sky"), nullptr).Read().At(16, 8), Colour::Of("#E60000"));
}

TEST_F(RendererTest, TheGardenHasTheExpectedColours)
{
    ASSERT_TRUE(::Layout::Create("GardenPreview"));
    const Image image = Shoot();
    ExpectColour(image.At(135, 470), Colour::Of("#15183E"));    // sky
    ExpectColour(image.At(40, 12), Colour::Of("#86C9B0"));      // grass
    ExpectColour(image.At(66, 200), Colour::Of("#FA8E80"));     // the roof on the left
}
