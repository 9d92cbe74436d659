#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Sprite.h"
#include "game/core/SaveUserInfo.h"
#include "game/home/HudButton.h"
#include "game/ui/ListPopup.h"
#include "game/ui/RewardItems.h"

// A notice at the side of the screen. A tap opens a popup with the details.
class NoticeListItem : public HudElement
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

// Shows the three newest notices in the save, newest first: things that were unlocked, and rewards to collect. When the notices change, the
// rows slide in, out or to their new positions, but not while a popup is open.
class NoticeList : public Component
{
protected:
    void OnUpdate() override;

private:
    struct Row
    {
        int index;    // GotNoticeInfo::Index
        Ref<NoticeListItem> item;
        float y;
    };

    std::vector<Row> _rows;
};

// A popup with the details of a notice. If the notice has a reward, the player gets it when the popup closes.
class PopupNotice : public Popup
{
public:
    static constexpr PopupOpening Opening{.motion = Motion::Unfold, .onClose = OnClose::SaveLocally};

    Ref<Label> titleLabel, descLabel, nameLabel;
    Ref<Sprite> unlockItem;
    Ref<RewardItemE> rewardItem;
    Ref<Object> unlockPivot, okButtonObj, getButtonObj, allNoticeButtonObj;

    void Init(const GotNoticeInfo& info, Vector3 row);    // `row` is the position of the notice's row, from which the popup unfolds

    void OnCloseButtonClick() override;
    void OnAllNoticeButtonClick();

    static bool HoldsReward(const GotNoticeInfo& notice);
    static std::string PictureOf(const GotNoticeInfo& notice);

    // Removes the notice from the save and gives the player its reward. Gems fly to their counter, starting at `from`. Returns false if the
    // notice had already been removed.
    static bool Collect(const GotNoticeInfo& notice, Vector3 from);

private:
    GotNoticeInfo _gotNoticeInfo;
};

// A row of PopupAllNoticeReward.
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

// A popup that lists all notices with a reward. The player can collect the rewards one by one or all at once.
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
