#pragma once

#include "game/backend/NetDate.h"

// Contents that the operators have switched off, as bits.
ENUM(LockedContentFlag, None, Horoscope, PostBox, Coupon = 4, All = 2147483647)

struct NoticeUrlInfo
{
    std::string Lang;    // a language's code, or "*"
    std::string Url;     // the notice's text

    FIELDS(Lang, Url)
};

ENUM(EBuildTypeFilter, None, iOS, AOS)    // bits

struct NoticeInfo
{
    int NoticeId = 0;
    NetDate StartTime, EndTime;
    std::vector<NoticeUrlInfo> UrlInfoList;
    EBuildTypeFilter BuildTypeFilter{};

    FIELDS(NoticeId, StartTime, EndTime, UrlInfoList, BuildTypeFilter)
};

// What the operators tell every game that starts. GameMaster::Config holds it; its questions are asked there.
struct LaunchingConfig
{
    std::string live_version_aos, live_version_ios;
    bool live_force_aos = false, live_force_ios = false;
    bool waterfall_ad_aos_enabled = false, waterfall_ad_ios_enabled = false;
    std::string waterfall_ad_aos_country, waterfall_ad_ios_country;
    std::string cs_url, fb_url_global, fb_url_ko;
    bool banner_notice_enabled = false;
    std::vector<NoticeInfo> banner_notice_info;
    bool new_popup_notice_enabled = false;
    std::vector<NoticeInfo> popup_notice_info;
    int post_box_reward_id = 0;    // the newest post
    bool is_maintenance_aos = false, is_maintenance_ios2 = false;
    NetDate maintenance_time;    // its end
    LockedContentFlag disabled_contents_flag{};

    // Events: switched on or not, and from when to when.
    bool ev_halloween_enable = false;
    NetDate ev_halloween_start_time, ev_halloween_end_time;
    bool ev_halloweentoday_enable = false;
    NetDate ev_halloweentoday_start_time, ev_halloweentoday_end_time;
    bool ev_blackfriday_enable = false;
    NetDate ev_blackfriday_start_time, ev_blackfriday_end_time;
    bool ev_snowflake_enable = false;
    NetDate ev_snowflake_start_time, ev_snowflake_end_time;
    bool ev_christmas_enable = false;
    NetDate ev_christmas_start_time, ev_christmas_end_time;
    bool ev_boosting_enable = false;
    NetDate ev_boosting_start_time, ev_boosting_end_time;
    float ev_boosting_value = 0;
    bool ev_winterattend_enable = false;
    NetDate ev_winterattend_start_time, ev_winterattend_end_time;
    bool ev_valentine_enable = false;
    NetDate ev_valentine_start_time, ev_valentine_end_time;

    // No server opens these, only the game's own calendar.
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

// An event, by where its switch and its days stand in the configuration.
struct LaunchingEvent
{
    bool LaunchingConfig::* isEnabled;
    NetDate LaunchingConfig::* start;
    NetDate LaunchingConfig::* end;
};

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
