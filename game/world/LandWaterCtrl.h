#pragma once

#include "engine/render/Water.h"

// The island's water. In photos it mirrors what stands on the shore.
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
