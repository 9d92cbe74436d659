#pragma once

#include "engine/render/ScatteredModels.h"

// Grass, clover and small flowers on the green parts of the object's model. Plants are hidden where something stands on the lawn. This is
// checked continually, because things can appear and disappear.
class Lawn : public ScatteredModels
{
protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void FindLowThings();
    bool HasRoom(Vector3 place) const;

    std::vector<Vector4> _things;    // low things on the lawn: xyz is the position, w the radius within which no plants are shown
    size_t _next = 0;                // index of the next plant to check with HasRoom
    bool _isGrown = false;           // true once every plant has been checked
};
