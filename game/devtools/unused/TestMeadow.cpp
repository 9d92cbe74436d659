#include "game/devtools/unused/TestMeadow.h"

#include "engine/base/MyDebug.h"
#include "engine/base/Random.h"
#include "engine/motion/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/ui/Label.h"
#include "game/animals/AnimalBillboards.h"
#include "game/animals/MyAnimal.h"
#include "game/camera/MyCameraController.h"
#include "game/devtools/Workshop.h"
#include "game/home/HudMenus.h"
#include "game/sky/CelestialSphereController.h"
#include "game/sky/ConstellationManager.h"
#include "game/ui/GainLabel.h"

LAYOUT(PathTest);
LAYOUT(TestMeadow, visitor, photographer, path);
LAYOUT(TestMenu, constellationSwitchLabel, OnConstellationSwitchButtonClick, OnGainButtonClick, OnTakePhotoButtonClick, OnBackButtonClick);

namespace
{
// The abbreviations of all constellations, sorted by their Latin names.
constexpr std::array<std::string_view, 88> constellationIds{
    "And", "Ant", "Aps", "Aqr", "Aql", "Ara", "Ari", "Aur", "Boo", "Cae", "Cam", "Cnc", "CVn", "CMa", "CMi", "Cap", "Car", "Cas",
    "Cen", "Cep", "Cet", "Cha", "Cir", "Col", "Com", "CrA", "CrB", "Crv", "Crt", "Cru", "Cyg", "Del", "Dor", "Dra", "Equ", "Eri",
    "For", "Gem", "Gru", "Her", "Hor", "Hya", "Hyi", "Ind", "Lac", "Leo", "LMi", "Lep", "Lib", "Lup", "Lyn", "Lyr", "Men", "Mic",
    "Mon", "Mus", "Nor", "Oct", "Oph", "Ori", "Pav", "Peg", "Per", "Phe", "Pic", "Psc", "PsA", "Pup", "Pyx", "Ret", "Sge", "Sgr",
    "Sco", "Scl", "Sct", "Ser", "Sex", "Tau", "Tel", "Tri", "TrA", "Tuc", "UMa", "UMi", "Vel", "Vir", "Vol", "Vul"};

const bool isRegistered =
    Workshop::Add({.name = "Meadow", .open = [] { TestMeadow::Visit(); }, .isInGarden = true}) &&
    Workshop::Add({.name = "Photographs of all animals", .open = [] { TestMeadow::Visit()->TakePhotos(); }, .isInGarden = true});
}

// An animal whose heart bubble appears once, after a random time.
class TestAnimal : public Component
{
public:
    std::string animalId = "Dog";

protected:
    void OnStart() override
    {
        _animal = Owner()->AddComponent<MyAnimal>();
        _animal->Setup(AnimalTable::Instance()->GetAnimalInfo(animalId), -1);
        Run(_bringHeart());
    }

private:
    Task _bringHeart()
    {
        do
            co_await Seconds(3);
        while (!BillboardUI::AreShown() || Random::Range(0, 100) <= 60);    // no heart may appear while billboards are hidden for a photo
        AnimalHeartBillboardUI::Place(*_animal);
    }

    Ref<MyAnimal> _animal;
};

LAYOUT(TestAnimal, animalId);

// A trigger volume with a light. The light is on while an object is inside the volume.
class TriggerPointExample : public TriggerVolume
{
public:
    Ref<Object> spotLight;

protected:
    void OnCreate() override { spotLight->SetActive(false); }

    void OnEnter(Object*) override { spotLight->SetActive(true); }

    void OnLeave(Object*) override { spotLight->SetActive(false); }
};

LAYOUT(TriggerPointExample, spotLight);

// A component that writes to the log whenever a finger is lifted from the screen.
class TownBounceBack : public Component
{
protected:
    void OnUpdate() override
    {
        for (const Gestures::Finger& finger : Gestures::Up())
            MyDebug::Log("> TownBounceBack FingerUp touches: " + std::to_string(Gestures::Fingers().size()) +
                         ", finger: " + std::to_string(finger.index) + ", was down: True, is down: False");
    }
};

LAYOUT(TownBounceBack);

// --- the test area ---

void PathTest::OnStart()
{
    std::vector<Vector3> points{Camera::Main()->Owner()->Position()};
    for (const Object* point : Owner()->Children())
        points.push_back(point->Position());
    way = Camera::Main()->Owner()->MoveAlong(BezierPath(points), 4.5).Ease(Easing::InOutQuad);
}

TestMeadow* TestMeadow::Visit()
{
    auto* meadow = FindComponent<TestMeadow>();
    return meadow ? meadow : ::Create<TestMeadow>();
}

void TestMeadow::OnStart()
{
    HudMenus::instance->ShowBottom(false);
    MyCameraController::instance->IsPauseInput = true;
    _previousCamera = MyCameraController::instance->GetCurrCamInfo();
    _menu = ::Create<TestMenu>(FindObject("UI Root"));
    _menu->meadow = this;
    Run(_walkPastLamp());
}

Task TestMeadow::_walkPastLamp()
{
    constexpr double walkingTime = 7;    // seconds
    auto* animator = visitor->GetComponent<Animator>();
    for (float side = 1;; side = -side)
    {
        animator->Set("Speed", 1);
        visitor->SetAngles({0, side * 90, 0});
        co_await visitor->MoveTo(visitor->LocalPosition() * Vector3(-1, 1, 1), walkingTime);
        animator->Set("Speed", 0);
        co_await Seconds(2);
    }
}

void TestMeadow::TakePhotos()
{
    Run(_takePhotos());
}

Task TestMeadow::_takePhotos()
{
    co_await NextFrame();
    co_await path->way;
    photographer->OnTakePhoto();
}

void TestMeadow::Leave()
{
    HudMenus::instance->ShowBottom(true);
    MyCameraController::instance->IsPauseInput = false;
    CelestialSphereController::instance->ReturnToTonight();
    ConstellationManager& constellations = *ConstellationManager::Instance();
    constellations.isArtVisible = constellations.isLabelVisible = false;
    constellations.ClearTarget();
    Outlive(MyCameraController::instance->MoveCamera(_previousCamera, 1.5));
    World::Destroy(_menu->Owner());
    DestroyMe();
}

// --- the menu of the test area ---

void TestMenu::OnCreate()
{
    UpdateLabel();
}

void TestMenu::UpdateLabel()
{
    constellationSwitchLabel->SetText("Constellation Switch\n(" + std::string(constellationIds[_constellationSelectedIndex]) + ")");
}

void TestMenu::OnConstellationSwitchButtonClick()
{
    MyDebug::Log("call OnTestButtonClick");
    const std::string_view id = constellationIds[_constellationSelectedIndex];
    ConstellationManager& constellations = *ConstellationManager::Instance();
    if (constellations.GetConstellationTransform(id))
    {
        constellations.isArtVisible = constellations.isLabelVisible = true;
        constellations.SetTargetConstellation(id);
        CelestialSphereController::instance->SearchRotate(id, SearchObjectHeightType::MiddleTop);
    }
    else
        MyDebug::LogWarning("selectedId: " + std::string(id));
    _constellationSelectedIndex = (_constellationSelectedIndex + 1) % static_cast<int>(constellationIds.size());
    UpdateLabel();
}

void TestMenu::OnGainButtonClick()
{
    const Vector3 place = meadow->visitor->Position() + Vector3(0, 3, 0);
    GainLabel::Show(GameMoneyType::Star, place - Vector3(2, 0, 0), 12);
    GainLabel::Show(GameMoneyType::Cash, place + Vector3(2, 0, 0), 5);
}

void TestMenu::OnTakePhotoButtonClick()
{
    meadow->TakePhotos();
}

void TestMenu::OnBackButtonClick()
{
    if (!meadow->photographer->IsTaking())
        meadow->Leave();
}
