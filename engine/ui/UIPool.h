#pragma once

#include "engine/objects/World.h"

// Lends out rows and other items that screens show many of, so that opening a screen makes nothing anew. What came back waits below it, switched off.
class UIPool : public Component
{
public:
    static inline Ref<UIPool> instance;
    static UIPool* Get();    // makes one where the scene has none

    // An item of this layout, as new: at place zero, unturned, in its own size, enabled anew. Nothing when there is no such layout.
    Object* Spawn(Object* parent, std::string_view itemTemplate);
    void Despawn(Object* item);

protected:
    void OnCreate() override;

private:
    std::map<std::string, std::vector<Ref<Object>>, std::less<>> _idle;    // by layout
};
