#pragma once

#include "engine/render/Water.h"

// The water around the island. It reflects the island only in photo mode, because the island has to be rendered a second time for the
// reflection.
class LandWaterCtrl : public Component
{
public:
    static inline Ref<LandWaterCtrl> instance;

    void EnableWaterReflection(bool isEnable);

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    Ref<Water> _waterSurface;
};
