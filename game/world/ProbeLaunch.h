#pragma once

#include "engine/objects/Component.h"
#include "engine/tasks/Task.h"

// The probe starts to a planet: one looks up, and it flies there. Nothing but the planet is in the sky meanwhile.
class ProbeLaunch : public Component
{
public:
    // Without the show, when another one plays. The callback comes in any case.
    void Show(std::string planetId, std::function<void()> callback);

private:
    Task _show(std::string planetId, std::function<void()> callback);
    Task _launch(std::string planetId);
    Task _fly();
};
