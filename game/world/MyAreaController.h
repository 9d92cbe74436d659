#pragma once

#include "engine/layout/Layout.h"
#include "game/tables/AreaTable.h"

// An area of the island: its object bears the area's name and holds its land, one thing for each step of its growth.
class MyAreaController : public Component
{
public:
    static MyAreaController* Of(AreaId area);    // nothing where the scene has none

    AreaId areaId() const { return _areaId; }

    void Setup(int level);    // as the player left it

    // Shows a new level. What grows by it pops up; then, if anything did, `finished` is called.
    void UpgradeLevel(int level, std::function<void()> finished);

    Vector3 BillboardPlace() const { return Owner()->ToWorld({0, 5.6f, 3.5f}); }

    Vector3 GetNextMovePosition() const;    // somewhere in its yard

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    std::vector<Ref<Object>> SetLandLevel(int landLevel);    // what was switched on
    Task _grow(std::vector<Ref<Object>> land, std::function<void()> finished);

    AreaId _areaId{};
};
