#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/WidgetTween.h"
#include "game/core/OwedGains.h"

struct HumanCharInfo;
struct AreaInfo;

// The player's currencies and their counters on the screen. No operation tests a balance, reports or saves: that is for who calls it.
class GameMoneyInfo : public Component
{
public:
    static Ref<GameMoneyInfo> instance;

    Ref<Label> cashLabel, heartLabel, starLabel, heartIncreaseLabel, starIncreaseLabel;
    Ref<WidgetTween> heartObj, starObj, cashObj;    // the icons' pulse

    void UpdateGameMoney();

    void IncreaseCash(int value);

    void DecreaseCash(int value) { IncreaseCash(-value); }

    void IncreaseNormalChest(int value);
    void IncreasePremiumChest(int value);
    void IncreaseTimeShop(int kind, int value);    // 1 to 6
    void IncreaseAdSkip(int value);
    void IncreaseIAPAdSkip(int value);
    void DecreaseAdSkip();    // bought ones first

    // With isDivide the counter counts up to it in a third of a second.
    void IncreaseHeart(double value, bool isDivide = false) { Increase(GameMoneyType::Heart, value, isDivide); }

    void IncreaseStar(double value, bool isDivide = false) { Increase(GameMoneyType::Star, value, isDivide); }

    void DecreaseHeart(double value) { Increase(GameMoneyType::Heart, -value, false); }

    void DecreaseStar(double value) { Increase(GameMoneyType::Star, -value, false); }

    void Pumping(GameMoneyType type);    // an icon has landed

    // Income a second
    double GetAllHeartValue();
    double GetAllStarValue();
    double GetAllHeartValueOnlyPassive();
    double GetAllStarValueOnlyPassive();

    double GetRecallAnimalHeartValue();    // price of the next animal's call

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    void Increase(GameMoneyType type, double value, bool isDivide);
    Task _divideIncrease(GameMoneyType type, double value);
    Task _everySecond();
    Label* LabelOf(GameMoneyType type) const;
    void UpdateIncomeLabels();

    double _lastHeartIncreaseValue = -1;
    double _lastStarIncreaseValue = -1;
};
