#include "game/progression/PopupOpenInfo.h"

#include "game/ui/PopupManager.h"
#include "game/ui/StartupPopup.h"
#include "game/ui/UntilPlayerIsFree.h"

LAYOUT(PopupOpenInfo, islet, contentsPivot, touchLabelObj, particleEffectObj, imgSprite, baseDescLabel, descLabel, dots);

namespace
{
struct Introduction
{
    const char *title, *desc, *icon;
    const char* button;        // name of a button on the main screen, to which the popup draws a dotted line; empty for no line
    const char* model = "";    // the model on the popup's Islet, a small floating island
};

const Introduction& Of(MenuOpen type)
{
    static const std::array<Introduction, 9> introductions{
        {{"UIMenu/MenuTitle_Mission", "UIMenu/MenuOpenPopup_MissionDesc", "btn_quest_01", "missionButton", "HumanRabbit1"},
         {"UIMenu/MenuTitle_Camera", "UIMenu/MenuOpenPopup_CameraDesc", "icon_camera", "cameraButton", "Dog"},
         {"UIMenu/MenuTitle_HumanCharSkill", "UIMenu/MenuOpenPopup_SKillDesc", "icon_quick", "quickButton", "HumanCat1"},
         {"UIMenu/MenuTitle_AdHeart", "UIMenu/MenuOpenPopup_HeartAdDesc", "btn_ad_heart_01", "heartOffer", "UnicornWhite"},
         {"UIMenu/MenuTitle_Theme", "UIMenu/MenuOpenPopup_ThemeDesc", "btn_custom_01", "drawerButton", "Owl"},
         {"UIMenu/MenuTitle_Fortune", "UIMenu/MenuOpenPopup_FortuneDesc", "btn_luck_01", "constellationButton", "Owl"},
         {"UIMenu/MenuTitle_Costume", "UIMenu/MenuOpenPopup_CollectionDesc", "icon_book", "bookButton", "TailorMannequin"},
         {"UIMenu/MenuTitle_Observe", "UIMenu/MenuOpenPopup_ObserveDesc", "btn_watch_01", "drawerButton", "Telescope"},
         {"UIMenu/Making_Title", "UIMenu/Making_Desc", "btn_make_01", "", "WeirdMachine"}}};
    return introductions[static_cast<size_t>(type)];
}

Task ShowWhenFree(MenuOpen type)
{
    const UntilPlayerIsFree turn;    // keeps the tutorial from showing a hint before the popup opens
    co_await Seconds(1);
    co_await turn;
    PopupManager::instance->ShowPopup<PopupOpenInfo>(type);
}
}

void PopupOpenInfo::Announce(MenuOpen type)
{
    if (StartupPopup::areWelcome)
        Run(ShowWhenFree(type));
}

void PopupOpenInfo::Init(MenuOpen type)
{
    const Introduction& introduction = Of(type);
    imgSprite->sprite = introduction.icon;
    baseDescLabel->SetTerm(introduction.title);
    descLabel->SetTerm(introduction.desc);
    islet->figure->SetModel(introduction.model);
    ShowDots(introduction.button);
    Run(_show());
}

// Places the dots on a curve from the popup to the feature's button. Hides them if there is no button.
void PopupOpenInfo::ShowDots(std::string_view button)
{
    const Object* target = button.empty() ? nullptr : FindObject(button);
    const auto* widget = target ? target->GetComponent<Widget>() : nullptr;
    const Vector2 from(0, -60), to = widget ? widget->AreaOnCanvas().Centre() : from;
    for (size_t index = 0; index < dots.size(); ++index)
    {
        const float share = static_cast<float>(index + 1) / static_cast<float>(dots.size());
        const Vector2 control = Vector2(to.x, from.y);    // the curve's control point, which makes the curve start horizontally
        dots[index]->SetActive(widget != nullptr);
        dots[index]->SetLocalPosition({glm::mix(glm::mix(from, control, share), glm::mix(control, to, share), share), 0});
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
