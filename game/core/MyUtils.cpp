/*
 * Answers questions about the device, language and country, opens web pages, and converts
 * versions, colours, ids, hashes and times to and from text. The functions keep no state of their
 * own: they read Device, Screen, Texts, Settings and PPManager on each call. The page functions
 * all end in MoveToUrl(), and the time functions share GetDiffSec() and TimeSpanToFormat(). Times
 * are counted in Ticks.
 */
#include "game/core/MyUtils.h"

#include "engine/app/App.h"
#include "engine/base/Format.h"
#include "engine/base/MyDebug.h"
#include "engine/base/Settings.h"
#include "engine/base/Value.h"
#include "engine/device/Device.h"
#include "engine/input/Screen.h"
#include "engine/text/Texts.h"
#include "game/core/PPManager.h"
#include "game/core/RewardType.h"

#include <openssl/evp.h>

namespace
{
// `codes` lists two-letter country codes, separated by spaces.
bool IsCountryIn(std::string_view codes)
{
    // The length check matters because find() would also accept an empty code or a piece such as
    // "R S". The spaces keep two neighbouring codes from forming a third: "GR SI" doesn't contain
    // "RS".
    const std::string& country = Device::Current().countryCode;
    return country.size() == 2 && codes.find(country) != codes.npos;
}

// Parses a version such as "1.2.3"; missing parts are -1. Returns nullopt if the text isn't a version.
std::optional<std::array<int, 4>> ParseVersion(std::string_view text)
{
    std::array<int, 4> version{-1, -1, -1, -1};
    size_t part = 0;
    while (true)
    {
        // Without another dot, find() returns npos, which min() turns into the end of the text.
        const size_t dot = std::min(text.find('.'), text.size());
        // The count is checked first, so a fifth part is rejected before version[part] could go
        // out of bounds.
        if (part == version.size() || !ParseValue(text.substr(0, dot), version[part]) || version[part] < 0)
            return {};
        ++part;
        // A single number such as "99" isn't accepted as a version.
        if (dot == text.size())
            return part >= 2 ? std::optional(version) : std::nullopt;
        text.remove_prefix(dot + 1);
    }
}

// Above 1 in portrait: 1920 x 1080 gives about 1.78, which is tall but not above 1.9.
float ScreenRatio()
{
    return static_cast<float>(Screen::Height()) / static_cast<float>(Screen::Width());
}
}

bool MyUtils::IsLowMemoryDevice()
{
    const int memory = Device::Current().memoryMegabytes;
    // A reported size of 0 doesn't count as low memory.
    return memory > 0 && memory < 1600;
}

bool MyUtils::IsTallScreen()
{
    return ScreenRatio() > 1.7f;
}

bool MyUtils::IsLikeIPhoneXRatio()
{
    return ScreenRatio() > 1.9f;
}

bool MyUtils::Is1920x1080Ratio()
{
    // An exact comparison: 1920 / 1080 and 2560 / 1440 both round to this float, but 1366 / 768
    // doesn't.
    return ScreenRatio() == 1.7777778f;
}

void MyUtils::PauseTimeScale()
{
    Clock::SetTimeScale(0);
}

void MyUtils::ResumeTimeScale()
{
    // Sets normal speed whatever the scale was before. Pauses aren't counted, so one call ends
    // them all.
    Clock::SetTimeScale(1);
}

void MyUtils::PlayHapticSuccess()
{
    if (PPManager::GetOptionVibration())
        Device::Current().playHaptic();
}

void MyUtils::DumpSystemInfo()
{
    MyDebug::LogWarning(Format("screen: {0} x {1}", Screen::Width(), Screen::Height()));
    MyDebug::LogWarning(Format("memory: {0} MB", Device::Current().memoryMegabytes));
    MyDebug::LogWarning(Format("graphics memory: {0} MB", Device::Current().graphicsMemoryMegabytes));
}

void MyUtils::SetPefectFrame()
{
    App::SetFrameRate(30);
}

int MyUtils::AndroidSDKVersion()
{
    const std::string& system = Device::Current().systemName;
    int level = 0;
    const size_t dash = system.find('-');
    // Reads at most three characters after the first dash: "API-28 (PPR1)" gives "28 " and so 28.
    // Without a dash or a number there, the result is -1.
    return dash != system.npos && std::sscanf(system.substr(dash + 1, 3).c_str(), "%d", &level) == 1 ? level : -1;
}

bool MyUtils::IsPlayServicesAvailable()
{
    return Device::Current().hasGameServices;
}

bool MyUtils::IsKoreaLanguage()
{
    return Texts::Language() == "Korean";
}

bool MyUtils::IsJapenLanguage()
{
    return Texts::Language() == "Japanese";
}

bool MyUtils::IsChinaZHLanguage()
{
    return Texts::Language() == "Chinese (Simplified)";
}

bool MyUtils::IsKoreaCountry()
{
    return IsCountryIn("KR");
}

bool MyUtils::IsGDPRCountry()
{
    return IsCountryIn("GR SI NL IE DK EE DE GB LV AT RO IT LU CZ LT HR MT CY BE PT BG PL SE FR ES FI SK HU IS LI NO");
}

bool MyUtils::IsDevelopedCountry()
{
    // "EMPTY" needs its own comparison because IsCountryIn() rejects codes that aren't two letters
    // long.
    return Device::Current().countryCode == "EMPTY" ||
           IsCountryIn("CH NO IE US SG DK AU SE NL AT FI DE CA BE FR AE GB IL JP IT KR ES TW CZ PT SA CL PL CN HK MO");
}

bool MyUtils::IsChinaCountryForTrain()
{
    return IsCountryIn("CN TW HK MO") || Texts::Language().starts_with("Chinese");
}

void MyUtils::MoveToTermsUrl()
{
    MoveToUrl(Settings::Get("page.terms"));
}

std::string MyUtils::EscapeForUrl(std::string_view text)
{
    constexpr std::string_view digits = "0123456789ABCDEF", plain = "-._~";
    std::string escaped;
    for (const char letter : text)
    {
        // The cast keeps bytes above 127 from being negative, which std::isalnum() and the digit
        // lookup can't take. "é" is the bytes C3 A9 in UTF-8; 0xC3 is 195, so 195 / 16 = 12 gives
        // "C" and the remainder 3 gives "3": "%C3%A9". Slashes are escaped too, so pass single
        // values rather than whole addresses.
        const auto byte = static_cast<unsigned char>(letter);
        if (std::isalnum(byte) || plain.find(letter) != plain.npos)
            escaped += letter;
        else
            escaped += {'%', digits[byte / 16], digits[byte % 16]};
    }
    return escaped;
}

void MyUtils::MoveToPricacyUrl()
{
    MoveToUrl(Settings::Get("page.privacy"));
}

void MyUtils::MoveToRefundUrl()
{
    MoveToUrl(Settings::Get("page.refund"));
}

void MyUtils::MoveToGameCenterHelpUrl()
{
    const std::string korean = IsKoreaLanguage() ? Settings::Get("page.signInHelpKorean") : "";
    // Korean players get the general page if the Korean one is empty.
    MoveToUrl(korean.empty() ? Settings::Get("page.signInHelp") : korean);
}

void MyUtils::MoveToFacebook(const std::string& koreanUrl, const std::string& globalUrl)
{
    MoveToUrl(IsKoreaLanguage() ? koreanUrl : globalUrl);
}

void MyUtils::MoveToYoutube()
{
    MoveToUrl(Settings::Get("page.films"));
}

void MyUtils::MoveToInquiryUrl()
{
    MoveToUrl(Settings::Get("page.help"));
}

std::string MyUtils::GetMarketAppUrl()
{
    // The store setting is a pattern into which the app's identifier is inserted.
    return Format(Settings::Get("page.store"), Settings::Get("app.identifier"));
}

void MyUtils::MoveToStoreURL()
{
    MoveToUrl(GetMarketAppUrl());
}

void MyUtils::MoveToUrl(const std::string& url)
{
    if (!url.empty())
        Device::OpenUrl(url);
}

bool MyUtils::DoesExistToUpdatePackage(std::string_view localVersion, std::string_view liveVersion)
{
    const auto local = ParseVersion(localVersion), live = ParseVersion(liveVersion);
    // Arrays compare number by number, so 1.2.9 is older than 1.2.10. A missing part is -1 and
    // sorts below 0, which makes 1.2 older than 1.2.0.
    return local && live && *local < *live;
}

Colour MyUtils::HexToColor(std::string_view hex)
{
    Colour colour;
    // The caller passes the digits without "#", which is added here.
    ParseValue("#" + std::string(hex), colour);
    return colour;
}

std::string MyUtils::NewGuid()
{
    std::array<uint8_t, 16> bytes;
    std::random_device device;    // Random would generate the same ids in every run with the same seed
    for (uint8_t& byte : bytes)
        byte = static_cast<uint8_t>(device());
    // These bits mark a random (version 4) UUID: the third group starts with 4, and the fourth
    // with 8, 9, a or b.
    bytes[6] = (bytes[6] & 0x0F) | 0x40;
    bytes[8] = (bytes[8] & 0x3F) | 0x80;

    std::string text;
    for (size_t index = 0; index < bytes.size(); ++index)
    {
        // Gives groups of 8, 4, 4, 4 and 12 digits.
        if (index == 4 || index == 6 || index == 8 || index == 10)
            text += '-';
        text += "0123456789abcdef"[bytes[index] >> 4];
        text += "0123456789abcdef"[bytes[index] & 15];
    }
    return text;
}

std::string MyUtils::GetMD5Hash(std::string_view input)
{
    std::array<unsigned char, 16> digest{};
    // An MD5 digest has 16 bytes, so the text has 32 lowercase digits.
    EVP_Digest(input.data(), input.size(), digest.data(), nullptr, EVP_md5(), nullptr);
    std::string text;
    for (const unsigned char byte : digest)
        text += {"0123456789abcdef"[byte >> 4], "0123456789abcdef"[byte & 15]};
    return text;
}

std::string MyUtils::GetMD5Sum(std::string_view strToEncrypt)
{
    std::string plain;
    for (const char byte : strToEncrypt)
    {
        // Bytes from 0x80 to 0xBF continue a UTF-8 character and add nothing; its first byte has
        // already added the "?".
        const auto bits = static_cast<unsigned char>(byte);
        if (bits < 0x80)
            plain += byte;
        else if (bits >= 0xC0)
            plain += bits >= 0xF0 ? "??" : "?";    // a four-byte character counts as two, as in UTF-16
    }
    return GetMD5Hash(plain);
}

std::string MyUtils::TimeSpanToFormat(Ticks span)
{
    // Hours don't wrap at 24, and fractions of a second are dropped.
    return Format("{0:00}:{1:00}:{2:00}", span / TicksPerHour, span / TicksPerMinute % 60, span / TicksPerSecond % 60);
}

double MyUtils::GetDiffSec(Ticks startTime, Ticks endTime)
{
    return static_cast<double>(endTime - startTime) / TicksPerSecond;
}

double MyUtils::GetTimeRemainValue(Ticks startTime, double durationSeconds)
{
    return std::max(0.0, durationSeconds - GetDiffSec(startTime, MyDeviceTime::DateTimeNow()));
}

std::string MyUtils::GetTodayRemainTimeString()
{
    // The remainder is the time since midnight. At midnight exactly, the result is "24:00:00".
    return TimeSpanToFormat(TicksPerDay - MyDeviceTime::DateTimeNow() % TicksPerDay);
}

bool MyUtils::IsCurrencyRewardType(RewardType rewardType)
{
    // The range check relies on TimeShop1 to TimeShop6 being consecutive in the enum.
    return rewardType == RewardType::Cash || rewardType == RewardType::NormalChest || rewardType == RewardType::PremiumChest ||
           (rewardType >= RewardType::TimeShop1 && rewardType <= RewardType::TimeShop6);
}
