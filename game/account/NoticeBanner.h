#pragma once

#include "engine/ui/Label.h"
#include "game/backend/GameMaster.h"

// A line of news that travels over the garden for the first minute, several times from right to left, and at one start only. What else is told
// there comes first.
class NoticeBanner : public Component
{
public:
    Ref<Widget> pivot, way;
    Ref<Label> descLabel;

    void Init(const BannerNoticeInfo& info);

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    Task _greet();
    Task _travel(int id);

    bool _isFirstEvening = false;
};
