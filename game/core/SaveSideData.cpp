#include "game/core/SaveSideData.h"

namespace
{
const std::string GuestPrefix = "GUESTS_";    // key prefix of the guest's stored values

std::string AccountPrefix(const std::string& userId)    // key prefix of an account's stored values
{
    return "ACCOUNTS_" + userId + "/";
}

// The key prefixes of all values that belong to the player or the device, not to a save.
constexpr std::array OtherPrefixes{"SAVE_INFO", "GUEST",      "Guest",          "Platform",          "EULA",
                                   "AgreeGDPR", "IsFirstRun", "IsAppFirstRun",  "DelayedServerTime", "LocalLanguage",
                                   "OPTION",    "Vibration",  "GraphicQuality", "LATITUDE",          "LONGITUDE"};

SaveSideData::Things Current()
{
    SaveSideData::Things values = Preferences::Sealed().All();
    std::erase_if(values, [](const auto& entry)
                  { return std::ranges::any_of(OtherPrefixes, [&](const char* prefix) { return entry.first.starts_with(prefix); }); });
    return values;
}
}

void SaveSideData::StoreGuestValues()
{
    for (const auto& [key, value] : GuestValues())
        Preferences::Sealed().Delete(GuestPrefix + key);
    for (const auto& [key, value] : Current())
        Preferences::Sealed().Set(GuestPrefix + key, value);
}

SaveSideData::Things SaveSideData::GuestValues()
{
    Things values;
    for (const auto& [key, value] : Preferences::Sealed().All(GuestPrefix))
        values.emplace(key.substr(GuestPrefix.size()), value);
    return values;
}

void SaveSideData::Replace(const Things& values)
{
    for (const auto& [key, value] : Current())
        Preferences::Sealed().Delete(key);
    for (const auto& [key, value] : values)
        Preferences::Sealed().Set(key, value);
}

void SaveSideData::StoreAccountValues(const std::string& userId)
{
    TakeAccountValues(userId);    // deletes the account's old values
    for (const auto& [key, value] : Current())
        Preferences::Lasting().Set(AccountPrefix(userId) + key, value);
}

SaveSideData::Things SaveSideData::TakeAccountValues(const std::string& userId)
{
    const std::string prefix = AccountPrefix(userId);
    Things values;
    for (const auto& [key, value] : Preferences::Lasting().All(prefix))
    {
        values.emplace(key.substr(prefix.size()), value);
        Preferences::Lasting().Delete(key);
    }
    return values;
}
