#pragma once

#include "engine/base/Clock.h"
#include "engine/base/Enum.h"

// What the garden tells the player while they are away. The values are the notifications' ids.
ENUM(LocalNotificationType, local_noti_gamemoney, local_noti_moon, local_noti_week_1, local_noti_exploration, local_noti_24h,
     local_noti_pm9)

// Plans them when the player leaves: that a journey is over, that no more hearts gather, a word each evening, and that the Moon has changed. Never
// in the small hours, and at least an hour apart: what comes later in this list gives way.
class LocalNotifications
{
public:
    static void RegisterLocalNotification();    // in place of all that was planned; nothing when the player wants none
    static void CancelAllLocalNotification();
    static void OnLocalNotificationClicked(int id);

    static bool IsQuietHour(Ticks time);
    static Ticks UntilTomorrowEvening(Ticks localNow);    // nine o'clock
    static std::string MoonIcon(int phase);
};
