#pragma once

#include "engine/motion/Animator.h"
#include "engine/render/Particles.h"
#include "game/world/MakeLoopPath.h"

// The flying train that a character in the station master's costume calls. It follows the rails, continues past their end, and returns
// through the air to the start.
class TrainController : public Component
{
public:
    Vector3 trainRailReadyPosition{54.35f, 4.3f, -17.77f};    // position of the rails during a ride, nearer to the island
    Vector3 trainRailIdlePosition{72.75f, 4.3f, -17.77f};     // position of the rails between rides
    std::vector<PathCorner> way;        // the path of a ride, relative to the middle of the rails; starts where the train stands
    float rideTime = 16;                // seconds
    std::vector<Ref<Object>> wagons;    // the locomotive at z = 0, then its wagons behind it, at negative z
    Ref<Object> forwardEffect;
    Ref<Particles> startEffect, steamEffect;
    Ref<Object> numberPlate777, numberPlate888;

    void ShowTrain();

    void HideTrain() { Owner()->SetActive(false); }

    void CallTrain();    // starts a ride, unless one is already running

    bool IsTrainRunning() const { return _time > 0; }

    float CurrentMotionNormalizedTime() const { return _time; }    // progress of the ride, 0 to 1

    Object* TrainCamFocus() const { return wagons.front().Get(); }

protected:
    void OnCreate() override;

private:
    void RideTo(float time);
    Task _callTrain();

    Ref<Animator> _trainAnimator;
    std::optional<BezierPath> _way;
    std::vector<float> _behind;    // each wagon's distance behind the locomotive, in metres
    float _time = 0;               // progress of the ride, 0 to 1
    TaskHandle _lastCallTrain;
};
