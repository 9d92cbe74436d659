#pragma once

#include "game/ui/ListPopup.h"

struct AreaEvolutionInfo;

// What grows in an area, from one evolution to the next.
class PopupAreaUpgradeInfo : public ListPopup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Sub};
    static Ref<PopupAreaUpgradeInfo> instance;

    void Init(const std::string& id);

    const AreaEvolutionInfo& Evolution(int idx) const;

    int Reached() const { return _reached; }    // the last one that has come; -1 for none

private:
    std::string _id;
    int _reached = -1;
};
