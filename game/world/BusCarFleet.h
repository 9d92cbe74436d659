#pragma once

#include "engine/objects/Listed.h"
#include "engine/render/ContentName.h"
#include "game/world/MakeLoopPath.h"

// The cars that drive round the island. The longer the road, the more there are.
//
//     <BusCarFleet vehicles="CarRed, CarBus" road="-26 0 12 1, -26 0 -26 7, 25 0 -26 7"/>
class BusCarFleet : public Component
{
public:
    std::vector<ModelName> vehicles;
    std::vector<PathCorner> road;

protected:
    void OnStart() override;
};

// One of them. It waits for the car ahead and for whoever walks before it, and then sets off slowly.
class BusCarControl : public Listed<BusCarControl>
{
public:
    void Drive(std::shared_ptr<const BezierPath> roadPath, float ratio, int charId);

    bool IsStopped() const { return _isStopped; }

    float Ahead(const BusCarControl& other) const;    // metres along the road to the other one, whose road is this one's

protected:
    void OnUpdate() override;

private:
    bool IsWayFree() const;

    std::shared_ptr<const BezierPath> _roadPath;
    float _carSpeed = 1;       // of the usual one
    float _carTopSpeed = 0;    // roads a second
    float _ptIter = 0;
    int _charId = 0;
    bool _isStopped = false;
};
