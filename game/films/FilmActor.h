#pragma once

#include "engine/objects/Component.h"
#include "engine/tasks/Task.h"

// Plays its part in a film, as the layout tells it; the camera plays too. Each cue begins so many seconds after the film:
//
//     <Model model="Snail" motions="Animal" class="Animator FilmActor" position="2 0 0" cues="0 go -1 0 0 4, 4 play Happy, 5 sound sfx_upgrade, 6 hide"/>
//
//     go X Y Z SECONDS    on its feet, if it has some      turn DEGREES SECONDS    aim PITCH YAW SECONDS    grow SIZE SECONDS
//     play MOTION         until the next one               face NAME               hold TOOL                sound NAME
//     show, hide
class FilmActor : public Component
{
public:
    std::string cues;

protected:
    void OnStart() override;

private:
    using Words = std::vector<std::string>;

    Task _play(double time, Words words);
    Task _go(Vector3 place, double seconds);
    void Sound(const std::string& clip);
    void Perform(const std::string& motion);
};
