#pragma once

#include "engine/objects/World.h"

// Hangs the figures into the sky when the scene is made.
class ConstellationsGenerator : public Component
{
public:
    static Ref<ConstellationsGenerator> instance;

    bool isReady = false;

    Object* GetConstellationTransform(std::string_view id) const;    // of an opened one

protected:
    void OnCreate() override;
};
