/*
 * Fills a list with random entries, of which the scroll list shows the first dataSize. The rows
 * hold no data of their own: the refresh callback looks up the entry by row index, so sorting the
 * entries changes what each row has to show. The sort buttons share Sort, and differ only in the
 * order and the member they pass.
 */
#include "game/devtools/unused/PopupTestRecycleScroll.h"

#include "engine/base/Random.h"
#include "game/devtools/Workshop.h"
#include "game/ui/PopupManager.h"

LAYOUT(PopupTestRecycleScroll, dataSize, progress, input, OnNameSortButtonClick, OnNumSortButtonClick, OnAtkSortButtonClick,
       OnHpSortButtonClick, OnSearchButtonClick);
LAYOUT(TestRecycleScrollItem, nameLabel, numLabel, atkLabel, hpLabel);

static const bool isRegistered = Workshop::Add({.name = "Recycling list", .open = PopupManager::ShowByButton<PopupTestRecycleScroll>});

void PopupTestRecycleScroll::Init()
{
    for (int num = 0; num < 150; ++num)
    {
        // Names can repeat, but num is unique, which lets the search identify a single entry.
        const std::string name = "h" + std::to_string(Random::Range(0, 10000));
        const int atk = Random::Range(0, 1000);
        const int hp = Random::Range(0, 1000);
        _testRecycleScrollItemInfoList.push_back({name, num, atk, hp});
    }
    wrapper->SetRefreshCallback([this](Object* go, int index)
                                { go->GetComponent<TestRecycleScrollItem>()->Init(_testRecycleScrollItemInfoList[index]); });
    wrapper->SpawnNewList("TestRecycleScrollItem", dataSize, progress);
}

template <class Order, class Key>
void PopupTestRecycleScroll::Sort(Order order, Key key)
{
    // The sort is stable, so entries with equal keys keep their order from the previous sort.
    // Sorting by HP and then by attack leaves entries of equal attack ordered by HP.
    std::ranges::stable_sort(_testRecycleScrollItemInfoList, order, key);
    wrapper->Resize(dataSize);
    wrapper->LocateSpecifiedItem(0);
}

void PopupTestRecycleScroll::OnNameSortButtonClick()
{
    // Names are compared as text, so "h10" comes before "h9".
    Sort(std::less(), &TestRecycleScrollItemInfo::name);
}

void PopupTestRecycleScroll::OnNumSortButtonClick()
{
    Sort(std::less(), &TestRecycleScrollItemInfo::num);
}

void PopupTestRecycleScroll::OnAtkSortButtonClick()
{
    Sort(std::greater(), &TestRecycleScrollItemInfo::atk);
}

void PopupTestRecycleScroll::OnHpSortButtonClick()
{
    Sort(std::greater(), &TestRecycleScrollItemInfo::hp);
}

void PopupTestRecycleScroll::OnSearchButtonClick()
{
    int num = 0;
    const auto& list = _testRecycleScrollItemInfoList;
    // Scrolls only to entries that have a row. With the default dataSize of 30 and the entries
    // still in their first order, 29 is found at index 29 and scrolled to, but 30 is not. A number
    // that isn't in the list gives the end, index 150, and fails the same test.
    if (ParseValue(input->value, num))
        if (const auto found = std::ranges::find(list, num, &TestRecycleScrollItemInfo::num); found - list.begin() < dataSize)
            wrapper->LocateSpecifiedItem(static_cast<int>(found - list.begin()));
}

void TestRecycleScrollItem::Init(const TestRecycleScrollItemInfo& info)
{
    nameLabel->SetText(info.name);
    numLabel->SetText(std::to_string(info.num));
    atkLabel->SetText(std::to_string(info.atk));
    hpLabel->SetText(std::to_string(info.hp));
}
