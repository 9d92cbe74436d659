#include "engine/ui/UIPool.h"

#include "engine/base/MyDebug.h"
#include "engine/layout/Layout.h"

LAYOUT(UIPool);

namespace
{
// Marks an object that belongs to the pool.
struct PooledItem : Component
{
    std::string layout;    // the layout from which the item was created
    bool isInUse = true;
};
}

UIPool* UIPool::Get()
{
    if (!instance)
        World::Create("UIPool")->AddComponent<UIPool>();
    return instance.Get();
}

void UIPool::OnCreate()
{
    if (!instance)
        instance = this;
}

Object* UIPool::Spawn(Object* parent, std::string_view itemTemplate)
{
    std::vector<Ref<Object>>& idle = _idle[std::string(itemTemplate)];
    Object* item = nullptr;
    while (!item && !idle.empty())
    {
        item = idle.back().Get();
        idle.pop_back();
    }
    if (item)
        item->AttachTo(parent);
    else if ((item = Layout::Create(itemTemplate, parent)))
        item->AddComponent<PooledItem>()->layout = itemTemplate;
    if (!item)
    {
        MyDebug::LogError("> UIPool::Spawn: cannot create an item without the layout file " + std::string(itemTemplate) + ".xml");
        return nullptr;
    }

    item->GetComponent<PooledItem>()->isInUse = true;
    item->name = itemTemplate;
    item->layer = parent->layer;
    item->SetLocalPosition(Vector3(0));
    item->SetLocalRotation(Quaternion(1, 0, 0, 0));
    item->SetLocalScale(1);
    item->SetActive(false);
    item->SetActive(true);
    return item;
}

void UIPool::Despawn(Object* item)
{
    auto* pooled = item ? item->GetComponent<PooledItem>() : nullptr;
    if (!pooled || !std::exchange(pooled->isInUse, false))
        return;
    item->SetActive(false);
    item->AttachTo(Owner());
    _idle[pooled->layout].emplace_back(item);
}
