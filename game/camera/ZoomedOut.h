#pragma once

#include "engine/objects/Listed.h"

float ZoomedOutShare();    // 0 while the camera is near the ground, 1 when the camera is high enough to show the whole island

// A component that enlarges its object while the camera shows the whole island, so that the player can still recognise it. The farthest
// objects are enlarged the most. While the camera is near the ground, every object has its real size.
class LargerWhenZoomedOut : public Listed<LargerWhenZoomedOut>
{
public:
    float most = 2;    // maximum scale factor
    // Applies the scale factor. Replace this function to enlarge other objects instead of this one.
    std::function<void(float)> enlarge = [this](float size) { Owner()->SetLocalScale(size); };

    float Size() const { return _size; }

    void Refresh() { _size = 1; }    // makes the next update call `enlarge` again; for use when there are new objects to scale

    // A guard that gives all objects their real size while it exists, so that they can be measured
    class UnscaledScope
    {
    public:
        UnscaledScope();
        ~UnscaledScope();
        UnscaledScope(const UnscaledScope&) = delete;
        UnscaledScope& operator=(const UnscaledScope&) = delete;
    };

protected:
    void OnUpdate() override;

private:
    float _size = 1;
};
