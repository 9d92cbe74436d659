#pragma once

#include "engine/base/ResetOnRestart.h"
#include "engine/objects/Component.h"

// A base class for components that pause an object's animation, movement or particles. The game pauses the whole world when the player
// takes a photo, and just before a restart. The engine's clock keeps running.
//
// Each subclass implements OnChangePause() to stop and resume what it controls. OnChangePause() must not enable or disable a MyPauseObject.
class MyPauseObject : public Component
{
public:
    static ResetOnRestart<bool> IsPauseAll;    // true while the world is paused

    static void PauseAll(bool setPause);    // pauses or resumes the world
    void SetPause(bool value);              // pauses or resumes only this object

    // Starts a task. If the world is paused, the task starts when the pause ends. Later pauses don't stop it automatically, so it must use
    // the functions below to wait.
    static TaskHandle RunPausable(Task task);
    static Task WaitForSeconds(double delay);    // doesn't count paused time; always waits for at least one frame
    static Task WaitForPauseFalse();

protected:
    void OnEnable() override;
    void OnDisable() override;
    virtual void OnChangePause(bool pause) = 0;

private:
    bool _pause = false;
};
