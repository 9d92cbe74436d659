#pragma once

#include "engine/motion/Animator.h"
#include "engine/render/Particles.h"
#include "game/world/MakeLoopPath.h"

// The train that hangs on rails in the sky while somebody wears the deputy's costume. Called, it rides along them, out over their end and back
// through the air to where it began.
class TrainController : public Component
{
public:
    Vector3 trainRailReadyPosition{54.35f, 4.3f, -17.77f};    // the rails come nearer for a ride
    Vector3 trainRailIdlePosition{72.75f, 4.3f, -17.77f};
    std::vector<PathCorner> way;        // from the middle of the rails; it begins where the train rests
    float rideTime = 16;                // seconds
    std::vector<Ref<Object>> wagons;    // the engine first, each as far behind it as its z says
    Ref<Object> forwardEffect;
    Ref<Particles> startEffect, steamEffect;
    Ref<Object> numberPlate777, numberPlate888;

    void ShowTrain();

    void HideTrain() { Owner()->SetActive(false); }

    void CallTrain();    // one that rides already goes on

    bool IsTrainRunning() const { return _time > 0; }

    float CurrentMotionNormalizedTime() const { return _time; }    // of the ride

    Object* TrainCamFocus() const { return wagons.front().Get(); }

protected:
    void OnCreate() override;

private:
    void RideTo(float time);
    Task _callTrain();

    Ref<Animator> _trainAnimator;
    std::optional<BezierPath> _way;
    std::vector<float> _behind;    // the engine, in metres
    float _time = 0;               // of the ride, from 0 to 1
    TaskHandle _lastCallTrain;
};
