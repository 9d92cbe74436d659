#pragma once

#include "engine/base/Enum.h"

// When a line is true: by the player's clock, the season where they live (on some islands there is none), and tonight's Moon.
ENUM(TalkTime, Always, Early, Late, Spring, Summer, Autumn, Winter, ThinMoon, FullMoon)

// One of the lines that each of the folk has in content/texts/talk.csv. A place names it by its number: "7", or "20 Winter".
struct TalkLine
{
    int number = 0;
    TalkTime time = TalkTime::Always;

    static const std::vector<TalkLine> Anywhere;

    bool IsTrueNow() const;

    // The term of what somebody says next: what they haven't said for the longest time, on whichever evening that was.
    static std::string Next(const std::string& humanId, std::span<const TalkLine> lines);

    // Where the last thing that somebody said stands among those of all, the latest last; 0 for who never spoke
    static size_t LastOf(const std::string& humanId);
};

bool ParseValue(std::string_view text, TalkLine& line);
