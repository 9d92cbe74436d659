#pragma once

#include "engine/layout/Layout.h"

// Marks something worth a photo. Only what can be seen is offered.
class PhotoTarget : public Component
{
public:
    static const std::vector<PhotoTarget*>& Instances();    // in the order in which they appeared

protected:
    void OnEnable() override;
    void OnDisable() override;
};
