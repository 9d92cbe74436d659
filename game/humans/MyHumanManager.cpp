#include "game/humans/MyHumanManager.h"

#include "engine/motion/Animator.h"
#include "engine/picture/Model.h"
#include "game/humans/HumanBillboardUI.h"
#include "game/humans/HumanRules.h"
#include "game/humans/MyHumanMotion.h"
#include "game/world/MyAreaController.h"

LAYOUT(MyHumanManager);
LAYOUT(MyHumanController);

namespace
{
// What everybody does for a living.
MyHumanMotion TradeOf(const std::string& humanId)
{
    static const std::map<std::string, MyHumanMotion> trades{
        {"HumanCat1", MyHumanMotion::Watering},      {"HumanFrog1", MyHumanMotion::Fishing},
        {"HumanRabbit1", MyHumanMotion::Researcher}, {"HumanBear1", MyHumanMotion::Cooking},
        {"HumanDog1", MyHumanMotion::Lifeguard},     {"HumanMonkey1", MyHumanMotion::Barista},
        {"HumanCat2", MyHumanMotion::Hammering},     {"HumanFrog2", MyHumanMotion::BeeKeeping},
        {"HumanBear2", MyHumanMotion::Pilot},        {"HumanDog2", MyHumanMotion::RedRidingHood},
        {"HumanMonkey2", MyHumanMotion::PickAxe},    {"HumanRabbit2", MyHumanMotion::Exploration}};
    const auto found = trades.find(humanId);
    return found == trades.end() ? MyHumanMotion::Idle : found->second;
}
}

void MyHumanManager::OnStart()
{
    HumanRules::AddMissingRecords();
    Refresh();
}

void MyHumanManager::Refresh()
{
    auto* manager = FindComponent<MyHumanManager>();
    if (!manager)
        return;
    for (const HumanCharInfo& info : HumanCharTable::Instance()->HumanCharTableList())
    {
        const MyAreaController* area = MyAreaController::Of(AreaTable::ToEnum(info.AreaId));
        if (!area || !HumanRules::IsAvailable(info) || manager->Owner()->Child(info.HumanCharId))
            continue;
        Object* human = World::Create(info.HumanCharId, manager->Owner());
        human->SetPosition(area->Owner()->ToWorld({0.6f, 0, -3.6f}));
        human->SetAngles({0, 184, 0});
        human->AddComponent<MyHumanController>()->Init(info);
    }
}

void MyHumanController::Init(const HumanCharInfo& info)
{
    _humanId = info.HumanCharId;
    Owner()->AddComponent<Model>()->SetModel(_humanId);
    auto* animator = Owner()->AddComponent<Animator>();
    animator->SetModel(_humanId);
    animator->Set("Motion", static_cast<float>(TradeOf(_humanId)));
    HumanBillboardUI::Place(*this, info);
}
