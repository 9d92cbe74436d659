#pragma once

struct AreaInfo;

// Shows the player what has become of an area: its land grows on the island, and then it is said and praised.
// For whoever has changed it by AreaRules.
class AreaNews
{
public:
    static void ShowOpened(const AreaInfo& info);
    static void ShowLevelUp(const AreaInfo& info);
};
