#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Sprite.h"
#include "game/core/SaveUserInfo.h"
#include "game/home/HudButton.h"
#include "game/ui/ListPopup.h"
#include "game/ui/RewardItems.h"

// One piece of news at the side of the garden. A tap tells more.
class NoticeListItem : public HudRow
{
public:
    Ref<Sprite> imgPivot;
    Ref<Object> noticeObj;

    void Init(const GotNoticeInfo& gotNoticeInfo);
    void OnGetButtonClick();

    const GotNoticeInfo& Notice() const { return _gotNoticeInfo; }

private:
    GotNoticeInfo _gotNoticeInfo;
};

// What was unlocked and what waits to be collected: the three newest notices of the record, the youngest on top. Whatever happens to the record,
// the rows follow it as soon as no popup covers them: they slide in, move up and down, and slide out.
class NoticeList : public Component
{
protected:
    void OnUpdate() override;

private:
    struct Row
    {
        int index;    // of its notice
        Ref<NoticeListItem> item;
        float y;
    };

    std::vector<Row> _rows;
};

// Tells what a notice is about and gives what it holds.
class PopupNotice : public Popup
{
public:
    static constexpr PopupOpening Opening{.motion = Motion::Unfold, .onClose = OnClose::SaveLocally};

    Ref<Label> titleLabel, descLabel, nameLabel;
    Ref<Sprite> unlockItem;
    Ref<RewardItemE> rewardItem;
    Ref<Object> unlockPivot, okButtonObj, getButtonObj, allNoticeButtonObj;

    void Init(const GotNoticeInfo& info, Vector3 row);    // it comes out of that place

    void OnCloseButtonClick() override;
    void OnAllNoticeButtonClick();

    static bool HoldsReward(const GotNoticeInfo& notice);
    static std::string PictureOf(const GotNoticeInfo& notice);

    // Gives the reward and takes the notice off the record, both or neither. False when it was taken already.
    static bool Collect(const GotNoticeInfo& notice, Vector3 from);

private:
    GotNoticeInfo _gotNoticeInfo;
};

// A row of the popup for all of them.
class NoticeRewardListItem : public Component
{
public:
    Ref<Label> _nameLabel, _descLabel;
    Ref<Object> _getButtonObj, _disGetButtonObj;
    Ref<RewardItemE> rewardItem;

    void Init(const GotNoticeInfo& gotNoticeInfo);
    void OnGetButtonClick();

private:
    GotNoticeInfo _gotNoticeInfo;
};

class PopupAllNoticeReward : public ListPopup
{
public:
    static constexpr PopupOpening Opening{.onClose = OnClose::Save};

    Ref<Button> getAllButton;

    void Init();
    void UpdateUI();
    void OnGetAllButtonClick();

private:
    std::vector<GotNoticeInfo> _allNoticeRewardList;
};
