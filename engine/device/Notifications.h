#pragma once

#include "engine/base/Clock.h"
#include "engine/base/Fields.h"

// A notification that the device shows while the game isn't visible.
struct Notification
{
    int Id = 0;
    std::string Title, Text;
    std::string Profile;    // the name of the sound that the device plays
    Ticks Time = 0;         // when the notification is due, in UTC
    Ticks Interval = 0;     // time between repeats; 0 if the notification isn't repeated

    FIELDS(Id, Title, Text, Profile, Time, Interval)
};

// The notifications that the game has scheduled. They are stored in the profile. A desktop shows them only while the game is running in the
// background, because nothing could show them once the game has quit.
class Notifications
{
public:
    static Notifications& Current();    // returns the singleton, which reloads the stored notifications when the game restarts

    void Schedule(Notification notification);
    void CancelAll();

    std::vector<Notification> TakeDue();    // returns the notifications to show now, earliest first; reschedules those that repeat

    static void Tap(int id);    // reports that the player has tapped a notification

    // Sets the function that receives the id of each tapped notification. Taps from before this call are passed on too, because a tap may
    // have started the game.
    static void WhenTapped(std::function<void(int id)> call);

    static void ShowOnDesktop(const Notification& notification);
    static bool PollDesktop();    // calls Tap for each notification that was tapped on the desktop; returns true if there were any

private:
    Notifications();
    void Store() const;

    std::vector<Notification> _scheduled;
};
