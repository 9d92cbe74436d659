#pragma once

#include "game/ui/ListPopup.h"

// Lists what an area gains each time it evolves: land, a buff and a reward.
class PopupAreaUpgradeInfo : public ListPopup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Sub};

    void Init(const std::string& id);    // `id` is the area, such as "Area1"
};
