#include "game/services/PopupReviewSheet.h"

#include "game/ui/SoundManager.h"

LAYOUT(PopupReviewSheet, stars, OnStarClick);

void PopupReviewSheet::OnStarClick(int number)
{
    if (std::exchange(_isRated, true))
        return;
    SoundManager::PlayButton();
    for (int star = 0; star < number; ++star)
        stars[star]->FadeTo(1, 0.2);
    Run(_thank());
}

Task PopupReviewSheet::_thank()
{
    co_await Seconds(0.8);
    Close(true);
}
