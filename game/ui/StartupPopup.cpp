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
    static std::vector<StartupPopup> offers;    // made with the first one: they come before main begins
    return offers;
}

std::string ToldKey(const StartupPopup& offer)
{
    return "ToldNews" + offer.news.name;
}
}

bool StartupPopup::IsWorthShowing() const
{
    const auto isToldAlready = [this] { return PPManager::Read<Ticks>(ToldKey(*this), 0) >= news.since(); };
    return isDue() && !(news.since && (PeriodNotes::IsFirstDay() || isToldAlready()));
}

// A task of its own: one that fails doesn't keep the others away.
Task StartupPopup::Greet(const StartupPopup* offer)
{
    if (!offer->IsWorthShowing())
        co_return;
    co_await UntilPlayerIsFree();    // the last one may have led further
    if (!offer->IsWorthShowing())    // the player was quicker
        co_return;
    if (offer->news.since)
        PPManager::Write(ToldKey(*offer), MyDeviceTime::DateTimeNow());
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
            co_await Greet(&offer);
}
