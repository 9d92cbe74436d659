#pragma once

#include "engine/layout/Layout.h"
#include "game/tables/HumanCharTable.h"

// The folk in the world: each stands in the yard of their area once that has evolved.
class MyHumanManager : public Component
{
public:
    static void Refresh();    // brings those whose area has just evolved

protected:
    void OnStart() override;
};

// One of them.
class MyHumanController : public Component
{
public:
    void Init(const HumanCharInfo& info);

    const std::string& HumanId() const { return _humanId; }

private:
    std::string _humanId;
};
