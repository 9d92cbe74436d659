#include "game/films/FilmButton.h"

#include "engine/device/Device.h"
#include "engine/layout/Layout.h"
#include "game/films/MyAdsManager.h"

LAYOUT(FilmButton, filmIcon);

void FilmButton::OnUpdate()
{
    Button::OnUpdate();
    const bool isNow = Device::Current().hasNetwork;
    filmIcon->sprite = FilmOffer::HasTicket() ? "icon_ticket" : "icon_film";
    colour = Colour::Of(isNow ? "go" : "unavailable");
    edgeColour = Colour::Of(isNow ? "goEdge" : "unavailableEdge");
}
