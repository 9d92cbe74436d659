#pragma once

#include "engine/layout/Layout.h"
#include "game/tables/TransformTable.h"

// A thing on the island whose appearance the player can change, such as a chair. The object is named after its ELandObjId. It has one child
// for each appearance, named after the CustomizeId:
//
//     <Object name="A1Chair" class="MyLandObjController"> <Model name="A1Chair_1" model="A1Chair_1"/> … </Object>
class MyLandObjController : public Component
{
public:
    ELandObjId LandObjId() const { return ParseEnum<ELandObjId>(Owner()->name).value_or(ELandObjId::None); }

    void SetCustomize(const std::string& customizeId);    // shows this appearance
};

// Manages the things whose appearance the player can change. It shows the chosen appearances, and updates them when the player makes
// another choice.
class MyLandObjManager : public Component
{
public:
    static Ref<MyLandObjManager> instance;

    void SetCustomize(ELandObjId landObjId, const std::string& customizeId);

protected:
    void OnStart() override;

private:
    std::vector<Ref<MyLandObjController>> _myLandObjControllerList;
};
