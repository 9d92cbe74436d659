#include "game/services/MyReviewManager.h"

#include "engine/base/MyDebug.h"
#include "engine/device/Device.h"
#include "engine/text/Texts.h"
#include "game/core/GameData.h"
#include "game/core/MyUtils.h"
#include "game/services/MyAnalytics.h"
#include "game/services/PopupReviewSheet.h"
#include "game/ui/PopupManager.h"
#include "game/ui/PopupMsgBox.h"

namespace
{
Reply<bool> AskWithButtons(std::string_view term, const MsgBoxAnswers& answers)
{
    constexpr bool isIgnoreBg = true;    // tapping outside the popup doesn't close it
    return Ask<PopupMsgBox>(MsgBoxTitleType::Notice, Text(term), PopupMsgBoxType::twoButton2, isIgnoreBg, answers);
}

// Shows the platform's review sheet. The analytics service only learns that the player has seen the sheet, because the platform doesn't
// tell the game whether the player has written a review.
Task CoShowSheet()
{
    if (!Device::Current().hasReviewSheet)
    {
        MyDebug::Log("> MyReviewManager: the platform doesn't offer its review sheet at the moment");
        co_return;
    }
    co_await Ask<PopupReviewSheet>();
    MyAnalytics::RateApp(RateAppType::rate_in_app_review);
}

Task CoAsk()
{
    MyAnalytics::RateApp(RateAppType::rate_popup);
    const bool isLiked = co_await AskWithButtons("UICommon/LBL_Review_Question", {"UICommon/BTN_ReviewLike", "UICommon/BTN_ReviewNotYet"});
    if (!isLiked)
    {
        MyAnalytics::RateApp(RateAppType::rate_negative);
        co_await Ask<PopupMsgBox>(MsgBoxTitleType::Notice, Text("UICommon/LBL_Review_Negative"));
        co_return;
    }
    MyAnalytics::RateApp(RateAppType::rate_positive);
    if (MyUtils::GetMarketAppUrl().empty())
        co_return;
    const bool isRating = co_await AskWithButtons("UICommon/LBL_Review_Possitive", {"UICommon/BTN_ReviewTell", "UICommon/BTN_No"});
    if (isRating)
    {
        MyAnalytics::RateApp(RateAppType::move_store_from_popup);
        MyUtils::MoveToReviewPage();
    }
}
}

void MyReviewManager::ShowAppReview()
{
    // Set both flags before asking, so that the player is asked only once, whatever happens next.
    SaveUserInfo& save = Save();
    save.IsReviewPopup = save.IsReviewRate = true;
    GameData::instance->SaveCurrentSaveUserInfo(false);
    if (MyUtils::AndroidSDKVersion() > 20)
        Run(MyUtils::IsPlayServicesAvailable() ? CoShowSheet() : CoAsk());
}
