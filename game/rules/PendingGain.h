#pragma once

#include "engine/base/Enum.h"

enum class RewardType;
struct SaveUserInfo;

ENUM(GameMoneyType, Cash, Heart, Star)

std::optional<GameMoneyType> MoneyOf(RewardType type);    // the currency of a reward, or nullopt if the reward isn't a currency

// An amount of a currency that already belongs to the player, although its icons are still flying to the counter. Each icon that lands
// credits a portion of the amount, and the destructor credits the rest. A save that is written in the meantime already includes the rest,
// so the player gets the whole amount exactly once, even if the game is killed.
//
//     _gain = std::make_shared<PendingGain>(GameMoneyType::Heart, 120);
//     …
//     _gain->Land(40);    // an icon has reached the counter
class PendingGain
{
public:
    PendingGain(GameMoneyType type, double value);

    ~PendingGain() { Land(_left); }

    PendingGain(const PendingGain&) = delete;
    PendingGain& operator=(const PendingGain&) = delete;

    // Credits a portion, but no more than is left. Portions of gems must be whole numbers, because each one is rounded.
    void Land(double portion);

    void LandAll() { Land(_left); }

    GameMoneyType Type() const { return _type; }

    double Left() const { return _left; }    // the part that hasn't been credited yet

    // Credits whatever is left of each gain. Call this before another save replaces the current one.
    static void LandEach();

    // Adds whatever is left of each gain to `saved`, a copy of the save that is about to be written.
    static void AddTo(SaveUserInfo& saved);

private:
    GameMoneyType _type;
    double _left;
};
