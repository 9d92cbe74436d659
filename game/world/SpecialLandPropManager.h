#pragma once

#include "game/core/RewardType.h"
#include "game/world/KartController.h"
#include "game/world/ProbeLaunch.h"
#include "game/world/TrainController.h"
#include "game/world/UFOController.h"
#include "game/world/UnicornController.h"

// Keeps what belongs to no area: the things that three costumes bring, the unicorns, the probe that starts to the planets.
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

    // Of a whole costume that somebody puts on or takes off; the pivot is where they show it. The train stays for good.
    void OpenEquipProps(int equipSetNum, Object* pivot);
    void CloseEquipProps(int equipSetNum, Object* pivot);

    void CallTailorMannequin(const Object* root);    // before somebody, a little to their left
    KartController* CallKart(const Object* root);
    TrainController* GetTrainController();    // and it comes

    void DisableTrainProps() { trainController->HideTrain(); }

    static void CreateUIHumanShowWindowProps(int setNum, Object* uiHuman);    // beside a figure on a card

    // The white unicorn brings hearts, the black one stars.
    bool IsInactiveUnicorn(RewardType type) const;
    void SpawnUnicorn(RewardType type);
    void ReturnUnicorn(RewardType type, double value = 0, Vector3 pos = {});    // with what the player gets for a film

    void ShowUFO() { ufoController->Show(); }

    void HideUFO() { ufoController->Hide(); }

    void ShowVisitor(RewardType type) { type == RewardType::Cash ? ShowUFO() : SpawnUnicorn(type); }

    static std::vector<Vector3> GetRoadPath(const Object* human);    // round a place beside them

protected:
    void OnCreate() override;

private:
    UnicornController* Unicorn(RewardType type) const;

    std::map<int, Ref<Object>> _pivots;    // by costume
};
