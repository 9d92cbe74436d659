#pragma once

#include "game/core/RewardType.h"
#include "game/world/KartController.h"
#include "game/world/ProbeLaunch.h"
#include "game/world/TrainController.h"
#include "game/world/UFOController.h"
#include "game/world/UnicornController.h"

// Manages everything on the island that doesn't belong to an area: the props of three costumes (kart, mannequin and train), the unicorns,
// the UFO, and the space probe that flies to the planets.
class SpecialLandPropManager : public Component
{
public:
    static Ref<SpecialLandPropManager> instance;

    Ref<TrainController> trainController;
    Ref<KartController> kartController;
    Ref<Object> tailorMannequin;
    Ref<UnicornController> whiteUnicornController, blackUnicornController;
    Ref<UFOController> ufoController;
    Ref<ProbeLaunch> spaceProb;

    // Show and hide a costume's prop, when a character puts on the complete costume or takes it off. `pivot` marks where the character uses
    // the prop. The train stays in the sky when the costume is taken off; only DisableTrainProps hides it.
    void OpenEquipProps(int equipSetNum, Object* pivot);
    void CloseEquipProps(int equipSetNum, Object* pivot);

    void CallTailorMannequin(const Object* root);    // places the mannequin in front of `root`, slightly to the left
    KartController* CallKart(const Object* root);    // parks the kart in front of `root`
    TrainController* GetTrainController();           // also starts a ride, unless one is already running

    void DisableTrainProps() { trainController->HideTrain(); }

    static void CreateUIHumanShowWindowProps(int setNum, Object* uiHuman);    // adds the costume's prop to a character in a popup

    // The white unicorn brings hearts, and the black one brings stars.
    bool IsInactiveUnicorn(RewardType type) const;
    void SpawnUnicorn(RewardType type);

    // Makes the unicorn leave. The player gets `value` hearts or stars, whose icons fly to the counter from the screen position `pos`.
    void ReturnUnicorn(RewardType type, double value = 0, Vector3 pos = {});

    void ShowUFO() { ufoController->Show(); }

    void HideUFO() { ufoController->Hide(); }

    // Shows the visitor that offers a rewarded ad for this reward: the UFO for gems, a unicorn for hearts or stars.
    void ShowVisitor(RewardType type) { type == RewardType::Cash ? ShowUFO() : SpawnUnicorn(type); }

    // Returns the corners of a square route for the kart. The route ends at `human`, and its sides are 4 m long and parallel to the world
    // axes.
    static std::vector<Vector3> GetRoadPath(const Object* human);

protected:
    void OnCreate() override;

private:
    UnicornController* Unicorn(RewardType type) const;

    std::map<int, Ref<Object>> _pivots;    // where each costume's prop is used, by costume number
};
