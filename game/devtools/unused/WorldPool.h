#pragma once

#include "engine/layout/Layout.h"

// A parent for objects that must survive scene changes.
class WorldPool : public Component
{
public:
    static Ref<WorldPool> instance;

protected:
    void OnCreate() override;
};
