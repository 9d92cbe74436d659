#pragma once

#include "engine/ui/Sprite.h"
#include "game/ui/Popup.h"

// Stands in for the platform's sheet: five stars for the game, which stay on this machine.
class PopupReviewSheet : public Popup
{
public:
    std::vector<Ref<Sprite>> stars;

    void OnStarClick(int number);

private:
    Task _thank();

    bool _isRated = false;
};
