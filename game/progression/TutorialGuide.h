#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/TutorialMask.h"

// Something that the player has just done, which can end a step of the tutorial. Features report it with TutorialGuide::Reached.
ENUM(TutorialMoment, HeartTouched, AreaListOpened, AreaLevelledUp, AreaOpened, AreaListClosed, HumanLevelledUp, AnimalListOpened,
     AnimalDetailOpened, AnimalSummoned, ConstellationListOpened, ConstellationOpened, ConstellationLabOpened, ConstellationLabClosed,
     ConstellationListClosed, PlanetOpened, SkillShown, PhotoTaken, QuickMenuOpened)

// The arrow that shows new players what to tap next, while the rest of the screen is dark. Each feature adds hints for its own tutorial:
//
//     const bool areHintsAdded = TutorialGuide::AddHint("mountButton", [] { return IsAt(CostumeTutorialStep::CostumeSetTouch); },
//                                                       "Tutorial/Tutor_Guide_10_3");
//
// Of the hints whose condition is true, the guide shows the first one whose target can be tapped. It skips targets that are hidden or that
// the player can't afford. A tap on the target doesn't end the hint: the feature has to make the hint's condition false. For the hints of
// MainTutorial, features do so by calling Reached.
class TutorialGuide : public Component
{
public:
    static void Reached(TutorialMoment moment);

    // Add a hint. The first overload points at the object named `targetName` while `isNext` returns true. The second one points at the
    // object that `next` returns, unless that is nullptr. `term` is the key of the text beside the arrow, and may be empty. A target in the
    // 3D world needs a Collider.
    static bool AddHint(std::string_view targetName, std::function<bool()> isNext, std::string_view term = {});
    static bool AddHint(std::function<const Object*()> next, std::string_view term = {});

    static bool IsLeading();    // true while a hint is shown, and for three seconds afterwards
    static bool IsWaiting();    // true while a hint is fully visible and waiting for a tap

    Ref<TutorialMask> mask;
    Ref<Label> descLabel;
    std::vector<Ref<Widget>> walls;    // block touches around the target

    Vector2 Finger() const { return _finger; }    // where the player should tap

protected:
    void OnStart() override;

private:
    struct Goal;

    static std::optional<Goal> Find(const Object* target);
    std::optional<Goal> Next();
    void MoveCameraToTarget();

    Task _lead();
    void SetWalls(bool areActive);
    void Show(const Goal& goal);
    void Report(std::string_view term);    // reports the hint to analytics

    Vector2 _finger{0};
    std::string _reportedTerm;             // text key of the last hint that was reported to analytics
    Ref<const Object> _offScreenTarget;    // the target of the current hint, if it is off screen
    Ref<const Object> _lastShownTarget;    // the last target that the guide moved the camera to
    bool _hasMovedAway = false;            // true once the player has moved the camera away from _lastShownTarget
    double _idleSince = 0;                 // Clock::Time() when the player last did something
};
