#pragma once

#include "game/humans/CommonMyAction.h"

// Goes from marker to marker of a place and does the same at each: picks up, digs. The next time they go on where they stopped.
class TourMyAction : public CommonMyAction
{
public:
    using CommonMyAction::CommonMyAction;

    Task CoPlay() override;

protected:
    virtual Task Work();
};

// Keeps watch for a moment, with one line until the next marker.
class Area9MonitoringMyAction : public TourMyAction
{
public:
    using TourMyAction::TourMyAction;

protected:
    Task Work() override;
};

// Walks about, slowly, doing something on the way.
class Area3WalkingMyAction : public CommonMyAction
{
public:
    using CommonMyAction::CommonMyAction;

    Task CoPlay() override;
    void Exit() override;
};

// Sits down in a chair that rocks with them.
class Area8ChairSitMyAction : public CommonMyAction
{
public:
    using CommonMyAction::CommonMyAction;

    Task CoPlay() override;
    void Exit() override;

private:
    void RockChair(bool isRocking);
};
