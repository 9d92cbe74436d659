#include "game/backend/MyNetManager.h"

#include "engine/base/ResetOnRestart.h"
#include "engine/base/Settings.h"
#include "game/backend/AzureServer.h"
#include "game/backend/FakeServer.h"
#include "game/core/PPManager.h"

namespace
{
ResetOnRestart<std::unique_ptr<IMyServerImpl>> server;
}

std::function<std::unique_ptr<IMyServerImpl>()> MyNetManager::makeServer;

IMyServerImpl& MyNetManager::Server()
{
    if (!*server)
    {
        if (makeServer)
            *server = makeServer();
        else if (Settings::Get("network.host").empty())
            *server = std::make_unique<FakeServer>();
        else
            *server = std::make_unique<AzureServer>();
    }
    return **server;
}

const std::vector<std::pair<std::string, std::string>>& MyNetManager::ServerLangCodeMap()
{
    static const std::vector<std::pair<std::string, std::string>> codes{{"English", "en"},
                                                                        {"Korean", "ko"},
                                                                        {"German", "de"},
                                                                        {"Spanish", "es"},
                                                                        {"French", "fr"},
                                                                        {"Italian", "it"},
                                                                        {"Japanese", "ja"},
                                                                        {"Portuguese", "pt"},
                                                                        {"Russian", "ru"},
                                                                        {"Chinese (Simplified)", "zh-CN"},
                                                                        {"Chinese (Traditional)", "zh-TW"},
                                                                        {"Turkish", "tr"},
                                                                        {"Vietnamese", "vi"},
                                                                        {"Indonesian", "id"}};
    return codes;
}

const std::vector<std::string>& MyNetManager::ZodiacList()
{
    static const std::vector<std::string> zodiac{"Ari", "Tau", "Gem", "Cnc", "Leo", "Vir", "Lib", "Sco", "Sgr", "Cap", "Aqr", "Psc"};
    return zodiac;
}

std::string MyNetManager::GetServerLocaleCode()
{
    const std::string language = PPManager::GetOptionLanguage();
    const auto found = std::ranges::find(ServerLangCodeMap(), language, [](const auto& entry) { return entry.first; });
    return found == ServerLangCodeMap().end() ? "*" : found->second;
}

LaunchingConfig MyNetManager::GetDefaultLaunchingConfig()
{
    LaunchingConfig config;
    config.live_version_aos = config.live_version_ios = "0.0.1";
    config.waterfall_ad_aos_country = config.waterfall_ad_ios_country = "CN";
    config.cs_url = Settings::Get("page.help");
    config.fb_url_global = config.fb_url_ko = Settings::Get("page.social");
    return config;
}
