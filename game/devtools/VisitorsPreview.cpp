#include "game/camera/MyCinematicManager.h"
#include "game/sky/SkyReveals.h"
#include "game/world/SpecialLandPropManager.h"

// Plays four cinematics in a row, for screenshots: a unicorn with hearts, the launch of a probe to Mars, a character throwing a star up to
// its constellation, and a unicorn with stars. Run it with:
// ./play --workshop --shot look.png --scene scStars --after 14 --open VisitorsPreview --series 4
class VisitorsPreview : public Component
{
protected:
    void OnStart() override { Run(_all()); }

private:
    Task _all();
    Task _unicorn(RewardType type);
};

LAYOUT(VisitorsPreview);

Task VisitorsPreview::_all()
{
    co_await _unicorn(RewardType::Heart);
    bool isBack = false;
    SpecialLandPropManager::instance->spaceProb->Show("Mars", [&isBack] { isBack = true; });
    co_await Until([&isBack] { return isBack; });
    co_await Seconds(1);
    co_await SkyReveals::CompleteConstellation("Aqr");
    co_await Seconds(1);
    co_await _unicorn(RewardType::Star);
}

Task VisitorsPreview::_unicorn(RewardType type)
{
    SpecialLandPropManager& props = *SpecialLandPropManager::instance;
    props.SpawnUnicorn(type);
    co_await Seconds(5);
    props.ReturnUnicorn(type, 120);
    co_await Until([&props, type] { return props.IsInactiveUnicorn(type) && !MyCinematicManager::IsRunning(); });
    co_await Seconds(2);
}
