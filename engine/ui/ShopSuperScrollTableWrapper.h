#pragma once

#include "engine/ui/ScrollView.h"

// A long list whose entries differ in size: each is as large as its content. Only a few items are created to show them; those that scroll
// out of view are reused at the other end.
//
//     <ScrollView width="940" height="1200"> <ShopSuperScrollTableWrapper id="wrapper" y="600" padding="20"/> </ScrollView>
//
//     wrapper->SetRefreshCallback([this](Object* go, int index) { go->GetComponent<ShopGoods>()->Init(_sections[index]); });
//     wrapper->SpawnNewList("ShopGoods", _sections.size(), 0);        0 shows the start, 1 shows the end
class ShopSuperScrollTableWrapper : public Component
{
public:
    using OnItemRefresh = std::function<void(Object* go, int dataIndex)>;

    int maxItemCount = 10;    // number of items to create; there must be enough to fill the view
    float padding = 0;        // gap between entries

    void SetRefreshCallback(OnItemRefresh callback) { _onItemRefresh = std::move(callback); }

    void SpawnNewList(std::string_view itemTemplate, int dataSize, int defaultProgress);
    void Resize(int size, int progress);    // call this when the data has changed; `progress` is 0 for the start or 1 for the end
    void Clear();                           // returns the items to UIPool, so that other lists can reuse them

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    // An item and the entry that it shows. Positions increase in the direction of scrolling: to the right or downwards.
    struct Item
    {
        Ref<Object> go;
        int dataIndex = 0;
        float place = 0;             // position in the list
        float begin = 0, end = 0;    // where its content begins and ends, relative to `place`
    };

    void Fill(Item& item, int dataIndex);
    void Place(Item& item, float place);
    void UpdateItems();

    ::ScrollView* View() const { return Owner()->GetComponentInParent<ScrollView>(); }

    std::deque<Item> _items;           // in the same order as the data
    std::vector<Ref<Object>> _idle;    // items that aren't needed, because the list is short
    int _dataSize = 0;
    OnItemRefresh _onItemRefresh;
};
