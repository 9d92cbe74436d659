#pragma once

#include "game/humans/CommonMyAction.h"

// A tour of an action point's markers, which are its child objects. The character plays the same animation at each marker, such as digging.
// The next tour continues where this one ended.
class TourMyAction : public CommonMyAction
{
public:
    using CommonMyAction::CommonMyAction;

    Task CoPlay() override;

protected:
    virtual Task Work();    // plays the animation at one marker
};

// A guard's tour. The character keeps watch for two seconds at each marker, and may also speak between markers.
class Area9MonitoringMyAction : public TourMyAction
{
public:
    using TourMyAction::TourMyAction;

protected:
    Task Work() override;
};

// A slow walk along an action point's markers, during which the character reads a book.
class Area3WalkingMyAction : public CommonMyAction
{
public:
    using CommonMyAction::CommonMyAction;

    Task CoPlay() override;
    void Exit() override;
};

// A rest in a rocking chair, which rocks while the character sits in it.
class Area8ChairSitMyAction : public CommonMyAction
{
public:
    using CommonMyAction::CommonMyAction;

    Task CoPlay() override;
    void Exit() override;

private:
    void RockChair(bool isRocking);
};
