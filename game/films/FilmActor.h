#pragma once

#include "engine/objects/Component.h"
#include "engine/tasks/Task.h"

// Plays its part in a film, as the layout tells it. Each cue begins so many seconds after the film:
//
//     <Model model="Snail" class="Animator FilmActor" position="2 0 0" cues="0 go -1 0 0 4, 4 play Happy, 5 sound sfx_upgrade, 6 hide"/>
//
//     go X Y Z SECONDS    turn DEGREES SECONDS    grow SIZE SECONDS    play STATE    face NAME    sound NAME    show, hide
class FilmActor : public Component
{
public:
    std::string cues;

protected:
    void OnStart() override;

private:
    Task _play(double time, std::vector<std::string> words);
};
