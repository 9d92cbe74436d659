#include "engine/device/Notifications.h"

#include "engine/base/Json.h"
#include "engine/base/PerRun.h"
#include "engine/storage/Preferences.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

namespace
{
constexpr std::string_view Key = "Notifications";

PerRun<std::unique_ptr<Notifications>> current;
}

Notifications& Notifications::Current()
{
    if (!*current)
        current->reset(new Notifications);
    return **current;
}

Notifications::Notifications()
{
    FromJson(Preferences::Lasting().Get<std::string>(Key), _scheduled);
}

void Notifications::Keep() const
{
    Preferences::Lasting().Set(Key, ToJson(_scheduled));
    Preferences::Flush();
}

void Notifications::Schedule(Notification notification)
{
    _scheduled.insert(std::ranges::upper_bound(_scheduled, notification.Time, {}, &Notification::Time), std::move(notification));
    Keep();
}

void Notifications::CancelAll()
{
    if (std::exchange(_scheduled, {}).empty())
        return;
    Keep();
}

std::vector<Notification> Notifications::TakeDue()
{
    std::vector<Notification> due;
    while (!_scheduled.empty() && _scheduled.front().Time <= Clock::UtcNow())
    {
        Notification next = _scheduled.front();
        _scheduled.erase(_scheduled.begin());
        due.push_back(next);
        next.Time += next.Interval;
        if (next.Interval > 0)
            _scheduled.insert(std::ranges::upper_bound(_scheduled, next.Time, {}, &Notification::Time), next);
    }
    if (!due.empty())
        Keep();
    return due;
}

// Where the desktop has no such command, nothing is shown.
void Notifications::ShowOnDesktop(const Notification& notification)
{
    std::string command = "notify-send", name = "--app-name=Velume Orchid", end = "--", title = notification.Title,
                text = notification.Text;
    std::array<char*, 6> words{command.data(), name.data(), end.data(), title.data(), text.data(), nullptr};
    while (waitpid(-1, nullptr, WNOHANG) > 0)    // those of before have ended
        ;
    pid_t process = 0;
    posix_spawnp(&process, command.c_str(), nullptr, nullptr, words.data(), environ);
}
