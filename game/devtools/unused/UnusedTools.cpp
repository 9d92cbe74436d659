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

// What needs no more than a button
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

void CoverModels()
{
    PopupManager::instance->ShowPopup<PopupMsgBox3D>(MsgBoxTitleType::Notice, Text("UICommon/LBL_NotConnection"),
                                                     PopupMsgBoxType::oneButton);
    PopupLoading3D::ShowLoading3D();
    PopupLoading3D::instance->Invoke(3, PopupLoading3D::HideLoading3D);
}

// Ten minutes' income at once, from the first inhabitant
void GetSkillInstant(GameMoneyType type)
{
    constexpr double seconds = 600;
    const double income = type == GameMoneyType::Heart ? Income::GetAllHeartValue() : Income::GetAllStarValue();
    const Vector3 human = MyHumanManager::instance->GetHuman(AreaId::Area1)->Owner()->Position();
    GainBezierEff::Play(type, Vector3(Canvas::FromScreen(Camera::Main()->ToScreen(human)), 0), income * seconds);
}

// Two kinds of visitors' offers that nobody brings: each stays until it is taken.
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

const bool areOffered = AddOffer(RewardType::HeartBuff, 3, "heartBuffOffer", "btn_ad_heart_x2_01") &&
                        AddOffer(RewardType::StarBuff, 4, "starBuffOffer", "btn_ad_star_x2_01") &&
                        Add(
                            "Offer: doubled hearts", [] { offered->insert(RewardType::HeartBuff); }, true) &&
                        Add("Offer: doubled stars", [] { offered->insert(RewardType::StarBuff); }, true);

// Buttons that nothing brings to the garden's screen: for the letters, until one opens them, and for a parcel, until it is taken
const std::string cake = "costume8_package";
ResetOnRestart<bool> areLettersAtSide, isCakeOffered;

const bool areOnScreen =
    HudEntry::Add({.zone = HudZone::Statistics,
                   .order = 1,
                   .name = "sideMailBoxButton",
                   .icon = "icon_letter",
                   .onClick =
                       []
                   {
                       areLettersAtSide = false;
                       PopupManager::ShowByButton<PopupMailBox>();
                   },
                   .isShown = [] { return *areLettersAtSide; }}) &&
    HudEntry::Add(
        {.zone = HudZone::Events,
         .order = 3,
         .name = "cakeShopButton",
         .icon = "cherryhat_01_h_n",
         .term = "PackageShopName/" + cake,
         .onClick =
             []
         {
             PPManager::SetIsShowCakePackage(true);
             PopupPackage::ShowByButton(cake);
         },
         .isShown = [] { return isCakeOffered && !PackageSales::IsTaken(PackageShopTable::Instance()->GetPackageShopInfo(cake)); },
         .isNew = [] { return !PPManager::GetIsShowCakePackage(); }}) &&
    Add("Letters at the side", [] { areLettersAtSide = true; }, true) && Add("Cake among the events", [] { isCakeOffered = true; }, true);

const bool arePopups = AddPopup<PopupMsgBox3D>("Question before models", MsgBoxTitleType::Notice, std::string("Is it before the chest?"),
                                               PopupMsgBoxType::twoButton) &&
                       AddPopup<PopupMsgBoxEx>("News with a picture", MsgBoxExType::Animal, "Dog", "The dog is back. So is the stick.") &&
                       AddPopup<PopupHumanManager>("Actions of the folk") && AddPopup<PopupAnimalEnhance>("Raising an animal") &&
                       AddPopup<RareAnimalList>("Rare animals") && AddPopup<PopupSkybox>("Older choice of skies") &&
                       AddPopup<PopupStarImage>("Older choice of stars") && AddPopup<PopupFixGameCenter>("Sign-in help") &&
                       AddPopup<PopupBeginnerShop>("Basket in the shop") &&
                       AddPopup<PopupConstellationWikipedia>("Article on the Great Bear", "UMa") &&
                       AddPopup<PopupChestReward>("Chest without ado", ChestType::NormalChest) &&
                       AddPopup<PopupEventNotice>("Event's picture", PopupNoticeInfo());

const bool areDone = Add("Cover before models", CoverModels) &&
                     Add(
                         "An animal has come", [] { ::Create<SpawnAnimalEff>()->Init("Dog"); }, true) &&
                     Add(
                         "Unicorn with hearts", [] { SpecialLandPropManager::instance->SpawnUnicorn(RewardType::Heart); }, true) &&
                     Add(
                         "Unicorn with stars", [] { SpecialLandPropManager::instance->SpawnUnicorn(RewardType::Star); }, true) &&
                     AddPopup<PopupAdReward>("Gems for a film", RewardType::Cash) &&
                     Add("Platform's button", [] { MessageTicker::ShowMessageTickerWithLocalization("NoticeTicker/Preparing"); }) &&
                     Add(
                         "Camp fire", [] { MyCinematicManager::instance->ShowCampFire(); }, true) &&
                     Add(
                         "Tutorial mode", [] { MyCinematicManager::instance->StartTutorialMode([] {}); }, true) &&
                     Add(
                         "End of the tutorial mode", [] { MyCinematicManager::instance->StopTutorialMode(); }, true) &&
                     Add(
                         "Hearts of a talent", [] { GetSkillInstant(GameMoneyType::Heart); }, true) &&
                     Add(
                         "Stars of a talent", [] { GetSkillInstant(GameMoneyType::Star); }, true) &&
                     Add("Thirty frames a second", MyUtils::SetPefectFrame) &&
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
