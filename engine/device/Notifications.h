#pragma once

#include "engine/base/Clock.h"
#include "engine/base/Fields.h"

// Something that the device tells the player while the game is out of sight.
struct Notification
{
    int Id = 0;
    std::string Title, Text;
    std::string Profile;    // its sound
    Ticks Time = 0;         // UTC
    Ticks Interval = 0;     // it comes again after so long; 0 for once

    FIELDS(Id, Title, Text, Profile, Time, Interval)
};

// The device's notifications. This one keeps them in the profile and tells them for as long as the game runs, be it minimised: nothing wakes a game
// that was quit.
class Notifications
{
public:
    static Notifications& Current();    // new in each run of the game

    void Schedule(Notification notification);
    void CancelAll();

    std::vector<Notification> TakeDue();    // the earliest first

    // The player taps one. That may be what starts the game: then whoever listens first is told.
    static void Tap(int id);
    static void WhenTapped(std::function<void(int id)> call);

    static void ShowOnDesktop(const Notification& notification);
    static bool PollDesktop();    // whether one that it shows has been tapped since

private:
    Notifications();
    void Keep() const;

    std::vector<Notification> _scheduled;
};
