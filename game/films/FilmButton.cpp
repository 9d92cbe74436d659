#include "game/films/FilmButton.h"

#include "engine/layout/Layout.h"
#include "game/films/MyAdsManager.h"

LAYOUT(FilmButton, filmIcon);

void FilmButton::OnUpdate()
{
    Button::OnUpdate();
    filmIcon->sprite = FilmOffer::HasTicket() ? "icon_ticket" : "icon_film";
}
