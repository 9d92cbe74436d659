#include "game/rules/Purse.h"

#include "game/core/GameData.h"

void Purse::IncreaseHeart(double value)
{
    Save().Heart += value;
}

void Purse::IncreaseStar(double value)
{
    Save().Star += value;
}

void Purse::IncreaseCash(int value)
{
    Save().Cash += value;
}

void Purse::IncreaseNormalChest(int value)
{
    Save().NormalChest += value;
}

void Purse::IncreasePremiumChest(int value)
{
    Save().PremiumChest += value;
}

void Purse::IncreaseTimeShop(int kind, int value)
{
    SaveUserInfo& save = Save();
    const std::array tickets{&save.TimeShop1, &save.TimeShop2, &save.TimeShop3, &save.TimeShop4, &save.TimeShop5, &save.TimeShop6};
    *tickets.at(kind - 1) += value;
}

void Purse::IncreaseAdSkip(int value)
{
    Save().AdSkip += value;
}

void Purse::IncreaseIAPAdSkip(int value)
{
    Save().IAPAdSkip += value;
}

void Purse::DecreaseAdSkip()
{
    (Save().IAPAdSkip >= 1 ? Save().IAPAdSkip : Save().AdSkip) -= 1;
}
