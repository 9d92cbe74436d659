#pragma once

#include "game/core/Singletons.h"

// Keeps what is flat in the sky facing the viewer: names, planets, the Sun and the Moon. The stars do so by themselves.
class StarBillboardSystem : public DestroyableSingleton<StarBillboardSystem>
{
public:
    void Attach(Object* flat);
    void UpdateBillboardRotate();    // after the camera or the sky has turned; each frame ends with it too

    Quaternion Facing() const { return _rotation; }    // in the sky's own frame

protected:
    void OnLateUpdate() override;

private:
    std::vector<Ref<Object>> _flats;
    Quaternion _rotation{1, 0, 0, 0};
};
