#pragma once

#include "game/backend/NetDate.h"

// Features that the game's operators can switch off, as bit flags.
ENUM(LockedContentFlag, None, Horoscope, PostBox, Coupon = 4, All = 2147483647)

// A notice in one language.
struct NoticeUrlInfo
{
    std::string Lang;    // a language code, or "*" for all languages
    std::string Url;     // the notice's text, despite the field's name

    FIELDS(Lang, Url)
};

// The platforms that a notice is for, as bit flags. This game shows the notices for AOS (Android).
ENUM(EBuildTypeFilter, None, iOS, AOS)

struct NoticeInfo
{
    int NoticeId = 0;
    NetDate StartTime, EndTime;
    std::vector<NoticeUrlInfo> UrlInfoList;
    EBuildTypeFilter BuildTypeFilter{};    // a popup notice with None is never shown; banners ignore this field

    FIELDS(NoticeId, StartTime, EndTime, UrlInfoList, BuildTypeFilter)
};

// The configuration that the game loads from the server when it starts. GameMaster stores and interprets it. This game uses the fields with
// "aos" in their names; those with "ios" are for another version of the game.
struct LaunchingConfig
{
    std::string live_version_aos, live_version_ios;                             // the newest version of the game
    bool live_force_aos = false, live_force_ios = false;                        // true if older versions must be updated
    bool waterfall_ad_aos_enabled = false, waterfall_ad_ios_enabled = false;    // unused, like the countries below
    std::string waterfall_ad_aos_country, waterfall_ad_ios_country;
    std::string cs_url, fb_url_global, fb_url_ko;
    bool banner_notice_enabled = false;
    std::vector<NoticeInfo> banner_notice_info;
    bool new_popup_notice_enabled = false;
    std::vector<NoticeInfo> popup_notice_info;
    int post_box_reward_id = 0;    // id of the newest letter in the mailbox
    bool is_maintenance_aos = false, is_maintenance_ios2 = false;
    NetDate maintenance_time;    // when the maintenance ends
    LockedContentFlag disabled_contents_flag{};

    // For each event: whether it is enabled, and when it starts and ends
    bool ev_halloween_enable = false;
    NetDate ev_halloween_start_time, ev_halloween_end_time;
    bool ev_halloweentoday_enable = false;
    NetDate ev_halloweentoday_start_time, ev_halloweentoday_end_time;
    bool ev_blackfriday_enable = false;
    NetDate ev_blackfriday_start_time, ev_blackfriday_end_time;
    bool ev_snowflake_enable = false;
    NetDate ev_snowflake_start_time, ev_snowflake_end_time;
    bool ev_christmas_enable = false;    // unused
    NetDate ev_christmas_start_time, ev_christmas_end_time;
    bool ev_boosting_enable = false;
    NetDate ev_boosting_start_time, ev_boosting_end_time;
    float ev_boosting_value = 0;    // income multiplier during this event
    bool ev_winterattend_enable = false;
    NetDate ev_winterattend_start_time, ev_winterattend_end_time;
    bool ev_valentine_enable = false;
    NetDate ev_valentine_start_time, ev_valentine_end_time;

    // The server doesn't send these events. EventCalendar sets them.
    bool ev_eventmission1_enable = false;
    NetDate ev_eventmission1_start_time, ev_eventmission1_end_time;
    bool ev_eventattend_enable = false;
    NetDate ev_eventattend_start_time, ev_eventattend_end_time;
    bool ev_fall_enable = false;
    NetDate ev_fall_start_time, ev_fall_end_time;

    FIELDS(live_version_aos, live_version_ios, live_force_aos, live_force_ios, waterfall_ad_aos_enabled, waterfall_ad_ios_enabled,
           waterfall_ad_aos_country, waterfall_ad_ios_country, cs_url, fb_url_global, fb_url_ko, banner_notice_enabled, banner_notice_info,
           new_popup_notice_enabled, popup_notice_info, post_box_reward_id, is_maintenance_aos, is_maintenance_ios2, maintenance_time,
           disabled_contents_flag, ev_halloween_enable, ev_halloween_start_time, ev_halloween_end_time, ev_halloweentoday_enable,
           ev_halloweentoday_start_time, ev_halloweentoday_end_time, ev_blackfriday_enable, ev_blackfriday_start_time,
           ev_blackfriday_end_time, ev_snowflake_enable, ev_snowflake_start_time, ev_snowflake_end_time, ev_christmas_enable,
           ev_christmas_start_time, ev_christmas_end_time, ev_boosting_enable, ev_boosting_start_time, ev_boosting_end_time,
           ev_boosting_value, ev_winterattend_enable, ev_winterattend_start_time, ev_winterattend_end_time, ev_valentine_enable,
           ev_valentine_start_time, ev_valentine_end_time)
};

// Describes an event by pointers to its members in LaunchingConfig.
struct LaunchingEvent
{
    bool LaunchingConfig::* isEnabled;
    NetDate LaunchingConfig::* start;
    NetDate LaunchingConfig::* end;
};

// Defines a LaunchingEvent. `key` is its name in the fields of LaunchingConfig, such as "halloween" in ev_halloween_enable.
#define EVENT(Name, key)                                                                                               \
    inline constexpr LaunchingEvent Name{&LaunchingConfig::ev_##key##_enable, &LaunchingConfig::ev_##key##_start_time, \
                                         &LaunchingConfig::ev_##key##_end_time};

namespace LaunchingEvents
{
EVENT(Halloween, halloween)
EVENT(HalloweenToday, halloweentoday)
EVENT(BlackFriday, blackfriday)
EVENT(Snowflake, snowflake)
EVENT(Boosting, boosting)
EVENT(WinterAttend, winterattend)
EVENT(Valentine, valentine)
EVENT(EventMission1, eventmission1)
EVENT(EventAttend, eventattend)
EVENT(Fall, fall)
}

#undef EVENT
