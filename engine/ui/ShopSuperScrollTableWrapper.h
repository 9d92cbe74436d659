#pragma once

#include "engine/ui/ScrollView.h"

// A long list whose entries differ in size: each takes the room of what it shows. Only a few items go round; who leaves the view comes in again at the other end.
//
//     <ScrollView width="940" height="1200"> <ShopSuperScrollTableWrapper id="wrapper" y="600" padding="20"/> </ScrollView>
//
//     wrapper->SetRefreshCallback([this](Object* go, int index) { go->GetComponent<ShopGoods>()->Init(_sections[index]); });
//     wrapper->SpawnNewList("ShopGoods", _sections.size(), 0);        0 begins at its start, 1 at its end
class ShopSuperScrollTableWrapper : public Component
{
public:
    using OnItemRefresh = std::function<void(Object* go, int dataIndex)>;

    int maxItemCount = 10;
    float padding = 0;    // between two entries

    void SetRefreshCallback(OnItemRefresh callback) { _onItemRefresh = std::move(callback); }

    void SpawnNewList(std::string_view itemTemplate, int dataSize, int defaultProgress);
    void Resize(int size, int progress);    // the data has changed
    void Clear();

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    struct Item
    {
        Ref<Object> go;
        int dataIndex = 0;
        float place = 0;             // along the list, as all that follows
        float begin = 0, end = 0;    // of what it shows, from its place
    };

    void Fill(Item& item, int dataIndex);
    void Place(Item& item, float place);
    void UpdateItems();

    ::ScrollView* View() const { return Owner()->GetComponentInParent<ScrollView>(); }

    std::deque<Item> _items;    // in use, in the order of the data
    std::vector<Ref<Object>> _idle;
    int _dataSize = 0;
    OnItemRefresh _onItemRefresh;
};
