#pragma once

#include "engine/base/Enum.h"

enum class RewardType;
struct SaveUserInfo;

ENUM(GameMoneyType, Cash, Heart, Star)

std::optional<GameMoneyType> MoneyOf(RewardType type);    // nothing when something else is given

// A gain that the player owns already and still sees flying: its icons pay it out one by one as they land. Whatever happens to them on the
// way, each gain counts once: who lets go of it pays the rest, and every save writes it as if it had landed.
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

    void Land(double portion);    // never more than is left

    void LandAll() { Land(_left); }

    GameMoneyType Type() const { return _type; }

    double Left() const { return _left; }

    static void LandEach();                    // all that is still flying, before another record takes this one's place
    static void AddTo(SaveUserInfo& saved);    // all that is still flying

private:
    GameMoneyType _type;
    double _left;
};
