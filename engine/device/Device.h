#pragma once

#include "engine/base/Enum.h"

// The device that the game runs on. A desktop stands in for a phone here; tests set what they need to be different.
class Device
{
public:
    std::string uniqueIdentifier;    // stays the same for as long as the device does
    std::string countryCode;         // of its network, two capital letters; "EMPTY" when it has none
    std::string languageCode;        // of its system: "KO", "ZH_TW"; "EN" for one that the game doesn't speak
    std::string timeZone;            // "Asia/Seoul"; empty when it has none
    std::string systemName;          // with the level of its functions: "… API-33 …"
    int memoryMegabytes = 0;
    int graphicsMemoryMegabytes = 0;
    std::filesystem::path album;    // the player's pictures of this game
    int64_t upTime = 0;             // it doesn't say
    bool hasNetwork = true;
    bool hasGameServices = true;    // the platform's sign-in, saved games and reviews
    bool hasReviewSheet = true;     // now: the platform does not show it too often

    NESTED_ENUM(Tracking, notDetermined, restricted, denied, authorized)    // whether others may follow the player from game to game

    Tracking tracking = Tracking::notDetermined;    // nobody asks

    // Opens a page outside the game. Only https addresses are; others are logged and left.
    std::function<void(const std::string& address)> openUrl;
    std::function<void(const std::string& text)> share;                    // hands it to others; a desktop copies it
    std::function<void(const std::filesystem::path& file)> showPicture;    // for the player to hand on; a desktop opens it
    std::set<std::string> shareServices;                                   // others that take pictures, by name; a desktop has none
    std::function<bool(const std::string& service, const std::filesystem::path& file)> sharePicture;    // false when it cannot
    std::function<void()> playHaptic;
    std::function<void(const std::string& text)> copyText;    // to the clipboard

    static Device& Current();    // as this machine is; new in each run of the game
    static bool OpenUrl(const std::string& address);
    static std::string LanguageCodeOf(std::string_view locale);    // of "zh_TW.UTF-8"
};
