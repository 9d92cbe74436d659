#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/TutorialMask.h"

ENUM(TutorialMoment, HeartTouched, AreaListOpened, AreaLevelledUp, AreaOpened, AreaListClosed, HumanLevelledUp, AnimalListOpened,
     AnimalDetailOpened, AnimalSummoned, ConstellationListOpened, ConstellationOpened, ConstellationLabOpened, ConstellationLabClosed,
     ConstellationListClosed, PlanetOpened, SkillShown, PhotoTaken, QuickMenuOpened)

// Takes new players by the hand. A feature says what is to be touched next, as long as its step lasts:
//
//     const bool areHintsAdded = TutorialGuide::AddHint("mountButton", [] { return IsAt(CostumeTutorialStep::CostumeSetTouch); }, "Tutorial/Tutor_Guide_10_3");
//
// The guide goes there whenever a finger could, and leaves all the rest in the dark: nobody is led to something hidden, or to a price that
// they can't pay. The touch itself ends the step. At some moments, which features tell, it also gives something.
class TutorialGuide : public Component
{
public:
    static void Reached(TutorialMoment moment);

    // Without a term the arrow says enough. In the world it needs a collider.
    static bool AddHint(std::string_view thing, std::function<bool()> isNext, std::string_view term = {});
    static bool AddHint(std::function<const Object*()> next, std::string_view term = {});

    static bool IsLeading();    // or has just now
    static bool IsWaiting();    // for a touch

    Ref<TutorialMask> mask;
    Ref<Label> descLabel;
    std::vector<Ref<Widget>> walls;    // take the touches around what is shown

    Vector2 Finger() const { return _finger; }    // where it is to come down

protected:
    void OnStart() override;

private:
    struct Goal;

    static std::optional<Goal> Find(const Object* target);
    std::optional<Goal> Next();
    void BringBack();

    Task _lead();
    void SetWalls(bool areThere);
    void Show(const Goal& goal);
    void Tell(std::string_view term);    // for the analytics

    Vector2 _finger{0};
    std::string _told;
    Ref<const Object> _lost, _broughtBack;    // goals that nobody could see
    bool _isOnOwnWay = false;                 // the player, since then
    double _restsSince = 0;
};
