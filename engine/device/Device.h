#pragma once

#include "engine/base/Enum.h"

// The device that the game runs on: its properties, and what the game can ask the system to do. The game is designed for phones, so a
// desktop pretends to be one. Tests can replace any property or function.
class Device
{
public:
    std::string uniqueIdentifier;    // identifies this device; the same in every run of the game
    std::string countryCode;         // two capital letters; "EMPTY" if unknown
    std::string languageCode;        // the system's language, such as "KO" or "ZH_TW"; "EN" if the game has no translation for it
    std::string timeZone;            // such as "Asia/Seoul"; empty if unknown
    std::string systemName;          // the game reads the Android API level from this name: "… API-33 …"
    int memoryMegabytes = 0;
    int graphicsMemoryMegabytes = 0;    // 0 if unknown
    std::filesystem::path album;        // folder for the photos that the player takes in the game
    bool hasNetwork = true;
    bool hasGameServices = true;    // whether the platform has sign-in, saved games and reviews
    bool hasReviewSheet = false;    // whether the platform would show its review dialog now; a desktop has none

    NESTED_ENUM(Tracking, notDetermined, restricted, denied, authorized)    // whether ads may track the player across games

    Tracking tracking = Tracking::notDetermined;    // stays undetermined, because the game never asks for this permission

    // Opens a page in the browser. Call OpenUrl() instead, which checks the address first.
    std::function<void(const std::string& address)> openUrl;
    std::function<void(const std::string& text)> share;    // lets the player share text; on a desktop, copies it to the clipboard

    // Lets the player send a picture through another app. A desktop just opens the picture.
    std::function<void(const std::filesystem::path& file)> showPicture;

    std::set<std::string> shareServices;    // names of the installed apps that can send a picture; none on a desktop

    // Passes a picture to one of the `shareServices`, and returns false if that fails. A desktop just opens the picture.
    std::function<bool(const std::string& service, const std::filesystem::path& file)> sharePicture;
    std::function<void()> playHaptic;                         // makes the device vibrate briefly; does nothing on a desktop
    std::function<void(const std::string& text)> copyText;    // copies text to the clipboard

    static Device& Current();    // returns the singleton, which describes this computer; restarting the game undoes any changes

    // Opens a page in the browser. If the address isn't a valid https address, logs a warning and returns false.
    static bool OpenUrl(const std::string& address);

    static std::string LanguageCodeOf(std::string_view locale);    // returns "KO" for "ko_KR.UTF-8", and "ZH_TW" for "zh_TW.UTF-8"
};
