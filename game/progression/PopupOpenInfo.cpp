#include "game/progression/PopupOpenInfo.h"

#include "game/ui/PopupManager.h"
#include "game/ui/StartupPopup.h"
#include "game/ui/UntilPlayerIsFree.h"

LAYOUT(PopupOpenInfo, islet, contentsPivot, touchLabelObj, particleEffectObj, imgSprite, baseDescLabel, descLabel, dots);

namespace
{
struct News
{
    const char *title, *desc, *icon, *button;
    const char* thing = "";    // that stands on the island
};

const News& Of(MenuOpen type)
{
    static const std::array<News, 9> news{
        {{"UIMenu/MenuTitle_Mission", "UIMenu/MenuOpenPopup_MissionDesc", "btn_quest_01", "missionButton", "HumanRabbit1"},
         {"UIMenu/MenuTitle_Camera", "UIMenu/MenuOpenPopup_CameraDesc", "icon_camera", "cameraButton", "Dog"},
         {"UIMenu/MenuTitle_HumanCharSkill", "UIMenu/MenuOpenPopup_SKillDesc", "icon_quick", "quickButton", "HumanCat1"},
         {"UIMenu/MenuTitle_AdHeart", "UIMenu/MenuOpenPopup_HeartAdDesc", "btn_ad_heart_01", "heartOffer", "UnicornWhite"},
         {"UIMenu/MenuTitle_Theme", "UIMenu/MenuOpenPopup_ThemeDesc", "btn_custom_01", "drawerButton", "Owl"},
         {"UIMenu/MenuTitle_Fortune", "UIMenu/MenuOpenPopup_FortuneDesc", "btn_luck_01", "constellationButton", "Owl"},
         {"UIMenu/MenuTitle_Costume", "UIMenu/MenuOpenPopup_CollectionDesc", "icon_book", "bookButton", "TailorMannequin"},
         {"UIMenu/MenuTitle_Observe", "UIMenu/MenuOpenPopup_ObserveDesc", "btn_watch_01", "drawerButton", "Telescope"},
         {"UIMenu/Making_Title", "UIMenu/Making_Desc", "btn_make_01", "", "WeirdMachine"}}};
    return news[static_cast<size_t>(type)];
}

Task TellLater(MenuOpen type)
{
    const UntilPlayerIsFree turn;    // the guide leads there when it has been told
    co_await Seconds(1);
    co_await turn;
    PopupManager::instance->ShowPopup<PopupOpenInfo>(type);
}
}

void PopupOpenInfo::Announce(MenuOpen type)
{
    if (StartupPopup::areWelcome)
        Run(TellLater(type));
}

void PopupOpenInfo::Init(MenuOpen type)
{
    const News& news = Of(type);
    imgSprite->sprite = news.icon;
    baseDescLabel->SetTerm(news.title);
    descLabel->SetTerm(news.desc);
    islet->figure->SetModel(news.thing);
    ShowWay(news.button);
    Run(_show());
}

// A dotted line, from the card to the button in the garden
void PopupOpenInfo::ShowWay(std::string_view button)
{
    const Object* target = button.empty() ? nullptr : FindObject(button);
    const auto* widget = target ? target->GetComponent<Widget>() : nullptr;
    const Vector2 from(0, -60), to = widget ? widget->AreaOnCanvas().Centre() : from;
    for (size_t place = 0; place < dots.size(); ++place)
    {
        const float share = static_cast<float>(place + 1) / static_cast<float>(dots.size());
        const Vector2 bow = Vector2(to.x, from.y);    // first to the side
        dots[place]->SetActive(widget != nullptr);
        dots[place]->SetLocalPosition({glm::mix(glm::mix(from, bow, share), glm::mix(bow, to, share), share), 0});
    }
}

Task PopupOpenInfo::_show()
{
    SoundManager::Play(UISoundType::sfx_buffget);
    touchLabelObj->SetActive(false);
    PopupManager::instance->ApplyPopupScaleEff(contentsPivot.Get());
    co_await Seconds(0.2);
    particleEffectObj->SetActive(true);
    touchLabelObj->SetActive(true);
    _isAllowTouch = true;
}

void PopupOpenInfo::OnCloseButtonClick()
{
    if (_isAllowTouch)
        Popup::OnCloseButtonClick();
}
