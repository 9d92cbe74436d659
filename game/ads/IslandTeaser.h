#pragma once

#include "game/world/TrainController.h"

// What somebody who comes for the first time may look forward to: the island as it will be in a few weeks, in four shots. It begins among the stars, where
// the title looked, and ends in the dark.
class IslandTeaser : public Component
{
public:
    static constexpr double Length = 13;    // seconds
    static constexpr double Fade = 1;       // its last one

    Ref<TrainController> train;
    Ref<Object> camera;
    std::string figure;    // the one that draws itself
    double figureTime = 0;

    void GoDark();

protected:
    void OnStart() override;

private:
    void Widen();
    Task _drawFigure();
};
