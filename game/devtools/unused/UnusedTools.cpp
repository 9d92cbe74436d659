#include "engine/base/MyDebug.h"
#include "engine/base/ResetOnRestart.h"
#include "engine/device/Device.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "game/account/PopupMailBox.h"
#include "game/ads/PopupAdReward.h"
#include "game/camera/MyCinematicManager.h"
#include "game/core/MyUtils.h"
#include "game/core/PPManager.h"
#include "game/devtools/PopupLog.h"
#include "game/devtools/Workshop.h"
#include "game/devtools/unused/OlderPopups.h"
#include "game/devtools/unused/PopupChestReward.h"
#include "game/events/PopupEventNotice.h"
#include "game/humans/MyHumanManager.h"
#include "game/rules/Income.h"
#include "game/shop/PackageSales.h"
#include "game/shop/PopupPackage.h"
#include "game/sky/PopupConstellationWikipedia.h"
#include "game/ui/GainBezierEff.h"
#include "game/ui/HudEntry.h"
#include "game/ui/MessageTicker.h"
#include "game/ui/PopupManager.h"
#include "game/world/SpecialLandPropManager.h"

// Unused features that need no class of their own. Each has a button in the developer tools.
namespace
{
bool Add(const char* name, std::function<void()> open, bool isInGarden = false)
{
    return Workshop::Add({Workshop::Page::Unused, name, std::move(open), isInGarden});
}

template <class P, class... Arguments>
bool AddPopup(const char* name, Arguments... arguments)
{
    return Add(name,
               [arguments...]
               {
                   SoundManager::PlayButton();
                   PopupManager::instance->ShowPopup<P>(arguments...);
               });
}

// Shows a message box with a 3D model, and covers both with the loading overlay for three seconds.
void ShowLoadingOverModel()
{
    PopupManager::instance->ShowPopup<PopupMsgBox3D>(MsgBoxTitleType::Notice, Text("UICommon/LBL_NotConnection"),
                                                     PopupMsgBoxType::oneButton);
    PopupLoading3D::ShowLoading3D();
    PopupLoading3D::instance->Invoke(3, PopupLoading3D::HideLoading3D);
}

// Gives the player ten minutes' worth of income at once. Icons fly from the first area's character to the counter.
void GetSkillInstant(GameMoneyType type)
{
    constexpr double seconds = 600;
    const double income = type == GameMoneyType::Heart ? Income::GetAllHeartValue() : Income::GetAllStarValue();
    const Vector3 human = MyHumanManager::instance->GetHuman(AreaId::Area1)->Owner()->Position();
    GainBezierEff::Play(type, Vector3(Canvas::FromScreen(Camera::Main()->ToScreen(human)), 0), income * seconds);
}

// The types of rewarded ad that buttons on the main screen currently offer. Each button appears when a developer uses one of the tools
// below, and stays until the player accepts its offer.
ResetOnRestart<std::set<RewardType>> offered;

bool AddOffer(RewardType type, int order, const char* name, const char* icon)
{
    const auto open = [type]
    {
        SoundManager::PlayButton();
        PopupManager::instance->ShowPopup<PopupAdReward>(type)->WhenClosed(
            [type](bool isTaken)
            {
                if (isTaken)
                    offered->erase(type);
            });
    };
    return HudEntry::Add({.zone = HudZone::Offers,
                          .order = order,
                          .name = name,
                          .icon = icon,
                          .onClick = open,
                          .isShown = [type] { return offered->contains(type); }});
}

const bool areOffersRegistered = AddOffer(RewardType::HeartBuff, 3, "heartBuffOffer", "btn_ad_heart_x2_01") &&
                                 AddOffer(RewardType::StarBuff, 4, "starBuffOffer", "btn_ad_star_x2_01") &&
                                 Add(
                                     "Offer: doubled hearts", [] { offered->insert(RewardType::HeartBuff); }, true) &&
                                 Add("Offer: doubled stars", [] { offered->insert(RewardType::StarBuff); }, true);

// Two more buttons on the main screen that the game itself never shows. One stays until the player opens the mailbox, the other until the
// player buys the package it offers.
const std::string cakePackage = "costume8_package";
ResetOnRestart<bool> isMailboxButtonShown, isCakeButtonShown;

const bool areButtonsRegistered =
    HudEntry::Add({.zone = HudZone::Statistics,
                   .order = 1,
                   .name = "sideMailBoxButton",
                   .icon = "icon_letter",
                   .onClick =
                       []
                   {
                       isMailboxButtonShown = false;
                       PopupManager::ShowByButton<PopupMailBox>();
                   },
                   .isShown = [] { return *isMailboxButtonShown; }}) &&
    HudEntry::Add({.zone = HudZone::Events,
                   .order = 3,
                   .name = "cakeShopButton",
                   .icon = "cherryhat_01_h_n",
                   .term = "PackageShopName/" + cakePackage,
                   .onClick =
                       []
                   {
                       PPManager::SetIsShowCakePackage(true);
                       PopupPackage::ShowByButton(cakePackage);
                   },
                   .isShown = []
                   { return isCakeButtonShown && !PackageSales::IsTaken(PackageShopTable::Instance()->GetPackageShopInfo(cakePackage)); },
                   .isNew = [] { return !PPManager::GetIsShowCakePackage(); }}) &&
    Add(
        "Mailbox button on the main screen", [] { isMailboxButtonShown = true; }, true) &&
    Add("Package button on the main screen", [] { isCakeButtonShown = true; }, true);

const bool arePopupsRegistered =
    AddPopup<PopupMsgBox3D>("Message box with a 3D model", MsgBoxTitleType::Notice, std::string("Is it before the chest?"),
                            PopupMsgBoxType::twoButton) &&
    AddPopup<PopupMsgBoxEx>("Announcement with a picture", MsgBoxExType::Animal, "Dog", "The dog is back. So is the stick.") &&
    AddPopup<PopupHumanManager>("Character actions") && AddPopup<PopupAnimalEnhance>("Animal upgrades") &&
    AddPopup<RareAnimalList>("Rare animals") && AddPopup<PopupSkybox>("Older sky selection") &&
    AddPopup<PopupStarImage>("Older star selection") && AddPopup<PopupFixGameCenter>("Sign-in help") &&
    AddPopup<PopupBeginnerShop>("Starter pack in the shop") && AddPopup<PopupConstellationWikipedia>("Article on the Great Bear", "UMa") &&
    AddPopup<PopupChestReward>("Chest without animation", ChestType::NormalChest) &&
    AddPopup<PopupEventNotice>("Event notice", PopupNoticeInfo());

const bool areActionsRegistered =
    Add("Loading overlay over a 3D model", ShowLoadingOverModel) &&
    Add(
        "Animal announcement", [] { ::Create<SpawnAnimalEff>()->Init("Dog"); }, true) &&
    Add(
        "Unicorn with hearts", [] { SpecialLandPropManager::instance->SpawnUnicorn(RewardType::Heart); }, true) &&
    Add(
        "Unicorn with stars", [] { SpecialLandPropManager::instance->SpawnUnicorn(RewardType::Star); }, true) &&
    AddPopup<PopupAdReward>("Rewarded ad for gems", RewardType::Cash) &&
    Add("Message: being prepared", [] { MessageTicker::ShowMessageTickerWithLocalization("NoticeTicker/Preparing"); }) &&
    Add(
        "Camp fire", [] { MyCinematicManager::instance->ShowCampFire(); }, true) &&
    Add(
        "Tutorial mode", [] { MyCinematicManager::instance->StartTutorialMode([] {}); }, true) &&
    Add(
        "End tutorial mode", [] { MyCinematicManager::instance->StopTutorialMode(); }, true) &&
    Add(
        "Hearts from a skill", [] { GetSkillInstant(GameMoneyType::Heart); }, true) &&
    Add(
        "Stars from a skill", [] { GetSkillInstant(GameMoneyType::Star); }, true) &&
    Add("30 frames per second", MyUtils::SetPefectFrame) &&
    Add("System",
        []
        {
            const Device& device = Device::Current();
            MyUtils::DumpSystemInfo();
            MyDebug::LogWarning("country: " + device.countryCode);
            MyDebug::LogWarning("language: " + device.languageCode);
            MyDebug::LogWarning("tracking: " + std::string(EnumName(device.tracking)));
            PopupManager::instance->ShowPopup<PopupLog>();
        });
}
