#include "game/services/MyPermissionManager.h"

#include "engine/base/ResetOnRestart.h"
#include "engine/text/Texts.h"
#include "game/ui/MessageTicker.h"
#include "game/ui/PopupManager.h"
#include "game/ui/PopupMsgBox.h"

namespace
{
ResetOnRestart<bool> isLocationServiceNoti;

// Offers to open the device's settings for this game.
Task CoAskToAllow(std::string term)
{
    const bool isWanted = co_await Ask<PopupMsgBox>(MsgBoxTitleType::Notice, Text(term), PopupMsgBoxType::twoButton2);
    if (isWanted)
        Permissions::Current().OpenAppSetting();
}

// Asks for a permission. If the player has refused it for good, shows `settingsTerm` and offers to open the device's settings. If the
// player has refused but can be asked again, only shows `laterTerm`.
Task CoRequest(Permission permission, std::string settingsTerm, std::string laterTerm)
{
    const Reply<PermissionAnswer> request;
    Permissions::Current().Request(permission, request.Callback());
    const PermissionAnswer answer = co_await request;
    co_await Seconds(1);
    if (Permissions::Current().Has(permission))
        co_return;

    if (answer == PermissionAnswer::Denied)
        co_await CoAskToAllow(settingsTerm);
    else if (answer == PermissionAnswer::ShouldAsk)
    {
        co_await Seconds(0.5);
        MessageTicker::ShowMessageTickerWithLocalization(laterTerm);
        co_await Seconds(0.5);
    }
}
}

Task MyPermissionManager::ProcessPermissionForLocationService()
{
    co_await NextFrame();
    if (HasPermissionForLocationService())
        co_return;
    if (!isLocationServiceNoti)
    {
        isLocationServiceNoti = true;
        co_await Ask<PopupMsgBox>(MsgBoxTitleType::Notice, Text("UICommon/LBL_AR_Allow_Info"));
    }
    co_await CoRequest(Permission::Location, "UICommon/LBL_AR_Allow_AOS", "UICommon/LBL_AR_Allow_Info2");
}

Task MyPermissionManager::ProcesPermissionForSavePhoto()
{
    co_await NextFrame();
    if (!HasPermissionForSavePhoto())
        co_await CoRequest(Permission::Photos, "UICommon/LBL_Photo_Allow_AOS", "UICommon/LBL_Photo_Allow_Info");
}

Task MyPermissionManager::AskToAllowPhotos()
{
    return CoAskToAllow("UICommon/LBL_Photo_Allow_AOS");
}
