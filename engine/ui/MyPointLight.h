#pragma once

#include "engine/objects/World.h"

// The light in the shop popup. It starts out hidden, and the popup shows it shortly after opening.
class MyPointLight : public Component
{
public:
    static inline Ref<MyPointLight> instance;

protected:
    void OnCreate() override;
    void OnStart() override;
};
