#pragma once

#include "engine/objects/World.h"

// A pool of list items. A screen opens faster if it reuses items instead of creating them. Unused items are inactive children of the pool.
class UIPool : public Component
{
public:
    static inline Ref<UIPool> instance;
    static UIPool* Get();    // creates the pool if the scene has none

    // Returns a reused or new item with this layout, or nullptr if there is no such layout. Its position, rotation and scale are reset, and
    // its components receive OnEnable. Everything else, such as its texts, may still be as it was when the item was last used.
    Object* Spawn(Object* parent, std::string_view itemTemplate);
    void Despawn(Object* item);    // returns an item to the pool

protected:
    void OnCreate() override;

private:
    std::map<std::string, std::vector<Ref<Object>>, std::less<>> _idle;    // unused items, by layout
};
