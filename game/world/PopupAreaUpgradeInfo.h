#pragma once

#include "game/ui/ListPopup.h"

// Lists the pieces of land that an area gets as it levels up, each with its buff and its reward.
class PopupAreaUpgradeInfo : public ListPopup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Sub};

    void Init(const std::string& id);    // `id` is the area, such as "Area1"
};
