/*
 * Checks version comparison, country lists, system names, time and hash texts, and the language
 * codes that Device derives from locales. Tests that depend on the device overwrite fields of
 * Device::Current() and then call MyUtils, which reads them afresh each time.
 */
#include "game/core/MyUtils.h"

#include "engine/device/Device.h"
#include "engine/objects/WorldTest.h"

using MyUtilsTest = WorldTest;

TEST_F(MyUtilsTest, ComparesVersionsByTheirNumbers)
{
    struct Case
    {
        std::string_view local, live;
        bool isNewer;
    };

    // Covers numeric order, where 10 is above 9, then a missing part against 0 in both directions,
    // then texts that aren't versions: one number, a letter, nothing, and five parts.
    for (const auto& [local, live, isNewer] :
         {Case{"1.2.9", "1.2.10", true}, Case{"1.3", "1.3", false}, Case{"1.3.0", "1.3", false}, Case{"1.2", "1.2.0", true},
          Case{"1.0", "99", false}, Case{"1.0", "2.x", false}, Case{"1.0", "", false}, Case{"1.0", "1.2.3.4.5", false}})
        EXPECT_EQ(MyUtils::DoesExistToUpdatePackage(local, live), isNewer) << local << " " << live;
}

TEST_F(MyUtilsTest, RecognisesCountriesAndSystemVersions)
{
    struct Case
    {
        std::string country;
        bool isGDPR, isDeveloped;
    };

    // "EMPTY" counts as developed, but an empty code doesn't.
    for (const auto& [country, isGDPR, isDeveloped] :
         {Case{"GB", true, true}, Case{"LI", true, false}, Case{"SG", false, true}, Case{"EMPTY", false, true}, Case{"", false, false}})
    {
        Device::Current().countryCode = country;
        EXPECT_EQ(MyUtils::IsGDPRCountry(), isGDPR) << country;
        EXPECT_EQ(MyUtils::IsDevelopedCountry(), isDeveloped) << country;
    }

    Device::Current().systemName = "Phone OS 9 / API-28 (PPR1)";
    EXPECT_EQ(MyUtils::AndroidSDKVersion(), 28);
    Device::Current().systemName = "Phone OS 9";
    EXPECT_EQ(MyUtils::AndroidSDKVersion(), -1);
}

TEST_F(MyUtilsTest, WritesTimesColoursAndDigests)
{
    EXPECT_EQ(MyUtils::TimeSpanToFormat(100 * TicksPerHour + 5 * TicksPerMinute + 7 * TicksPerSecond), "100:05:07");
    // The test clock stands at 20:00, four hours before midnight.
    EXPECT_EQ(MyUtils::GetTodayRemainTimeString(), "04:00:00");
    // One of the 90 seconds' minutes has passed, leaving 30. The exact comparison needs a clock
    // that stands still between the two calls.
    EXPECT_EQ(MyUtils::GetTimeRemainValue(MyDeviceTime::DateTimeNow() - TicksPerMinute, 90), 30);
    EXPECT_EQ(MyUtils::GetTimeRemainValue(MyDeviceTime::DateTimeNow() - TicksPerMinute, 30), 0);
    EXPECT_EQ(MyUtils::GetMD5Hash(""), "d41d8cd98f00b204e9800998ecf8427e");
    // "é" and "한" give one "?" each and the emoji gives two.
    EXPECT_EQ(MyUtils::GetMD5Sum("aé한😀"), MyUtils::GetMD5Hash("a????"));
    EXPECT_EQ(MyUtils::HexToColor("00ff0080").green, 1);
    EXPECT_EQ(MyUtils::NextIndex(4, 5), 0);
}

TEST(DeviceTest, LanguageCodeFollowsTheLocale)
{
    struct Case
    {
        const char *locale, *code;
    };

    // The encoding after the dot is ignored, Chinese keeps its region, and unsupported or empty
    // locales fall back to "EN".
    for (const Case& c : {Case{"ko_KR.UTF-8", "KO"}, Case{"zh_CN", "ZH_CN"}, Case{"zh_TW.UTF-8", "ZH_TW"}, Case{"id_ID", "IN"},
                          Case{"nb_NO", "EN"}, Case{"", "EN"}})
        EXPECT_EQ(Device::LanguageCodeOf(c.locale), c.code) << c.locale;
}
