#pragma once

#include "game/core/MyDeviceTime.h"
#include "game/core/SaveUserInfo.h"

// What the record notes about a day, a season or a festival is that one's alone: beside it stands a time that lies within it. With another
// one a new page begins. The old one is kept, for calendars are set wrong, and right again: nothing is lost by it, and nothing comes twice.
//
//     PeriodNotes::TurnTo("Race3", {window.start, window.end}, save.EventMission3Time, save.EventMission3Point, save.GotEventMission3RewardList);
class PeriodNotes
{
public:
    struct Days
    {
        Ticks start = 0, end = 0;

        bool Have(Ticks moment) const { return start <= moment && moment < end; }
    };

    static Days Today();

    static bool IsFirstDay();    // whoever begins today has enough to look at

    // To the page of these days, which are now. True when it is a new one.
    template <class... Notes>
    static bool TurnTo(std::string_view id, Days days, Ticks& time, Notes&... notes)
    {
        if (days.Have(time))
            return false;
        const std::optional<PeriodNotesPage> page = Change({std::string(id), time, {ToJson(notes)...}}, days);
        time = page ? page->Time : MyDeviceTime::DateTimeNow();
        size_t line = 0;
        ((notes = page ? Read<Notes>(*page, line++) : Notes()), ...);
        return !page;
    }

    static bool HasPage(std::string_view id, Days days, Ticks time);    // also one that was turned over

private:
    // Puts one page away and takes out that of these days.
    static std::optional<PeriodNotesPage> Change(PeriodNotesPage page, Days days);

    template <class Note>
    static Note Read(const PeriodNotesPage& page, size_t line)
    {
        Note note{};
        if (line < page.Notes.size())
            FromJson(page.Notes[line], note);
        return note;
    }
};
