#pragma once

struct AreaInfo;

// Shows new land to the player: it appears on the island, and a message announces it. Call these functions after AreaRules::Open and
// AreaRules::LevelUp, which change the save. If a level brings no new land, ShowLevelUp does nothing.
class AreaNews
{
public:
    static void ShowOpened(const AreaInfo& info);
    static void ShowLevelUp(const AreaInfo& info);
};
