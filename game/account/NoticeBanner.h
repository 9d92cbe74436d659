#pragma once

#include "engine/ui/Label.h"
#include "game/backend/GameMaster.h"

// A notice from the server. Its text scrolls across the screen from right to left, over and over for a minute. Once the whole text has
// scrolled past, the notice isn't shown again when the game next starts. The banner is invisible while HudBanner shows a message.
class NoticeBanner : public Component
{
public:
    Ref<Widget> pivot, way;    // `way` is the strip along which the text scrolls
    Ref<Label> descLabel;

    void Init(const BannerNoticeInfo& info);

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    Task _showWhenFree();
    Task _scroll(int id);

    bool _isFirstSession = false;
};
