#pragma once

#include "engine/base/ResetOnRestart.h"
#include "engine/objects/Component.h"

// Something that stands still while the world does: for a photo, and just before the game begins anew. The engine's time goes on.
//
// What a subclass stops and lets go again is its OnChangePause. That must not switch such objects on or off itself.
class MyPauseObject : public Component
{
public:
    static ResetOnRestart<bool> IsPauseAll;

    static void PauseAll(bool setPause);
    void SetPause(bool value);    // this one alone

    // Tasks that stand still with the world. They begin once it runs.
    static TaskHandle RunPausable(Task task);
    static Task WaitForSeconds(double delay);    // of unpaused time, at least a frame
    static Task WaitForPauseFalse();

protected:
    void OnEnable() override;
    void OnDisable() override;
    virtual void OnChangePause(bool pause) = 0;

private:
    bool _pause = false;
};
