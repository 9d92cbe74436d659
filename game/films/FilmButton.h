#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

// Asks for a film, or for a ticket in its place: it shows which, and when there is neither. What it gives comes by FilmOffer::Take.
//
//     <FilmButton style="film" text="UICommon/BTN_Open" onClick="OnFilmButtonClick"/>
//     <FilmButton style="watch" onClick="OnFilmButtonClick"/>
class FilmButton : public Button
{
public:
    Ref<Sprite> filmIcon;
    Ref<Label> filmLabel;      // of one that says what it asks for
    bool isPresent = false;    // it asks for nothing

protected:
    void OnUpdate() override;
};
