#include "engine/objects/WorldTest.h"

namespace
{
struct Torch : Component
{
    float power = 1;
    std::string colour = "warm";
    Action onSwitch;
};

struct Screen : Component
{
    Ref<Torch> lamp;
    std::vector<Ref<Object>> rows;
    int page = 0;
    bool wasBoundWhenCreated = false;

    void Turn(int to) { page = to; }

    void OnCreate() override { wasBoundWhenCreated = lamp && !rows.empty(); }
};

struct PopupTorch : Screen
{
    bool isOpen = false;
};

LAYOUT(Torch, power, colour, onSwitch);
LAYOUT(Screen, lamp, rows, Turn);
LAYOUT(PopupTorch, isOpen);
}

using LayoutTest = WorldTest;

TEST_F(LayoutTest, SetsValuesElementsAndCallbacks)
{
    Content::Provide("styles/test.xml",
                     R"xml(<Styles><Torch power="2"/><Torch style="cool" colour="cold" power="5"/>
        <Torch style="cold" like="cool" power="2" finish="dull"><Object name="$label"/><Object name="$unsaid" tag="$finish"/></Torch></Styles>)xml");
    Content::Provide("layouts/PopupTorch.xml", R"xml(<Screen class="PopupTorch" isOpen="true">
        <Object x="5"><Torch id="lamp" y="3" style="cold" label="shade" onSwitch="Turn(7)"/></Object>
        <Object id="rows"/>
        <Object id="rows" active="false"/>
    </Screen>)xml");

    auto* screen = ::Create<PopupTorch>();
    EXPECT_TRUE(complaints.empty()) << complaints.front();
    EXPECT_TRUE(screen->isOpen);
    EXPECT_TRUE(screen->wasBoundWhenCreated);
    EXPECT_EQ(screen->rows.size(), 2u);
    EXPECT_EQ(screen->Owner()->GetComponents<Component>().size(), 1u);
    EXPECT_EQ(screen->lamp->colour, "cold");
    EXPECT_EQ(screen->lamp->power, 2);
    EXPECT_EQ(screen->lamp->Owner()->Position(), Vector3(5, 3, 0));
    EXPECT_TRUE(screen->lamp->Owner()->Child("shade"));
    screen->lamp->onSwitch();
    EXPECT_EQ(screen->page, 7);
    EXPECT_TRUE(screen->Owner()->Call("Turn") == false);
}

TEST_F(LayoutTest, AttributesReplaceOnlyTheirOwnPartOfANestedLayoutsTransform)
{
    Content::Provide("layouts/Smoke.xml", R"(<Object position="1 2 3" angles="0 0 20"/>)");
    Content::Provide("layouts/House.xml", R"(<Object> <Smoke y="5"/> </Object>)");
    const Object* smoke = Layout::Create("House")->Child("Smoke");
    EXPECT_EQ(smoke->LocalPosition(), Vector3(1, 5, 3));
    EXPECT_NEAR(smoke->LocalAngles().z, 20, 1e-3);
}

TEST_F(LayoutTest, ReportsTheLineOfEachError)
{
    Content::Provide("layouts/Broken.xml", R"xml(<Screen>
        <Torch id="lantern"/>
        <Torch power="strong"/>
        <Torch size="3"/>
        <Torch onSwitch="Explode"/>
        <Torch onSwitch="Turn(left)"/>
        <Lantern/>
        <Object id="lamp"/>
        <Chair class="Torch"/>
    </Screen>)xml");
    Content::Provide("layouts/Chair.xml", "<Object/>");

    Content::Provide("layouts/Egg.xml", "<Object> <Hen/> </Object>");
    Content::Provide("layouts/Hen.xml", "<Object>\n <Egg/> </Object>");

    std::map<std::string, std::vector<int>> lines;
    for (const LayoutProblem& problem : Layout::CheckAll())
        lines[problem.file].push_back(problem.line);
    EXPECT_EQ(lines["Broken"], (std::vector{2, 3, 4, 5, 6, 7, 8, 9}));
    EXPECT_EQ(lines["Hen"], std::vector{2});    // Egg contains Hen, so Hen can't contain Egg
}

TEST_F(LayoutTest, ReportsNothingButASyntaxErrorInAStyleFile)
{
    Content::Provide("styles/broken.xml", "<Styles>\n <Torch style=\"cool\">\n</Styles>");
    Content::Provide("layouts/Lamp.xml", R"(<Torch style="warm"/>)");
    const std::vector<LayoutProblem> problems = Layout::CheckAll();
    ASSERT_EQ(problems.size(), 1u);
    EXPECT_EQ(problems[0].file, "broken");
    EXPECT_EQ(problems[0].line, 3);
}
