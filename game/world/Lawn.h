#pragma once

#include "engine/render/ScatteredModels.h"

// Grass, clover and small flowers, wherever the model of its object is green and nothing stands on it. They make room for what comes later.
class Lawn : public ScatteredModels
{
protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void FindLowThings();
    bool HasRoom(Vector3 place) const;

    std::vector<Vector4> _things;    // where they lie, and how far around nothing grows
    size_t _next = 0;                // to be looked after
    bool _isGrown = false;
};
