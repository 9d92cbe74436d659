#include "game/backend/FakeServer.h"

#include "engine/base/Random.h"
#include "engine/base/Settings.h"
#include "engine/layout/Value.h"
#include "engine/text/Texts.h"
#include "game/backend/MyNetManager.h"
#include "game/core/PPManager.h"

namespace
{
template <class T>
void Answer(const NetCallback<T>& callback, T result)
{
    callback({.Result = std::move(result), .ServerTime = MyDeviceTime::CachedDateTimeNow()});
}

// What was handed out already, as lists in the sealed store.
std::vector<std::string> Given(std::string_view key)
{
    std::vector<std::string> given;
    FromJson(PPManager::Read<std::string>(key, [] { return std::string("[]"); }), given);
    return given;
}

bool GiveOnce(std::string_view key, const std::string& id)
{
    std::vector<std::string> given = Given(key);
    if (std::ranges::find(given, id) != given.end())
        return false;
    given.push_back(id);
    PPManager::Write(key, ToJson(given));
    return true;
}

constexpr std::string_view PostsKey = "__FAKE_SERVER_POSTS";
constexpr std::string_view CouponsKey = "__FAKE_SERVER_COUPONS";
constexpr std::string_view AccountKey = "__FAKE_SERVER_ACCOUNT";

struct Post
{
    int id;
    std::string_view term;
    std::string_view gems;
};

constexpr std::array posts{Post{1, "Post/Welcome", "50"}, Post{2, "Post/Lanterns", "30"}, Post{3, "Post/Thanks", "20"}};

RewardInfo Gems(std::string_view amount)
{
    return {.RewardType = RewardType::Cash, .RewardValue = std::string(amount), .RewardCount = 1};
}

// A yearly event's days. The one that is on, or comes next.
struct Window
{
    NetDate start, end;
};

Window Yearly(int month, int day, int length)
{
    const Ticks now = MyDeviceTime::DateTimeNow();
    const int year = DateTime::FromTicks(now).Year;
    for (int next = year - 1;; ++next)
    {
        const Ticks start = DateTime{next, month, day}.ToTicks(), end = start + length * TicksPerDay;
        if (end > now)
            return {{start}, {end}};
    }
}
}

void FakeServer::GetLaunchingConfig(NetCallback<LaunchingConfig> callback)
{
    LaunchingConfig config = MyNetManager::GetDefaultLaunchingConfig();
    config.post_box_reward_id = posts.back().id;

    const auto set = [](bool& isEnabled, NetDate& start, NetDate& end, const Window& window)
    {
        isEnabled = true;
        start = window.start;
        end = window.end;
    };
    set(config.ev_halloween_enable, config.ev_halloween_start_time, config.ev_halloween_end_time, Yearly(10, 18, 21));
    set(config.ev_halloweentoday_enable, config.ev_halloweentoday_start_time, config.ev_halloweentoday_end_time, Yearly(10, 31, 1));
    set(config.ev_blackfriday_enable, config.ev_blackfriday_start_time, config.ev_blackfriday_end_time, Yearly(11, 20, 10));
    set(config.ev_christmas_enable, config.ev_christmas_start_time, config.ev_christmas_end_time, Yearly(12, 14, 21));
    set(config.ev_winterattend_enable, config.ev_winterattend_start_time, config.ev_winterattend_end_time, Yearly(12, 14, 28));
    set(config.ev_snowflake_enable, config.ev_snowflake_start_time, config.ev_snowflake_end_time, Yearly(1, 8, 24));
    set(config.ev_valentine_enable, config.ev_valentine_start_time, config.ev_valentine_end_time, Yearly(2, 5, 18));
    set(config.ev_boosting_enable, config.ev_boosting_start_time, config.ev_boosting_end_time, Yearly(5, 1, 7));
    config.ev_boosting_value = 2;
    Answer(callback, std::move(config));
}

void FakeServer::Login(const std::string& secretId, NetCallback<LoginResData> callback)
{
    // The account belongs to the installation that logged in first.
    const std::string owner = PPManager::Read<std::string>(AccountKey, [&] { return secretId; });
    if (owner == secretId)
        Answer<LoginResData>(callback, {.UserIdx = 1});
    else
        Answer<LoginResData>(callback, {.UserIdx = -1, .Status = ResultStatus::Failed});
}

void FakeServer::SaveUserInfo(::SaveUserInfo, NetCallback<SaveSaveUserInfoResData> callback)
{
    Answer<SaveSaveUserInfoResData>(callback, {});    // the record is on this device already
}

void FakeServer::GetPostBox(NetCallback<GetPostBoxResData> callback)
{
    GetPostBoxResData result;
    const std::vector<std::string> given = Given(PostsKey);
    for (const Post& post : posts)
        if (std::ranges::find(given, std::to_string(post.id)) == given.end())
            result.PostList.push_back({post.id, {{"*", Text(post.term)}}, {Gems(post.gems)}});
    Answer(callback, std::move(result));
}

void FakeServer::SetReceivePost(int postId, NetCallback<SetReceivePostResData> callback)
{
    const bool isKnown = std::ranges::find(posts, postId, &Post::id) != posts.end();
    const bool isGiven = isKnown && GiveOnce(PostsKey, std::to_string(postId));
    Answer<SetReceivePostResData>(callback, {isGiven ? ResultStatus::Success : ResultStatus::Failed});
}

void FakeServer::GetCouponReward(const std::string& couponCode, NetCallback<GetCouponRewardResData> callback)
{
    std::string code = couponCode;
    std::ranges::transform(code, code.begin(), [](char sign) { return static_cast<char>(std::toupper(static_cast<uint8_t>(sign))); });

    // "MOONBEAN 30, LANTERN 20": codes and their gems
    std::string coupons = Settings::Get("offline.coupons");
    std::vector<std::string> known;
    ParseValue(coupons, known);
    const auto coupon =
        std::ranges::find_if(known, [&](const std::string& entry) { return !code.empty() && entry.starts_with(code + " "); });
    if (coupon == known.end())
        Answer<GetCouponRewardResData>(callback, {.Status = ResultStatus::InvalidCoupon});
    else if (!GiveOnce(CouponsKey, code))
        Answer<GetCouponRewardResData>(callback, {.Status = ResultStatus::UsedCoupon});
    else
        Answer<GetCouponRewardResData>(callback, {.RewardList = {Gems(coupon->substr(code.size() + 1))}});
}

void FakeServer::GetReward(NetCallback<GetRewardResData> callback)
{
    Answer<GetRewardResData>(callback, {});    // there is nothing to make up for
}

void FakeServer::GetSubscriptionShopItemInfo(NetCallback<GetSubscriptionShopItemInfoResData> callback)
{
    Answer<GetSubscriptionShopItemInfoResData>(callback, {});
}

void FakeServer::UseAdSkipTicket(int totalTicket, NetCallback<UseAdSkipTicketResData> callback)
{
    Answer<UseAdSkipTicketResData>(callback, {totalTicket > 0 ? ResultStatus::Success : ResultStatus::Failed});
}

// One reading for today, one for tomorrow. The stars say the same to everybody of a sign on one day.
void FakeServer::GetDailyHoroscope(const std::string& constId, NetCallback<GetDailyHoroscopeResData> callback)
{
    constexpr int textCount = 12;    // for each side of life
    GetDailyHoroscopeResData result;
    const int64_t today = MyDeviceTime::DateTimeNow() / TicksPerDay;
    for (const int64_t day : {today, today + 1})
    {
        std::mt19937_64 chance(std::hash<std::string>()(constId) + static_cast<uint64_t>(day) * 1'000'003);
        const auto say = [&](std::string_view side)
        { return Text("Horoscope/" + std::string(side) + std::to_string(chance() % textCount + 1)); };
        result.HoroscopeList.push_back({say("Life"), say("Work"), say("Health"), say("Travel"), say("Luck"), say("Mood")});
    }
    Answer(callback, std::move(result));
}
