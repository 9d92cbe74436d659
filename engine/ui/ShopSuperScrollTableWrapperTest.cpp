#include "engine/ui/ShopSuperScrollTableWrapper.h"

#include "engine/ui/InterfaceTest.h"

// The gap between entries is the same at every scroll position.
TEST_F(InterfaceTest, EntriesOfAnyHeightHaveTheSameGap)
{
    Content::Provide("layouts/TallRow.xml", R"xml(<Box width="400" height="100" colour="row"/>)xml");
    auto* view =
        Make(R"xml(<ScrollView width="400" height="600"> <ShopSuperScrollTableWrapper padding="20" maxItemCount="8"/> </ScrollView>)xml")
            ->GetComponent<ScrollView>();
    auto* list = view->Owner()->GetComponentInChildren<ShopSuperScrollTableWrapper>();
    const auto heightOf = [](int index) { return 150.0f + 100.0f * static_cast<float>(index % 3); };
    std::map<int, Object*> shown;
    list->SetRefreshCallback(
        [&](Object* go, int index)
        {
            std::erase_if(shown, [&](const auto& one) { return one.second == go; });
            shown[index] = go;
            go->GetComponent<Widget>()->height = heightOf(index);
        });
    list->SpawnNewList("TallRow", 40, 0);

    const auto expectWhole = [&](const char* where)
    {
        float low = FLT_MAX, high = -FLT_MAX, before = 0;
        for (const auto& [index, go] : shown)
        {
            const Rect area = go->GetComponent<Widget>()->AreaOnCanvas();
            if (index != shown.begin()->first)
                EXPECT_NEAR(before - area.top, 20, 0.1) << where << " " << index;
            before = area.bottom;
            low = std::min(low, area.bottom);
            high = std::max(high, area.top);
        }
        EXPECT_GE(high, 299) << where;
        EXPECT_LE(low, -299) << where;
    };
    expectWhole("at its start");
    for (int step = 0; step < 60; ++step)
        view->MoveBy({0, 90});
    EXPECT_GT(shown.begin()->first, 10);
    expectWhole("further down");
    for (int step = 0; step < 30; ++step)
        view->MoveBy({0, -90});
    expectWhole("up again");
    shown.clear();
    list->Resize(3, 0);    // the list was in the middle, and now has an item for every entry
    view->MoveBy({0, 2000});
    view->RestrictWithinBounds(true);
    expectWhole("at the end of a short list");
    list->Resize(40, 1);
    EXPECT_EQ(shown.rbegin()->first, 39);
    expectWhole("at its end");
    list->Resize(0, 0);
    list->Clear();
}
