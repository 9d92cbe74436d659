#include "game/core/PeriodNotes.h"

#include "game/core/GameData.h"

namespace
{
constexpr int MaxPages = 12;    // maximum number of pages per id; older ones are deleted

std::vector<PeriodNotesPage>& Pages()
{
    return Save().AlmanacPageList;
}

auto Find(std::string_view id, PeriodNotes::Days days)
{
    return std::ranges::find_if(Pages(), [&](const PeriodNotesPage& page) { return page.Id == id && days.Have(page.Time); });
}
}

PeriodNotes::Days PeriodNotes::Today()
{
    const Ticks now = MyDeviceTime::DateTimeNow(), midnight = now - now % TicksPerDay;
    return {midnight, midnight + TicksPerDay};
}

bool PeriodNotes::IsFirstDay()
{
    return Today().Have(Save().GameBeginTime);
}

bool PeriodNotes::HasPage(std::string_view id, Days days, Ticks time)
{
    return days.Have(time) || Find(id, days) != Pages().end();
}

std::optional<PeriodNotesPage> PeriodNotes::Change(PeriodNotesPage page, Days days)
{
    std::optional<PeriodNotesPage> wanted;
    if (const auto found = Find(page.Id, days); found != Pages().end())
    {
        wanted = std::move(*found);
        Pages().erase(found);
    }
    if (page.Time != 0)
        Pages().insert(Pages().begin(), page);
    int count = 0;
    std::erase_if(Pages(), [&](const PeriodNotesPage& old) { return old.Id == page.Id && ++count > MaxPages; });
    return wanted;
}
