#pragma once

#include "engine/ui/TextField.h"
#include "game/ui/ListPopup.h"

struct TestRecycleScrollItemInfo
{
    std::string name;
    int num = 0;
    int atk = 0;
    int hp = 0;
};

// A popup for testing lists that reuse their rows. It has 150 random entries, which can be sorted and searched, and shows the first
// `dataSize` of them.
class PopupTestRecycleScroll : public ListPopup
{
public:
    int dataSize = 30;
    float progress = 0;    // the initial scroll position, from 0 (top) to 1 (bottom)
    Ref<TextField> input;

    void Init();
    void OnNameSortButtonClick();
    void OnNumSortButtonClick();
    void OnAtkSortButtonClick();
    void OnHpSortButtonClick();
    void OnSearchButtonClick();

    void OnCloseButtonClick() override { Close(false); }

private:
    template <class Order, class Key>
    void Sort(Order order, Key key);

    std::vector<TestRecycleScrollItemInfo> _testRecycleScrollItemInfoList;
};

class TestRecycleScrollItem : public Component
{
public:
    Ref<Label> nameLabel, numLabel, atkLabel, hpLabel;

    void Init(const TestRecycleScrollItemInfo& info);
};
