#pragma once

#include "game/world/TrainController.h"

// The preview that new players see on the title screen. Four shots show what the island will look like after a few weeks of play. The first
// shot begins with a view of the stars, like the one that the title screen has just shown. At the end, the picture fades to black.
class IslandTeaser : public Component
{
public:
    static constexpr double Length = 13;    // seconds
    static constexpr double Fade = 1;       // duration of the fade to black, in seconds; included in Length

    Ref<TrainController> train;
    Ref<Object> camera;
    std::string figure;       // id of the constellation that is drawn in the sky
    double figureTime = 0;    // when to draw the constellation, in seconds from the start

    void GoDark();    // starts to fade to black

protected:
    void OnStart() override;

private:
    void Widen();
    Task _drawFigure();
};
