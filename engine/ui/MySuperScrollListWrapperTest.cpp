#include "engine/ui/MySuperScrollListWrapper.h"

#include "engine/ui/Button.h"
#include "engine/ui/CenterOnChild.h"
#include "engine/ui/InterfaceTest.h"
#include "engine/ui/UIPool.h"

namespace
{
struct Row : Component
{
    int enabled = 0;

    void OnEnable() override { ++enabled; }
};

LAYOUT(Row);

// A scroll view of 400 × 900 units, and a list with rows 200 units high. The list creates nine items, and reuses them when it scrolls.
struct ScrollListTest : InterfaceTest
{
    ScrollListTest()
    {
        Content::Provide("layouts/TestRow.xml", R"xml(<Button width="400" height="200" class="Row"/>)xml");
        view = Make(R"xml(<ScrollView width="400" height="900"> <MySuperScrollListWrapper y="-50"/> </ScrollView>)xml")
                   ->GetComponent<ScrollView>();
        list = view->Owner()->GetComponentInChildren<MySuperScrollListWrapper>();
        list->SetRefreshCallback(
            [this](Object* go, int index)
            {
                shown[go] = index;
                refreshed.push_back(index);
            });
        list->SetClickCallback([this](Object*, int index) { clicked = index; });
    }

    std::vector<int> Refreshed()
    {
        std::ranges::sort(refreshed);
        return std::exchange(refreshed, {});
    }

    static std::vector<int> Range(int from, int to)
    {
        std::vector<int> range(to - from + 1);
        std::iota(range.begin(), range.end(), from);
        return range;
    }

    ScrollView* view;
    MySuperScrollListWrapper* list;
    std::map<Object*, int> shown;
    std::vector<int> refreshed;
    int clicked = -1;
};
}

TEST_F(ScrollListTest, ScrollingRefreshesOnlyTheReusedLines)
{
    list->SpawnNewList("TestRow", 100, 0);
    EXPECT_EQ(list->ItemSize(), 9);
    std::vector<int> expected = Range(0, 7);
    expected.push_back(99);
    EXPECT_EQ(Refreshed(), expected);

    view->MoveBy({0, 390});    // lines 1 to 7 still cover the view, so no line is reused
    EXPECT_EQ(Refreshed(), std::vector<int>());
    view->MoveBy({0, 200});
    EXPECT_EQ(Refreshed(), std::vector{8});
    for (const auto& [item, index] : shown)
        EXPECT_EQ(item->LocalPosition().y, -200.0f * static_cast<float>(index));

    Tap({0, 400});
    EXPECT_EQ(clicked, 3);
    list->RefreshSpecifiedItem(5);
    EXPECT_EQ(Refreshed(), std::vector{5});
    list->RefreshSpecifiedItem(50);
    EXPECT_EQ(Refreshed(), std::vector<int>());

    list->LocateSpecifiedItem(50);
    EXPECT_NEAR(view->Owner()->ToWorld(list->Owner()->LocalPosition() + Vector3(0, -50 * 200, 0)).y, 0, 0.01);
    Tap({0, 0});
    EXPECT_EQ(clicked, 50);
    list->LocateSpecifiedItem(99);
    EXPECT_NEAR(view->DragAmount().y, 1, 1e-4);
}

TEST_F(ScrollListTest, ThereIsOneVisibleItemForEachEntry)
{
    struct Case
    {
        int dataSize, perLine;
        std::vector<int> shown;
    };

    for (const Case& c : {Case{0, 1, {}}, Case{1, 1, {0}}, Case{2, 1, {0, 1}}, Case{7, 3, Range(0, 6)}, Case{4, 0, Range(0, 3)}})
    {
        list->maxPerLine = c.perLine;
        list->SpawnNewList("TestRow", c.dataSize, 0.5f);
        EXPECT_EQ(Refreshed(), c.shown);
        const auto active = list->Owner()->GetComponentsInChildren<Row>();
        EXPECT_EQ(active.size(), c.shown.size());
    }

    list->Resize(100);
    EXPECT_EQ(list->DataLineSize(), 100);
    list->Clear();
    EXPECT_TRUE(list->Owner()->Children().empty());

    list->SpawnNewList("NoSuchRow", 5, 0);
    list->LocateSpecifiedItem(2);    // does nothing, because there are no items
    EXPECT_EQ(list->ItemSize(), 0);
}

TEST_F(ScrollListTest, TheClosestEntrySnapsToTheMiddle)
{
    auto* centering = view->Owner()->AddComponent<CenterOnChild>();
    list->SpawnNewList("TestRow", 100, 0);
    Advance(0.1);
    std::vector<int> centered;
    centering->onCenter = [&](Object* entry) { centered.push_back(shown[entry]); };
    Drag({0, -300}, {0, 30}, 30);
    Advance(5);
    ASSERT_FALSE(centered.empty());
    EXPECT_NEAR(centering->CenteredObject()->Position().y, 0, 1);
    EXPECT_EQ(shown[centering->CenteredObject()], centered.back());

    view->restrictWithinPanel = false;
    for (int turn = 0; turn < 60; ++turn)    // as if the player kept turning the mouse wheel at the end of the list
    {
        view->ScrollBy({0, 1000});
        Advance(0.02);
    }
    Advance(2);
    EXPECT_EQ(centered.back(), 99);
    EXPECT_NEAR(centering->CenteredObject()->Position().y, 0, 1);
}

TEST_F(ScrollListTest, ThePoolResetsItemsBeforeTheyAreReused)
{
    Object* item = UIPool::Get()->Spawn(canvas, "TestRow");
    item->SetLocalPosition({5, 5, 5});
    item->SetLocalScale(3);
    item->layer = Layer::Photo;
    UIPool::Get()->Despawn(item);
    UIPool::Get()->Despawn(item);
    canvas->layer = Layer::UI;
    EXPECT_EQ(UIPool::Get()->Spawn(canvas, "TestRow"), item);
    EXPECT_NE(UIPool::Get()->Spawn(canvas, "TestRow"), item);
    EXPECT_EQ(item->LocalPosition(), Vector3(0));
    EXPECT_EQ(item->LocalScale(), Vector3(1));
    EXPECT_EQ(item->layer, Layer::UI);
    EXPECT_EQ(item->GetComponent<Row>()->enabled, 3);
    EXPECT_EQ(UIPool::Get()->Spawn(canvas, "NoSuchRow"), nullptr);
}
