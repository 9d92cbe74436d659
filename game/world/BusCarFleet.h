#pragma once

#include "engine/objects/Listed.h"
#include "engine/render/ContentName.h"
#include "game/world/MakeLoopPath.h"

// The cars that drive in a loop around the island. The longer the road, the more cars there are. Each corner of the road has four numbers:
// x, y, z and the distance from the corner at which the road begins to bend, in metres.
//
//     <BusCarFleet vehicles="CarRed, CarBus" road="-26 0 12 1, -26 0 -26 7, 25 0 -26 7"/>
class BusCarFleet : public Listed<BusCarFleet>
{
public:
    std::vector<ModelName> vehicles;
    std::vector<PathCorner> road;

    static bool IsOnRoad(Vector3 place);    // returns true if a character at this position would touch the road

protected:
    void OnStart() override;

private:
    std::shared_ptr<const BezierPath> _roadPath;
};

// A car in the fleet. It stops behind other cars, and for characters and animals on the road. When the road is clear again, it accelerates
// slowly.
class BusCarControl : public Listed<BusCarControl>
{
public:
    // Starts driving. `ratio` is the position along the road, 0 to 1, and `number` is the car's number in the fleet.
    void Drive(std::shared_ptr<const BezierPath> roadPath, float ratio, int number);

    bool IsStopped() const { return _isStopped; }

    float Ahead(const BusCarControl& other) const;    // returns how far ahead of this car the other one is, in metres along the road

protected:
    void OnUpdate() override;

private:
    bool IsWayFree() const;

    std::shared_ptr<const BezierPath> _roadPath;
    float _carSpeed = 1;       // fraction of _carTopSpeed, 0 to 1
    float _carTopSpeed = 0;    // in road lengths per second
    float _ptIter = 0;         // position along the road, 0 to 1
    int _number = 0;           // makes each car check the road in a different frame
    bool _isStopped = false;
};
