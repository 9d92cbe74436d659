#include "game/sky/PopupSimpleHoroscope.h"

#include "engine/device/Device.h"
#include "game/core/DateText.h"
#include "game/core/MyDeviceTime.h"
#include "game/sky/PopupConstellationManager.h"
#include "game/sky/PopupHoroscopeConstellation.h"
#include "game/tables/ConstellationsTable.h"
#include "game/ui/MessageTicker.h"
#include "game/ui/PopupManager.h"

LAYOUT(PopupSimpleHoroscope, constLabel, constBirthLabel, todayDateLabel, descLabel, constSignImage, switchButton, showButton,
       OnSwitchOriginalTextButtonClick, OnShareHoroscopeButtonClick, OnMoveToConstellationButtonClick, OnChangeMyConstellationButtonClick);

Ref<PopupSimpleHoroscope> PopupSimpleHoroscope::instance;

void PopupSimpleHoroscope::Init(const std::string& id, const std::vector<HoroscopeData>& texts)
{
    if (!instance)
        instance = this;
    UpdateUI(id, texts);
}

void PopupSimpleHoroscope::UpdateUI(const std::string& id, const std::vector<HoroscopeData>& texts)
{
    _id = id;
    _texts = texts;
    _isShowingOriginalText = false;
    constLabel->SetTerm("StarName2/" + id);
    constBirthLabel->SetText(DateText::Days(ConstellationsTable::Instance()->GetConstellationsTableInfo(id).ConstellationDate));
    constSignImage->sprite = id + "_Sign";
    todayDateLabel->SetText(DateText::Day(MyDeviceTime::DateTimeNow()));
    switchButton->SetActive(texts.size() > 1 && Texts::Language() != "English");
    showButton->SetActive(ConstellationRules::IsOpen(id));    // the sky shows only constellations that the player has opened
    ShowText();
}

void PopupSimpleHoroscope::ShowText()
{
    if (_texts.empty())
        return;
    const HoroscopeData& text = _texts[_isShowingOriginalText && _texts.size() > 1 ? 1 : 0];
    descLabel->SetText(
        Format("{0}\n\n{1}\n\n{2}\n\n{3}\n\n{4}", text.personal_life, text.profession, text.health, text.luck, text.emotions));
}

void PopupSimpleHoroscope::OnSwitchOriginalTextButtonClick()
{
    SoundManager::PlayButton();
    _isShowingOriginalText = !_isShowingOriginalText;
    ShowText();
}

void PopupSimpleHoroscope::OnShareHoroscopeButtonClick()
{
    SoundManager::PlayButton();
    Device::Current().share(Format("{0} ({1})\n\n{2} ({3})\n\n{4}\n\n----------\n#{5}", Text("UIMenu/MenuTitle_Fortune"),
                                   todayDateLabel->ShownText(), constLabel->ShownText(), constBirthLabel->ShownText(),
                                   descLabel->ShownText(), Text("UICommon/AppName")));
    MessageTicker::ShowMessageTickerWithLocalization("UIMenu/LBL_UserIdCopy");
}

void PopupSimpleHoroscope::OnMoveToConstellationButtonClick()
{
    const Ref<PopupConstellationManager> list = PopupConstellationManager::instance;
    OnCloseButtonClick();
    if (list)
        list->LookAtConstellation(_id);
}

void PopupSimpleHoroscope::OnChangeMyConstellationButtonClick()
{
    PopupManager::ShowByButton<PopupHoroscopeConstellation>();
}
