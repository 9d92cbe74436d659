#include "game/wardrobe/MyUIHumanController.h"

#include "game/rules/HumanHelper.h"

LAYOUT(MyUIHumanController);

MyUIHumanController* MyUIHumanController::Place(Islet& islet, const std::string& humanId)
{
    Object* place = islet.figure->Owner()->Parent();
    World::Destroy(islet.figure->Owner());
    Object* figure = World::Create("human3DObj", place);
    figure->layer = place->layer;
    islet.figure = figure->AddComponent<Model>();
    islet.figure->castsShadow = false;
    islet.figure->SetModel(humanId.empty() ? "Sam" : humanId);
    figure->AddComponent<Animator>()->SetModel(islet.figure->model);
    figure->AddComponent<MyHumanEquip>();

    auto* human = figure->AddComponent<MyUIHumanController>();
    human->_humanId = humanId;
    human->Follow();
    return human;
}

void MyUIHumanController::OnUpdate()
{
    Follow();
}

void MyUIHumanController::Follow()
{
    if (_humanId.empty())
        return;
    for (const HumanEquipType type : {HumanEquipType::Acc, HumanEquipType::Clothes, HumanEquipType::Tool})
        if (const std::string equipId = HumanHelper(_humanId).WornEquipId(type); type != _triedOn && _worn[type] != equipId)
            SetEquip(type, equipId);
}

void MyUIHumanController::TryOn(const HumanEquipTableInfo& info)
{
    _triedOn = info.EquipType;
    SetEquip(info.EquipType, info.HumanEquipId);
}

void MyUIHumanController::SetEquip(HumanEquipType type, const std::string& equipId)
{
    _worn[type] = equipId;
    auto* equip = GetComponent<MyHumanEquip>();
    equip->SetEquip(type, equipId);
    if (type != HumanEquipType::Tool)
        return;
    GetComponent<Animator>()->Set("Motion", static_cast<float>(HumanEquipTable::Instance()->GetEquipInfo(equipId).CustomIdle));
    equip->SetMotion("Idle");
}

void MyUIHumanController::Hop()
{
    GetComponent<Animator>()->SetTrigger("JumpTrigger");
}
