#include "engine/device/Device.h"

#include "engine/base/MyDebug.h"
#include "engine/base/ResetOnRestart.h"
#include "engine/base/Settings.h"

#include <SDL.h>
#include <sys/utsname.h>
#include <fstream>

namespace
{
std::string MachineId()
{
    std::ifstream file("/etc/machine-id");
    std::string id;
    file >> id;
    return id.empty() ? "desktop" : id;
}

// Returns the system's locale, such as "en_GB.UTF-8", or an empty string if no locale with a country is set.
std::string_view Locale()
{
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"})
    {
        const char* value = std::getenv(name);
        const std::string_view locale = value ? value : "";
        if (locale.size() >= 5 && locale[2] == '_')
            return locale;
    }
    return {};
}

std::string CountryOfLocale()
{
    return Locale().empty() ? "EMPTY" : std::string(Locale().substr(3, 2));
}

// Returns the name of the system's time zone, such as "Europe/Berlin". It is taken from the environment variable TZ or, if that isn't set,
// from the path that /etc/localtime links to.
std::string TimeZone()
{
    const char* chosen = std::getenv("TZ");
    std::error_code none;
    const std::string file = chosen ? chosen : std::filesystem::canonical("/etc/localtime", none).string();
    constexpr std::string_view folder = "zoneinfo/";
    const size_t found = file.find(folder);
    return found == file.npos ? file : file.substr(found + folder.size());
}

// Returns the user's picture folder. Its name depends on the user's language, so it is read from the desktop's settings.
std::filesystem::path PictureFolder()
{
    const char* homeFolder = std::getenv("HOME");
    const std::filesystem::path home = homeFolder ? homeFolder : ".";
    const char* config = std::getenv("XDG_CONFIG_HOME");
    std::ifstream folders(config ? std::filesystem::path(config) / "user-dirs.dirs" : home / ".config/user-dirs.dirs");
    constexpr std::string_view start = "XDG_PICTURES_DIR=\"", homePrefix = "$HOME/";
    for (std::string line; std::getline(folders, line);)
        if (line.starts_with(start) && line.ends_with('"'))
        {
            const std::string folder = line.substr(start.size(), line.size() - start.size() - 1);
            return folder.starts_with(homePrefix) ? home / folder.substr(homePrefix.size()) : std::filesystem::path(folder);
        }
    return home / "Pictures";
}

std::unique_ptr<Device> Read()
{
    auto device = std::make_unique<Device>();
    device->uniqueIdentifier = MachineId();
    device->countryCode = Settings::Get("device.country");
    if (device->countryCode.empty())
        device->countryCode = CountryOfLocale();
    device->languageCode = Device::LanguageCodeOf(Locale());
    device->timeZone = TimeZone();

    device->album = PictureFolder() / "Velume Orchid";

    utsname system{};
    uname(&system);
    // The game reads the Android API level from this name, and asks for reviews only on recent versions.
    device->systemName = std::string(system.sysname) + " / API-33 / " + system.release;
    device->memoryMegabytes = SDL_GetSystemRAM();
    device->openUrl = [](const std::string& address) { SDL_OpenURL(address.c_str()); };
    device->share = [](const std::string& text) { SDL_SetClipboardText(text.c_str()); };
    device->showPicture = [](const std::filesystem::path& file) { SDL_OpenURL(file.c_str()); };
    device->sharePicture = [](const std::string&, const std::filesystem::path& file) { return SDL_OpenURL(file.c_str()) == 0; };
    device->playHaptic = [] {};
    device->copyText = [](const std::string& text) { SDL_SetClipboardText(text.c_str()); };
    return device;
}

ResetOnRestart<std::unique_ptr<Device>> current;
}

Device& Device::Current()
{
    if (!*current)
        *current = Read();
    return **current;
}

std::string Device::LanguageCodeOf(std::string_view locale)
{
    static const std::map<std::string_view, const char*> codes{{"ko", "KO"}, {"ja", "JA"}, {"zh", "ZH_CN"}, {"th", "TH"}, {"es", "ES"},
                                                               {"de", "DE"}, {"fr", "FR"}, {"ru", "RU"},    {"id", "IN"}, {"vi", "VI"},
                                                               {"it", "IT"}, {"pt", "PT"}, {"tr", "TR"}};
    if (locale.starts_with("zh_TW") || locale.starts_with("zh_HK"))
        return "ZH_TW";
    const auto found = codes.find(locale.substr(0, 2));
    return found == codes.end() ? "EN" : found->second;
}

bool Device::OpenUrl(const std::string& address)
{
    const auto isControl = [](char character) { return std::iscntrl(static_cast<unsigned char>(character)) != 0; };
    const bool isSafe = address.starts_with("https://") && address.find_first_of(" \"'<>\\^`{|}") == address.npos &&
                        std::ranges::none_of(address, isControl);
    if (isSafe)
        Current().openUrl(address);
    else
        MyDebug::LogWarning("> Device::OpenUrl: refused an address: expected https:// and no special characters");
    return isSafe;
}
