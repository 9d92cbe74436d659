#pragma once

#include "engine/ui/Sprite.h"
#include "game/ui/Popup.h"

// An imitation of the platform's review sheet, with five stars. The rating is neither stored nor sent.
class PopupReviewSheet : public Popup
{
public:
    std::vector<Ref<Sprite>> stars;

    void OnStarClick(int number);    // 1 to 5

private:
    Task _thank();

    bool _isRated = false;
};
