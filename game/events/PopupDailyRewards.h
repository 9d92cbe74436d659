#pragma once

#include "engine/ui/Sprite.h"
#include "game/events/EventDailyRewards.h"
#include "game/ui/Countdown.h"
#include "game/ui/Flash.h"
#include "game/ui/Popup.h"
#include "game/ui/RewardItems.h"

// One day of a gift calendar. A tap collects the day's gift if it is ready, and otherwise opens a popup about it.
class DailyRewardItem : public Component
{
public:
    int day = 0;
    Ref<Sprite> thing;    // what the gift hangs on, such as a lantern or a kite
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
    std::string _thing;    // sprite for an unlocked day; the sprite for a locked day has the same name with "_d" appended
};

// Base class for the popups that show a gift calendar. Each calendar has a derived class with its own layout.
class PopupDailyRewards : public Popup
{
public:
    static constexpr PopupOpening Opening{.onClose = OnClose::Save};

    std::vector<Ref<DailyRewardItem>> days;
    Ref<Object> takeButton;    // collects the first gift that is ready
    Ref<Object> light;         // moves to the next day when the player collects a gift

    void OnTakeButtonClick();
    void Take(DailyRewardItem& day);

protected:
    void Show(const DailyRewardBoard& board);
    void UpdateUI();

private:
    Task _moveLight(Vector3 from, Vector3 to);
    Task _hideWhileChestIsOpen();

    const DailyRewardBoard* _board = nullptr;
};

// Base class for the popups that show an event's gift calendar. It adds the time left, and the extra gifts that come with the last day.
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

// The popup for GoldenLeaves, the gift calendar that requires the autumn event's pass. The player can buy the pass here.
class PopupLimitEventPassAttend : public PopupEventDailyRewards
{
public:
    Ref<Object> purchageButtonObj, purchasedLabelObj;    // the button is visible before the purchase, the label after it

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

// The popup for the daily gift calendar. It opens by itself once a day.
class PopupAttend : public PopupDailyRewards
{
public:
    void Init();
};
