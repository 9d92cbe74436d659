#pragma once

#include "engine/objects/World.h"

// The lamp of the shop view: dark until that view switches its object on.
class MyPointLight : public Component
{
public:
    static inline Ref<MyPointLight> instance;

protected:
    void OnCreate() override;
    void OnStart() override;
};
