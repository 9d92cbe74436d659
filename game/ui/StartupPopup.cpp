#include "game/ui/StartupPopup.h"

#include "engine/tasks/Reply.h"
#include "game/core/PPManager.h"
#include "game/core/PeriodNotes.h"
#include "game/ui/PopupManager.h"
#include "game/ui/UntilPlayerIsFree.h"

namespace
{
std::vector<StartupPopup>& Offers()
{
    static std::vector<StartupPopup> offers;    // a global variable might not be initialised yet, because Add is called before main
    return offers;
}

std::string LastShownKey(const StartupPopup& offer)
{
    return "ToldNews" + offer.news.name;
}
}

bool StartupPopup::IsToShow() const
{
    const auto wasShown = [this] { return PPManager::Read<Ticks>(LastShownKey(*this), 0) >= news.since(); };
    return isDue() && !(news.since && (PeriodNotes::IsFirstDay() || wasShown()));
}

// Each popup has a task of its own, so that an exception in one of them doesn't stop the others.
Task StartupPopup::ShowIfDue(const StartupPopup* offer)
{
    if (!offer->IsToShow())
        co_return;
    co_await UntilPlayerIsFree();    // the previous popup may have opened another one
    if (!offer->IsToShow())          // the player may have opened the popup in the meantime
        co_return;
    if (offer->news.since)
        PPManager::Write(LastShownKey(*offer), MyDeviceTime::DateTimeNow());
    Reply<bool> closed;
    offer->show()->WhenClosed(closed.Callback());
    co_await closed;
}

bool StartupPopup::Add(StartupPopup offer)
{
    Offers().insert(std::ranges::upper_bound(Offers(), offer.order, {}, &StartupPopup::order), std::move(offer));
    return true;
}

Task StartupPopup::ShowAll()
{
    return ShowUntil(std::numeric_limits<int>::max());
}

Task StartupPopup::ShowUntil(int lastOrder)
{
    for (const StartupPopup& offer : Offers())
        if (offer.order <= lastOrder)
            co_await ShowIfDue(&offer);
}
