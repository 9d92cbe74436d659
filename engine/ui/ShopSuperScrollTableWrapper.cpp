#include "engine/ui/ShopSuperScrollTableWrapper.h"

#include "engine/ui/UIPool.h"

LAYOUT(ShopSuperScrollTableWrapper, maxItemCount, padding);

void ShopSuperScrollTableWrapper::OnCreate()
{
    if (ScrollView* view = View())
        view->ListenClipMove(this, [this] { UpdateItems(); });
}

void ShopSuperScrollTableWrapper::OnDestroy()
{
    if (ScrollView* view = View())
        view->LeaveClipMove(this);
}

void ShopSuperScrollTableWrapper::SpawnNewList(std::string_view itemTemplate, int dataSize, int defaultProgress)
{
    Clear();
    for (int count = 0; count < maxItemCount; ++count)
        if (Object* item = UIPool::Get()->Spawn(Owner(), itemTemplate))
            _idle.emplace_back(item);
    Resize(dataSize, defaultProgress);
}

void ShopSuperScrollTableWrapper::Resize(int size, int progress)
{
    _dataSize = std::max(size, 0);
    for (const Item& item : std::exchange(_items, {}))
        _idle.push_back(item.go);
    const int count = std::min(_dataSize, static_cast<int>(_idle.size()));
    for (size_t place = 0; place < _idle.size(); ++place)
        _idle[place]->SetActive(static_cast<int>(place) < count);

    float place = 0;
    for (int index = 0; index < count; ++index)
    {
        Item& item = _items.emplace_back(Item{_idle[index]});
        Fill(item, (progress < 1 ? 0 : _dataSize - count) + index);
        Place(item, index == 0 ? 0 : place - item.begin);
        place = item.place + item.end + padding;
    }
    _idle.erase(_idle.begin(), _idle.begin() + count);

    if (ScrollView* view = View())
    {
        view->InvalidateBounds();
        view->restrictWithinPanel = true;    // the list now shows its start or its end, which the player can't scroll past
        view->SetDragAmount(progress < 1 ? 0 : 1, progress < 1 ? 0 : 1);
    }
}

void ShopSuperScrollTableWrapper::Fill(Item& item, int dataIndex)
{
    item.dataIndex = dataIndex;
    if (_onItemRefresh)
        _onItemRefresh(item.go.Get(), dataIndex);

    Rect bounds{FLT_MAX, FLT_MAX, -FLT_MAX, -FLT_MAX};
    for (const Widget* widget : item.go->GetComponentsInChildren<Widget>())
        if (!widget->IsFilling())
            bounds = bounds.Union(widget->AreaOnCanvas());
    const Vector3 low = item.go->ToLocal({bounds.left, bounds.bottom, 0}), high = item.go->ToLocal({bounds.right, bounds.top, 0});
    const bool isHorizontal = View() && View()->movement == ScrollView::Movement::Horizontal;
    item.begin = isHorizontal ? low.x : -high.y;
    item.end = isHorizontal ? high.x : -low.y;
}

void ShopSuperScrollTableWrapper::Place(Item& item, float place)
{
    const bool isHorizontal = View() && View()->movement == ScrollView::Movement::Horizontal;
    item.place = place;
    item.go->SetLocalPosition(isHorizontal ? Vector3(place, 0, 0) : Vector3(0, -place, 0));
}

void ShopSuperScrollTableWrapper::UpdateItems()
{
    if (_items.size() < 2 || static_cast<int>(_items.size()) == _dataSize)
        return;

    const Vector3 corner = Owner()->ToLocal(View()->WorldCorners()[1]);    // the top left corner of the view
    const float edge = View()->movement == ScrollView::Movement::Horizontal ? corner.x : -corner.y;
    bool hasMoved = false;
    while (_items.front().dataIndex > 0 && _items.front().place + _items.front().end > edge)
    {
        Item item = _items.back();
        _items.pop_back();
        const Item& next = _items.front();
        Fill(item, next.dataIndex - 1);
        Place(item, next.place + next.begin - padding - item.end);
        _items.push_front(item);
        hasMoved = true;
    }
    while (!hasMoved && _items.back().dataIndex < _dataSize - 1 && _items[1].place + _items[1].end < edge)
    {
        Item item = _items.front();
        _items.pop_front();
        const Item& last = _items.back();
        Fill(item, last.dataIndex + 1);
        Place(item, last.place + last.end + padding - item.begin);
        _items.push_back(item);
    }
    View()->InvalidateBounds();
    View()->restrictWithinPanel = _items.front().dataIndex == 0 || _items.back().dataIndex == _dataSize - 1;
}

void ShopSuperScrollTableWrapper::Clear()
{
    for (const Item& item : std::exchange(_items, {}))
        _idle.push_back(item.go);
    for (const Ref<Object>& item : std::exchange(_idle, {}))
        if (item)
            UIPool::Get()->Despawn(item.Get());
    _dataSize = 0;
}
