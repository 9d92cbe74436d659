#pragma once

// The first unicorn that comes by: the guide leads to it, and its hearts are a present.
class FilmTutorial
{
public:
    static bool IsAwaited();      // it comes now
    static bool TakePresent();    // whether this is the first one; only once
};
