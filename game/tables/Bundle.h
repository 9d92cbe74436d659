#pragma once

#include "game/core/GameTypes.h"

// What is bought as one: the player gets all of it at once. Costume chests are opened on the way, and what was in them waits in
// PackageShopTable for the popup that shows it. Nothing is checked or saved here.
class Bundle
{
public:
    // Gems, chests and tickets are reported under the source, if there is one.
    static void Give(std::span<const RewardInfo> rewards, std::string_view source);
    static void GiveOne(const RewardInfo& reward, std::string_view source);    // no costume chest
};
