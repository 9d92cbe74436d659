#pragma once

#include "game/core/Singletons.h"

// Keeps the billboards in the sky turned towards the camera: names, planets, the Sun and the Moon. Stars don't need this, because they are
// drawn as points.
class StarBillboardSystem : public DestroyableSingleton<StarBillboardSystem>
{
public:
    void Attach(Object* flat);       // adds a billboard
    void UpdateBillboardRotate();    // turns all billboards; runs at the end of each frame, but can also be called earlier

    Quaternion Facing() const { return _rotation; }    // rotation of the billboards, in the sky's local space

protected:
    void OnLateUpdate() override;

private:
    std::vector<Ref<Object>> _flats;
    Quaternion _rotation{1, 0, 0, 0};
};
