#pragma once

#include "engine/objects/Listed.h"

float ZoomedOutShare();    // 0 nearby, 1 when one looks at the whole island

// Looks larger to whoever sees the whole island, the farthest most, as on a painted map. From nearby all have their own size.
class LargerWhenZoomedOut : public Listed<LargerWhenZoomedOut>
{
public:
    float most = 2;
    std::function<void(float)> enlarge = [this](float size) { Owner()->SetLocalScale(size); };

    float Size() const { return _size; }

    void Refresh() { _size = 1; }    // what it enlarges has changed

    // While one lives, all have their own size: to measure them.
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
