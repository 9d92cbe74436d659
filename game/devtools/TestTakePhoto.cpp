#include "game/devtools/TestTakePhoto.h"

#include "engine/app/App.h"
#include "engine/base/MyDebug.h"
#include "engine/motion/Animator.h"
#include "engine/render/Camera.h"
#include "engine/render/Model.h"
#include "engine/render/Renderer.h"
#include "game/tables/AnimalTable.h"
#include "game/ui/BillboardUI.h"
#include "game/ui/MessageTicker.h"

LAYOUT(TestTakePhoto, animalPivot);

// A component that marks the objects to photograph.
class TestTakePhotoTarget : public Component
{
};

namespace
{
// Moves the camera in front of the target. The larger the target, the greater the distance.
void PlaceCamera(const Object& target)
{
    Vector3 size(1), centre(0);
    Model::Measure(target, size, centre);
    const float distance = 1.5f + 1.5f * std::max({size.x, size.y, size.z});
    Camera::Main()->Owner()->SetPosition(target.Position() + Vector3(0, size.y * 0.5f + distance * 0.2f, -distance));
    Camera::Main()->Owner()->SetAngles({11, 0, 0});
}

// Saves a square photo of the world, without the interface.
void SavePhoto(const std::string& name)
{
    const Image world = Renderer::CaptureWorld();
    Image picture(glm::ivec2(std::min(world.size.x, world.size.y)));
    picture.Put(world, (picture.size - world.size) / 2);
    const std::filesystem::path folder = App::Profile() / "photographs";
    std::filesystem::create_directories(folder);
    if (!picture.WritePng(folder / (name + ".png")))
        MyDebug::LogError("> TestTakePhoto: can't write " + (folder / (name + ".png")).string());
}

// Hides all billboards for as long as this object exists.
struct WithoutBillboards
{
    WithoutBillboards() { BillboardUI::ShowAll(false); }

    ~WithoutBillboards() { BillboardUI::ShowAll(true); }
};
}

void TestTakePhoto::OnCreate()
{
    for (const AnimalInfo& animal : AnimalTable::Instance()->AnimalTableList())
    {
        Object* target = World::Create(animal.AnimalId, animalPivot.Get());
        target->SetActive(false);
        target->AddComponent<TestTakePhotoTarget>();
        target->AddComponent<Model>()->SetModel(animal.AnimalId);
        auto* animator = target->AddComponent<Animator>();
        animator->motions = "Animal";
        animator->SetModel(animal.AnimalId);
    }
}

void TestTakePhoto::OnTakePhoto()
{
    if (IsTaking())
        MessageTicker::ShowMessageTicker("실행중 입니다");
    else
        _taking = Run(StartTakePhoto5());
}

Task TestTakePhoto::StartTakePhoto5()
{
    const WithoutBillboards clear;
    MyDebug::Log("> StartTakePhoto5");
    std::vector<Ref<Object>> targets;
    for (const TestTakePhotoTarget* target : Owner()->GetComponentsInChildren<TestTakePhotoTarget>(true))
        targets.emplace_back(target->Owner())->SetActive(false);
    MyDebug::Log("> mrArrayArray.Length: " + std::to_string(targets.size()));
    co_await Seconds(0.1);

    Object* camera = Camera::Main()->Owner();
    const Vector3 position = camera->Position(), angles = camera->Angles();
    for (const Ref<Object>& target : targets)
    {
        target->SetActive(true);
        PlaceCamera(*target);
        co_await Seconds(0.1);
        co_await EndOfFrame();
        SavePhoto(target->name);
        target->SetActive(false);
        co_await Seconds(0.1);
    }
    camera->SetPosition(position);
    camera->SetAngles(angles);
    MessageTicker::ShowMessageTicker((App::Profile() / "photographs").native());
}
