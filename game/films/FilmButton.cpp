#include "game/films/FilmButton.h"

#include "engine/device/Device.h"
#include "engine/layout/Layout.h"
#include "game/films/MyAdsManager.h"

LAYOUT(FilmButton, filmIcon, filmLabel);

void FilmButton::OnUpdate()
{
    Button::OnUpdate();
    const bool isNow = Device::Current().hasNetwork, hasTicket = FilmOffer::HasTicket();
    filmIcon->sprite = hasTicket ? "icon_ticket" : "icon_film";
    filmIcon->Owner()->SetActive(!isPresent);
    if (filmLabel)
        filmLabel->SetTerm(isPresent ? "UICommon/BTN_Get" : hasTicket ? "UICommon/BTN_UseTicket" : "UICommon/BTN_WatchAd");
    colour = Colour::Of(isNow ? "go" : "unavailable");
    edgeColour = Colour::Of(isNow ? "goEdge" : "unavailableEdge");
}
