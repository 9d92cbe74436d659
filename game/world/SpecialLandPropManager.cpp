#include "game/world/SpecialLandPropManager.h"

#include "engine/paths/Paths.h"
#include "engine/render/Model.h"

LAYOUT(SpecialLandPropManager, trainController, kartController, tailorMannequin, whiteUnicornController, blackUnicornController,
       ufoController, spaceProb);

Ref<SpecialLandPropManager> SpecialLandPropManager::instance;

namespace
{
constexpr int Tailor = 2, CarRacer = 4, TrainDeputy = 5;    // costume numbers
}

void SpecialLandPropManager::OnCreate()
{
    if (!instance)
        instance = this;
}

void SpecialLandPropManager::OpenEquipProps(int equipSetNum, Object* pivot)
{
    _pivots[equipSetNum] = pivot;
    if (equipSetNum == Tailor)
        CallTailorMannequin(pivot);
    else if (equipSetNum == CarRacer)
        CallKart(pivot);
    else if (equipSetNum == TrainDeputy)
        trainController->ShowTrain();
}

// Does nothing if another character has put on the same costume in the meantime, because the prop now belongs to that character.
void SpecialLandPropManager::CloseEquipProps(int equipSetNum, Object* pivot)
{
    if (_pivots[equipSetNum].Get() != pivot)
        return;
    if (equipSetNum == Tailor)
        tailorMannequin->SetActive(false);
    else if (equipSetNum == CarRacer)
        kartController->Disable();
}

void SpecialLandPropManager::CallTailorMannequin(const Object* root)
{
    tailorMannequin->SetPosition(Paths::Nearest(root->ToWorld({-0.3956f, 0, 1.0852f}), Paths::Places::Walkable));
    tailorMannequin->SetRotation(root->Rotation());
    tailorMannequin->SetActive(true);
}

KartController* SpecialLandPropManager::CallKart(const Object* root)
{
    kartController->Enable(KartController::ParkingPlace(*root), root->Rotation());
    return kartController.Get();
}

TrainController* SpecialLandPropManager::GetTrainController()
{
    trainController->CallTrain();
    return trainController.Get();
}

void SpecialLandPropManager::CreateUIHumanShowWindowProps(int setNum, Object* uiHuman)
{
    struct Prop
    {
        const char* model;
        Vector3 place;
        float size;
    };

    static const std::map<int, Prop> props{{Tailor, {"TailorMannequin", {-0.95f, 0, 0.2f}, 1}},
                                           {CarRacer, {"Kart", {0, 0, 0}, 1}},
                                           {TrainDeputy, {"Train", {-0.92f, 0, -0.4f}, 0.3f}}};
    const auto prop = props.find(setNum);
    if (prop == props.end())
        return;
    Object* thing = World::Create(prop->second.model, uiHuman);
    thing->layer = uiHuman->layer;
    thing->SetLocalPosition(prop->second.place);
    thing->SetLocalScale(prop->second.size);
    thing->AddComponent<Model>()->SetModel(prop->second.model);
    if (setNum != Tailor)
        thing->AddComponent<Animator>()->SetModel(prop->second.model);
}

// --- unicorns ---

UnicornController* SpecialLandPropManager::Unicorn(RewardType type) const
{
    return type == RewardType::Heart ? whiteUnicornController.Get() : type == RewardType::Star ? blackUnicornController.Get() : nullptr;
}

bool SpecialLandPropManager::IsInactiveUnicorn(RewardType type) const
{
    const UnicornController* unicorn = Unicorn(type);
    return !unicorn || !unicorn->IsActiveInHierarchy();
}

void SpecialLandPropManager::SpawnUnicorn(RewardType type)
{
    if (UnicornController* unicorn = Unicorn(type))
        unicorn->Show();
}

void SpecialLandPropManager::ReturnUnicorn(RewardType type, double value, Vector3 pos)
{
    if (UnicornController* unicorn = Unicorn(type))
        unicorn->Leave(value, pos);
}

std::vector<Vector3> SpecialLandPropManager::GetRoadPath(const Object* human)
{
    constexpr float side = 4;
    const Vector3 place = human->Position();
    return {place + Vector3(side, 0, 0), place + Vector3(side, 0, -side), place + Vector3(0, 0, -side), place};
}
