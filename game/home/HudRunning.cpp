#include "game/core/GameData.h"
#include "game/core/MyDeviceTime.h"
#include "game/core/PPManager.h"
#include "game/ui/HudEntry.h"

// The Running zone: the number of tickets for skipping rewarded ads, and the time left for each running boost. Long boosts come first, so
// that few other entries have to move when a short one ends.
namespace
{
// Adds an entry that is shown until the time returned by `ends`.
bool AddUntil(int order, std::string name, std::string icon, const std::function<Ticks()>& ends)
{
    return HudEntry::Add({.zone = HudZone::Running,
                          .order = order,
                          .name = std::move(name),
                          .icon = std::move(icon),
                          .isShown = [ends] { return MyDeviceTime::CachedDateTimeNow() < ends(); },
                          .ends = ends});
}

const bool areShown = HudEntry::Add({.zone = HudZone::Running,
                                     .name = "ticketCount",
                                     .icon = "icon_ticket",
                                     .isShown = [] { return GameData::instance->TotalAdTicket() > 0; },
                                     .count = [] { return static_cast<int>(GameData::instance->TotalAdTicket()); }}) &&
                      AddUntil(1, "subscriptionTime", "img_premium_01", [] { return Save().AutoRenewSubscriptionExpireTime; }) &&
                      AddUntil(2, "monthlyTicketTime", "icon_calendar", [] { return Save().EndCashTicketTime; }) &&
                      AddUntil(4, "heartBoostTime", "icon_heart_x2", PPManager::GetAdHeartBuffTime) &&
                      AddUntil(5, "starBoostTime", "icon_star_x2", PPManager::GetAdStarBuffTime);
}
