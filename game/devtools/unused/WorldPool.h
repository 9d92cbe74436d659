#pragma once

#include "engine/layout/Layout.h"

// A place for things of the world that outlive a scene.
class WorldPool : public Component
{
public:
    static Ref<WorldPool> instance;

protected:
    void OnCreate() override;
};
