#include "engine/layout/Layout.h"
#include "game/core/GameData.h"
#include "game/core/MyDeviceTime.h"
#include "game/core/NoticeType.h"
#include "game/core/PPManager.h"
#include "game/core/RewardType.h"
#include "game/rules/RecentBuffs.h"
#include "game/ui/HudBanner.h"
#include "game/ui/HudEntry.h"

// Fills the main screen with all kinds of buttons, buffs and notices, to show them together in a screenshot. Run it with:
// ./play --shot look.png --scene scStars --after 14 --open HudPreview
class HudPreview : public Component
{
protected:
    void OnCreate() override;
};

LAYOUT(HudPreview);

namespace
{
// Adds a button to the main screen. `term` is the text key of its caption. `hours` is the time left on its countdown, or 0 for no countdown.
void Add(HudZone zone, int order, const std::string& name, const std::string& icon, const std::string& term = {}, double hours = 0)
{
    const Ticks end = MyDeviceTime::DateTimeNow() + static_cast<Ticks>(hours * static_cast<double>(TicksPerHour));
    HudEntry::Add({.zone = zone,
                   .order = order,
                   .name = name,
                   .icon = icon,
                   .term = term,
                   .isMarked = [order] { return order % 2 == 0; },
                   .earnsPoints = [zone] { return zone == HudZone::Camera; },
                   .ends = [end, hours] { return hours > 0 ? end : 0; }});
}
}

void HudPreview::OnCreate()
{
    Add(HudZone::Menu, 1, "animalButton", "icon_animals", "UIMenu/Animals");
    Add(HudZone::Menu, 2, "starButton", "icon_stars", "UIMenu/Stars");
    Add(HudZone::Menu, 3, "shopButton", "icon_shop", "UIMenu/Shop");
    Add(HudZone::Menu, 4, "bookButton", "icon_book", "UIMenu/Book");
    RecentBuffs::haveChanged = true;
    Add(HudZone::Basket, 0, "basketButton", "img_package_a", "", 21.14);
    Add(HudZone::Camera, 0, "cameraButton", "icon_camera");
    Add(HudZone::Missions, 0, "missionButton", "btn_quest_01");
    Add(HudZone::Offers, 0, "heartOffer", "btn_ad_heart_01");
    Add(HudZone::Offers, 1, "starOffer", "btn_ad_star_01");
    Add(HudZone::Offers, 2, "gemOffer", "btn_ad_jam_01");
    Add(HudZone::Drawer, 0, "achievementButton", "icon_achievements", "UICommon/LBL_Notice");
    Add(HudZone::Drawer, 1, "themeButton", "btn_custom_01", "UIMenu/Theme_Sky");
    Add(HudZone::Drawer, 2, "telescopeButton", "btn_watch_01", "UIMenu/Theme_Star");
    Add(HudZone::Drawer, 3, "giftButton", "icon_gift", "UICommon/LBL_Reward");
    for (int event = 1; event <= 7; ++event)
        Add(HudZone::Events, event, "event" + std::to_string(event), "btn_event_0" + std::to_string(event == 3 ? 9 : event),
            "UIMenu/Theme_BGM1", event * event * 9);

    const Ticks now = MyDeviceTime::DateTimeNow();
    SaveUserInfo& save = Save();
    save.IsTutorial = false;
    save.AdSkip = 3;
    save.AutoRenewSubscriptionExpireTime = now + 12 * TicksPerDay + TicksPerHour;
    save.EndCashTicketTime = now + 21 * TicksPerDay + TicksPerHour;
    PPManager::SetAdHeartBuffTime(now + 24 * TicksPerMinute);
    PPManager::SetAdStarBuffTime(now + 9 * TicksPerMinute);
    RewardInfo gems;
    gems.RewardType = RewardType::Cash;
    gems.RewardValue = std::string("5");
    save.GotNoticeList = {{.Type = NoticeType::AreaUnlock, .SubInfo1 = "Area2", .Index = 3},
                          {.Type = NoticeType::AreaEvolveReward, .SubInfo1 = "Area1", .RewardInfo = gems, .Index = 2},
                          {.Type = NoticeType::ConstellationUnlock, .SubInfo1 = "Aqr", .Index = 1}};
    HudBanner::Show({.icon = "img_event_get_01", .text = "First snow", .points = 20, .seconds = 60});
}
