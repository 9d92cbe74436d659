#pragma once

#include "engine/layout/Colour.h"
#include "game/core/GameTypes.h"
#include "game/core/MyDeviceTime.h"

// Small questions and routines that many features share.
class MyUtils
{
public:
    // Device and screen
    static bool IsLowMemoryDevice();
    static bool IsTallScreen();          // with room for a film
    static bool IsLikeIPhoneXRatio();    // a very long screen
    static bool Is1920x1080Ratio();
    static void PauseTimeScale();
    static void ResumeTimeScale();
    static void PlayHapticSuccess();
    static void DumpSystemInfo();      // into the log
    static void SetPefectFrame();      // thirty a second
    static int AndroidSDKVersion();    // the level of the system's functions; -1 when it doesn't say
    static bool IsPlayServicesAvailable();

    // Where the player is and what they speak
    static bool IsKoreaLanguage();
    static bool IsJapenLanguage();
    static bool IsChinaZHLanguage();
    static bool IsKoreaCountry();
    static bool IsGDPRCountry();
    static bool IsDevelopedCountry();
    static bool IsChinaCountryForTrain();

    // Pages outside the game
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
    static std::string EscapeForUrl(std::string_view text);    // a space is "%20"

    // Whether the live version is newer. Two to four numbers with dots; what is no version is never newer.
    static bool DoesExistToUpdatePackage(std::string_view localVersion, std::string_view liveVersion);

    static Colour HexToColor(std::string_view hex);    // "017affff"
    static std::string NewGuid();
    static std::string GetMD5Hash(std::string_view input);
    static std::string GetMD5Sum(std::string_view strToEncrypt);    // with "?" for what isn't ASCII

    static std::string TimeSpanToFormat(Ticks span);    // "100:05:07"
    static double GetDiffSec(Ticks startTime, Ticks endTime);
    static double GetTimeRemainValue(Ticks startTime, double durationSeconds);    // seconds, 0 when it is over
    static std::string GetTodayRemainTimeString();

    static int NextIndex(int v, int indexSize) { return v + 1 < indexSize ? v + 1 : 0; }

    template <class T, class Match>
    static std::vector<int> FindAllIndex(const std::vector<T>& array, Match match)
    {
        std::vector<int> found;
        for (size_t index = 0; index < array.size(); ++index)
            if (match(array[index]))
                found.push_back(static_cast<int>(index));
        return found;
    }

    static bool IsCurrencyRewardType(RewardType rewardType);    // gems, chests and tickets
};
