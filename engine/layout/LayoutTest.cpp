#include "engine/objects/WorldTest.h"

namespace
{
struct Lamp : Component
{
    float power = 1;
    std::string colour = "warm";
    Action onSwitch;
};

struct Screen : Component
{
    Ref<Lamp> lamp;
    std::vector<Ref<Object>> rows;
    int page = 0;
    bool wasBoundWhenCreated = false;

    void Turn(int to) { page = to; }

    void OnCreate() override { wasBoundWhenCreated = lamp && !rows.empty(); }
};

struct PopupLamp : Screen
{
    bool isOpen = false;
};

LAYOUT(Lamp, power, colour, onSwitch);
LAYOUT(Screen, lamp, rows, Turn);
LAYOUT(PopupLamp, isOpen);
}

using LayoutTest = WorldTest;

TEST_F(LayoutTest, BindsElementsAndOperations)
{
    Content::Provide("styles/test.xml",
                     R"xml(<Styles><Lamp power="2"/><Lamp style="cool" colour="cold" power="5"/>
        <Lamp style="cold" like="cool" power="2" finish="dull"><Object name="$label"/><Object name="$unsaid" tag="$finish"/></Lamp></Styles>)xml");
    Content::Provide("layouts/PopupLamp.xml", R"xml(<Screen class="PopupLamp" isOpen="true">
        <Object x="5"><Lamp id="lamp" y="3" style="cold" label="shade" onSwitch="Turn(7)"/></Object>
        <Object id="rows"/>
        <Object id="rows" active="false"/>
    </Screen>)xml");

    auto* screen = ::Create<PopupLamp>();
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

TEST_F(LayoutTest, ReportsWhatDoesNotBind)
{
    Content::Provide("layouts/Broken.xml", R"xml(<Screen>
        <Lamp id="lantern"/>
        <Lamp power="strong"/>
        <Lamp size="3"/>
        <Lamp onSwitch="Explode"/>
        <Lantern/>
        <Object id="lamp"/>
    </Screen>)xml");

    std::vector<int> lines;
    for (const LayoutProblem& problem : Layout::CheckAll())
        if (problem.file == "Broken")
            lines.push_back(problem.line);
    EXPECT_EQ(lines, (std::vector{2, 3, 4, 5, 6, 7}));
}
