#include "game/sky/MySkySystemManager.h"

#include "engine/render/Atmosphere.h"
#include "game/core/PPManager.h"

LAYOUT(MySkySystemManager);

Ref<MySkySystemManager> MySkySystemManager::instance;

void MySkySystemManager::OnCreate()
{
    if (!instance)
        instance = this;
}

void MySkySystemManager::OnStart()
{
    SetSkyTheme(static_cast<SkyTheme>(PPManager::GetSkyTheme()));
}

void MySkySystemManager::SetSkyTheme(SkyTheme theme)
{
    struct SkyProfile
    {
        const char *top, *middle, *horizon;
    };

    static constexpr std::array<SkyProfile, 7> skyProfiles{{{"#090C21", "#21265C", "#80618F"},      // Default
                                                            {"#04101F", "#0D3A5C", "#3A8A9C"},      // Blue
                                                            {"#13244A", "#3A649C", "#F0C6A6"},      // LightBlue
                                                            {"#241A42", "#74426F", "#F4AE8C"},      // Pink
                                                            {"#140A28", "#42225E", "#9C5FA4"},      // Purple
                                                            {"#0F131E", "#28313F", "#596474"},      // Rain
                                                            {"#182036", "#46557A", "#B4BED6"}}};    // Snow
    const SkyProfile& profile = skyProfiles.at(static_cast<size_t>(theme));
    if (Atmosphere* atmosphere = Atmosphere::Current())
    {
        atmosphere->skyTop = Colour::Of(profile.top);
        atmosphere->skyMiddle = Colour::Of(profile.middle);
        atmosphere->skyHorizon = Colour::Of(profile.horizon);
    }

    World::Destroy(_weather.Get());
    if (theme == SkyTheme::Rain || theme == SkyTheme::Snow)
        _weather = Layout::Create(theme == SkyTheme::Rain ? "RainTheme" : "SnowTheme");
}
