#pragma once

#include "engine/base/Enum.h"

// When a line may be said: always, from 5 to 10 in the morning (Early), from 23 to 4 at night (Late), in a certain season, or while the
// Moon is a crescent (ThinMoon) or full. The season depends on the player's latitude. In the tropics, lines for a season are never said.
ENUM(TalkTime, Always, Early, Late, Spring, Summer, Autumn, Winter, ThinMoon, FullMoon)

// One of a character's lines in content/texts/talk.csv. Layouts refer to it by number, and may add a time: "7", or "20 Winter".
struct TalkLine
{
    static constexpr std::string_view Expected = "a line number in content/texts/talk.csv, such as 7, or with a TalkTime: 20 Winter";

    int number = 0;
    TalkTime time = TalkTime::Always;

    static const std::vector<TalkLine> Anywhere;    // lines that fit any place

    bool IsTrueNow() const;    // true if the line fits the current time, season and phase of the Moon

    // Picks a line that the character has never said or, if there is none, the one said longest ago. Records it as said, and returns its
    // text key. The record is kept on the device, so it survives a restart. `lines` must not be empty.
    static std::string Next(const std::string& humanId, std::span<const TalkLine> lines);

    // Returns a number that tells how recently the character has spoken: higher is more recent, and 0 means never.
    static size_t LastOf(const std::string& humanId);
};

bool ParseValue(std::string_view text, TalkLine& line);
