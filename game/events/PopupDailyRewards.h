#pragma once

#include "engine/ui/Sprite.h"
#include "game/events/EventDailyRewards.h"
#include "game/ui/Countdown.h"
#include "game/ui/Flash.h"
#include "game/ui/Popup.h"
#include "game/ui/RewardItems.h"

// One of the seven days. A touch takes what is ready; else it tells what will be.
class DailyRewardItem : public Component
{
public:
    int day = 0;
    Ref<Sprite> thing;
    Ref<Label> dayLabel;
    Ref<Object> glowObj, checkObj;
    Ref<Flash> takenEff;
    std::vector<Ref<RewardItemFN>> gifts;

    void Show(const DailyRewardBoard& board);
    void OnClick();

protected:
    void OnCreate() override;

private:
    DailyRewardBoard::State _state{};
    std::string _thing;    // the picture of a day that has come
};

// A board of seven days. Each kind has a layout of its own.
class PopupDailyRewards : public Popup
{
public:
    static constexpr PopupOpening Opening{.onClose = OnClose::Save};

    std::vector<Ref<DailyRewardItem>> days;
    Ref<Object> takeButton, light;

    void OnTakeButtonClick();    // the first that is ready
    void Take(DailyRewardItem& day);

protected:
    void Show(const DailyRewardBoard& board);
    void UpdateUI();

private:
    Task _lead(Vector3 from, Vector3 to);    // a light along the string
    Task _stepAside();

    const DailyRewardBoard* _board = nullptr;
};

// The board of a festival.
class PopupEventDailyRewards : public PopupDailyRewards
{
public:
    static constexpr PopupOpening Opening{.onClose = OnClose::WriteLocallyAndRemotely};

    std::vector<Ref<RewardItemFN>> endGifts;
    Ref<Countdown> timeLabel;

protected:
    void Show(const EventDailyRewards& board);
};

class PopupEventAttend : public PopupEventDailyRewards
{
public:
    void Init() { Show(EventDailyRewards::Kites); }
};

class PopupLimitEventAttend : public PopupEventDailyRewards
{
public:
    void Init() { Show(EventDailyRewards::Leaves); }
};

// Only with the pass, which is had here.
class PopupLimitEventPassAttend : public PopupEventDailyRewards
{
public:
    Ref<Object> purchageButtonObj, purchasedLabelObj;

    void Init();
    void OnPurchaseButtonClick();

private:
    void ShowPass();
};

class PopupWinterEventAttend : public PopupEventDailyRewards
{
public:
    void Init() { Show(EventDailyRewards::Mittens); }
};

// Greets with the day's gift.
class PopupAttend : public PopupDailyRewards
{
public:
    void Init();
};
