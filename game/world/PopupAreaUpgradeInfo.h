#pragma once

#include "game/ui/ListPopup.h"

// What grows in an area, from one evolution to the next.
class PopupAreaUpgradeInfo : public ListPopup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Sub};

    void Init(const std::string& id);
};
