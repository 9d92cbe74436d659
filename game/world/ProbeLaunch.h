#pragma once

#include "engine/objects/Component.h"
#include "engine/tasks/Task.h"

// The space probe and the cinematic of its launch. The camera looks up at the planet while the probe flies there. During the cinematic, the
// constellations and all other planets are hidden.
class ProbeLaunch : public Component
{
public:
    // Plays the cinematic, then calls `callback`. If another cinematic is running, only calls `callback`.
    void Show(std::string planetId, std::function<void()> callback);

private:
    Task _show(std::string planetId, std::function<void()> callback);
    Task _launch(std::string planetId);
    Task _fly();
};
