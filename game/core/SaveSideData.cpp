#include "game/core/SaveSideData.h"

namespace
{
const std::string Waiting = "GUESTS_";

// The player's or this device's, whichever garden is played; their keys begin so
constexpr std::array Others{"SAVE_INFO", "GUEST",      "Guest",          "Platform",          "EULA",
                            "AgreeGDPR", "IsFirstRun", "IsAppFirstRun",  "DelayedServerTime", "LocalLanguage",
                            "OPTION",    "Vibration",  "GraphicQuality", "LATITUDE",          "LONGITUDE"};

SaveSideData::Things Here()
{
    SaveSideData::Things things = Preferences::Sealed().All();
    std::erase_if(things, [](const auto& thing)
                  { return std::ranges::any_of(Others, [&](const char* start) { return thing.first.starts_with(start); }); });
    return things;
}
}

void SaveSideData::StoreGuestValues()
{
    for (const auto& [key, value] : GuestValues())
        Preferences::Sealed().Delete(Waiting + key);
    for (const auto& [key, value] : Here())
        Preferences::Sealed().Set(Waiting + key, value);
}

SaveSideData::Things SaveSideData::GuestValues()
{
    Things things;
    for (const auto& [key, value] : Preferences::Sealed().All(Waiting))
        things.emplace(key.substr(Waiting.size()), value);
    return things;
}

void SaveSideData::Replace(const Things& things)
{
    for (const auto& [key, value] : Here())
        Preferences::Sealed().Delete(key);
    for (const auto& [key, value] : things)
        Preferences::Sealed().Set(key, value);
}
