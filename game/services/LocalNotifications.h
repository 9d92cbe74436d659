#pragma once

#include "engine/base/Clock.h"
#include "engine/base/Enum.h"

// The notifications that the device shows while the player is away. The enumerators' numbers are the notification ids.
ENUM(LocalNotificationType, local_noti_gamemoney, local_noti_moon, local_noti_week_1, local_noti_exploration, local_noti_24h,
     local_noti_pm9)

// Schedules notifications for when the player is away: the end of a planet exploration, a full offline reward, a greeting each evening, and
// a new phase of the Moon. If two are less than an hour apart, only the one listed first is shown. None are shown between 1:00 and 7:00.
class LocalNotifications
{
public:
    static void RegisterLocalNotification();    // replaces all scheduled notifications; schedules none if the player has switched them off
    static void CancelAllLocalNotification();
    static void OnLocalNotificationClicked(int id);    // reports the tap to the analytics service

    static bool IsQuietHour(Ticks time);                  // true between 1:00 and 7:00
    static Ticks UntilTomorrowEvening(Ticks localNow);    // returns the time until 21:00 tomorrow

    // Returns an icon of the Moon as it looks from this latitude, in degrees. `moonAge` is in days, 1 to 29.
    static std::string MoonIcon(int moonAge, float latitude);
};
