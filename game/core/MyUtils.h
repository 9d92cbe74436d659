#pragma once

#include "engine/layout/Colour.h"
#include "game/core/GameTypes.h"
#include "game/core/MyDeviceTime.h"

// Small helper functions that many features use.
class MyUtils
{
public:
    // Device and screen
    static bool IsLowMemoryDevice();
    static bool IsTallScreen();          // tall enough for the title screen's preview of the island: height more than 1.7 times the width
    static bool IsLikeIPhoneXRatio();    // height more than 1.9 times the width
    static bool Is1920x1080Ratio();
    static void PauseTimeScale();    // stops game time; see Clock
    static void ResumeTimeScale();
    static void PlayHapticSuccess();    // vibrates, unless the player has switched that off
    static void DumpSystemInfo();       // logs the screen size and the amount of memory
    static void SetPefectFrame();       // limits the frame rate to 30 frames per second
    static int AndroidSDKVersion();     // returns the device's Android API level, or -1 if it is unknown
    static bool IsPlayServicesAvailable();

    // The player's language and country
    static bool IsKoreaLanguage();
    static bool IsJapenLanguage();
    static bool IsChinaZHLanguage();
    static bool IsKoreaCountry();
    static bool IsGDPRCountry();
    static bool IsDevelopedCountry();        // also true if the country is unknown
    static bool IsChinaCountryForTrain();    // true if the train should have its Chinese number plate

    // Functions that open a web page in the browser
    static void MoveToTermsUrl();
    static void MoveToPricacyUrl();
    static void MoveToRefundUrl();
    static void MoveToGameCenterHelpUrl();
    static void MoveToFacebook(const std::string& koreanUrl, const std::string& globalUrl);
    static void MoveToYoutube();
    static void MoveToInquiryUrl();
    static void MoveToStoreURL();

    static void MoveToReviewPage() { MoveToStoreURL(); }

    static std::string GetMarketAppUrl();
    static void MoveToUrl(const std::string& url);
    static std::string EscapeForUrl(std::string_view text);    // percent-encodes the text: a space becomes "%20"

    // Returns true if `liveVersion`, the latest version of the game, is newer than `localVersion`, the installed one. Versions have two to
    // four numbers, separated by dots; for any other text, returns false.
    static bool DoesExistToUpdatePackage(std::string_view localVersion, std::string_view liveVersion);

    static Colour HexToColor(std::string_view hex);    // "017affff": red, green, blue and alpha
    static std::string NewGuid();
    static std::string GetMD5Hash(std::string_view input);
    static std::string GetMD5Sum(std::string_view strToEncrypt);    // like GetMD5Hash(), but with "?" for each non-ASCII character

    static std::string TimeSpanToFormat(Ticks span);    // hours, minutes and seconds: "100:05:07"
    static double GetDiffSec(Ticks startTime, Ticks endTime);
    static double GetTimeRemainValue(Ticks startTime, double durationSeconds);    // returns the number of seconds left, never less than 0
    static std::string GetTodayRemainTimeString();                                // the time until midnight

    static int NextIndex(int v, int indexSize) { return v + 1 < indexSize ? v + 1 : 0; }    // wraps around to 0 after the last index

    template <class T, class Match>
    static std::vector<int> FindAllIndex(const std::vector<T>& array, Match match)
    {
        std::vector<int> found;
        for (size_t index = 0; index < array.size(); ++index)
            if (match(array[index]))
                found.push_back(static_cast<int>(index));
        return found;
    }

    static bool IsCurrencyRewardType(RewardType rewardType);    // true for gems, chests and TimeShop tickets; used for analytics
};
