#pragma once

#include "engine/objects/World.h"

// Adds all constellations to the sky when the scene is created.
class ConstellationsGenerator : public Component
{
public:
    static Ref<ConstellationsGenerator> instance;

    bool isReady = false;

    Object* GetConstellationTransform(std::string_view id) const;    // nullptr unless the player has opened the constellation

protected:
    void OnCreate() override;
};
