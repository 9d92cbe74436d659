#include "game/rules/Wallet.h"

#include "game/core/Save.h"

void Wallet::IncreaseHeart(double value)
{
    Save().Heart += value;
}

void Wallet::IncreaseStar(double value)
{
    Save().Star += value;
}

void Wallet::IncreaseCash(int value)
{
    Save().Cash += value;
}

void Wallet::IncreaseNormalChest(int value)
{
    Save().NormalChest += value;
}

void Wallet::IncreasePremiumChest(int value)
{
    Save().PremiumChest += value;
}

void Wallet::IncreaseTimeShop(int kind, int value)
{
    SaveUserInfo& save = Save();
    const std::array tickets{&save.TimeShop1, &save.TimeShop2, &save.TimeShop3, &save.TimeShop4, &save.TimeShop5, &save.TimeShop6};
    *tickets.at(kind - 1) += value;
}

void Wallet::IncreaseAdSkip(int value)
{
    Save().AdSkip += value;
}

void Wallet::IncreaseIAPAdSkip(int value)
{
    Save().IAPAdSkip += value;
}

void Wallet::DecreaseAdSkip()
{
    (Save().IAPAdSkip >= 1 ? Save().IAPAdSkip : Save().AdSkip) -= 1;
}
