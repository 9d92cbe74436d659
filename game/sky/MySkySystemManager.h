#pragma once

#include "engine/base/Enum.h"
#include "engine/objects/Component.h"

ENUM(SkyTheme, Default, Blue, LightBlue, Pink, Purple, Rain, Snow)

// Applies the colours and the weather of the sky theme that the player has chosen.
class MySkySystemManager : public Component
{
public:
    static Ref<MySkySystemManager> instance;

    void SetSkyTheme(SkyTheme theme);

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    Ref<Object> _weather;    // rain or snow
};
