#pragma once

#include "engine/layout/Layout.h"
#include "game/tables/TransformTable.h"

// A thing near the first homes that can look different: it bears the name of its ELandObjId, and each of its children the name of a look.
//
//     <Object name="A1Chair" class="MyLandObjController"> <Model name="A1Chair_1" model="A1Chair_1"/> … </Object>
class MyLandObjController : public Component
{
public:
    ELandObjId LandObjId() const { return ParseEnum<ELandObjId>(Owner()->name).value_or(ELandObjId::None); }

    void SetCustomize(const std::string& customizeId);
};

// Lets all of them wear what the player has chosen, at once.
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
