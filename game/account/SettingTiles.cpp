#include "engine/device/Device.h"
#include "game/account/AccountPopups.h"
#include "game/account/PopupCoupon.h"
#include "game/account/PopupInquire.h"
#include "game/account/PopupMailBox.h"
#include "game/backend/GameMaster.h"
#include "game/core/GameData.h"
#include "game/core/MyUtils.h"
#include "game/core/PPManager.h"
#include "game/services/MyAnalytics.h"
#include "game/ui/HudEntry.h"
#include "game/ui/MessageTicker.h"
#include "game/ui/PopupManager.h"
#include "game/ui/PopupServerNotice.h"

// The tiles in PopupSetting. Each opens another popup or a web page.
namespace
{
// If the server has disabled a feature, shows a message and returns false.
bool IsAvailable(LockedContentFlag flag)
{
    const bool isLocked = GameMaster::instance->IsLockedContents(flag);
    if (isLocked)
        MessageTicker::ShowMessageTickerWithLocalization("UICommon/LBL_MenuLocked_Desc");
    return !isLocked;
}

void OpenMailBox()
{
    SoundManager::PlayButton();
    if (!IsAvailable(LockedContentFlag::PostBox))
        return;
    if (Device::Current().hasNetwork)
        PopupManager::instance->ShowPopup<PopupMailBox>();
    else
        PopupManager::instance->ShowPopupInternetNotCoonnected();
}

void OpenCoupon()
{
    SoundManager::PlayButton();
    if (IsAvailable(LockedContentFlag::Coupon))
        PopupManager::instance->ShowPopup<PopupCoupon>();
}

void OpenSupport()
{
    SoundManager::PlayButton();
    PopupManager::instance->ShowPopup<PopupInquire>();
}

void OpenNotice()
{
    SoundManager::PlayButton();
    if (const auto notice = GameMaster::instance->GetNowPopupNoticeInfo())
        PopupManager::instance->ShowPopupAs<PopupServerNotice>({.background = Popup::Background::Sub}, *notice);
    else
        MessageTicker::ShowMessageTickerWithLocalization("UICommon/LBL_NoticeEmpty_Desc");
}

void OpenReview()
{
    SoundManager::PlayButton();
    SaveUserInfo& save = Save();
    save.IsReviewPopup = save.IsReviewRate = true;    // stops the game from asking for a review
    GameData::instance->SaveCurrentSaveUserInfo(false);
    MyAnalytics::RateApp(RateAppType::move_store_from_setting);
    MyUtils::MoveToReviewPage();
}

void OpenCredit()
{
    SoundManager::PlayButton();
    PopupManager::instance->ShowPopup<PopupCredit>();
}

bool Add(int order, const std::string& name, const std::string& icon, const std::string& term, std::function<void()> open,
         std::function<bool()> isMarked = {}, std::function<bool()> isShown = {})
{
    return HudEntry::Add({.zone = HudZone::SettingTiles,
                          .order = order,
                          .name = name,
                          .icon = icon,
                          .term = term,
                          .onClick = std::move(open),
                          .isShown = std::move(isShown),
                          .isMarked = std::move(isMarked)});
}

const bool areAdded =
    Add(10, "mailBoxButton", "icon_letter", "UIMenu/Setting_MailBox", OpenMailBox,
        [] { return GameMaster::instance->IsNewPost(PPManager::GetLastPostId()); }) &&
    Add(20, "couponButton", "icon_coupon", "UIMenu/Setting_Coupon", OpenCoupon) &&
    Add(30, "supportButton", "icon_help", "UIMenu/Setting_Support", OpenSupport) &&
    Add(40, "noticeButton", "icon_news", "UIMenu/Setting_Notice", OpenNotice) &&
    Add(70, "reviewButton", "img_star_01", "UIMenu/Setting_Review", OpenReview, {}, [] { return !MyUtils::GetMarketAppUrl().empty(); }) &&
    Add(80, "creditButton", "icon_credits", "UIMenu/Setting_Credit", OpenCredit);
}
