#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "game/backend/ResData.h"
#include "game/ui/Popup.h"

// A popup with today's horoscope.
class PopupSimpleHoroscope : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Sub};
    static Ref<PopupSimpleHoroscope> instance;

    Ref<Label> constLabel, constBirthLabel, todayDateLabel, descLabel;
    Ref<Sprite> constSignImage;
    Ref<Object> switchButton, showButton;

    void Init(const std::string& id, const std::vector<HoroscopeData>& texts);
    void UpdateUI(const std::string& id, const std::vector<HoroscopeData>& texts);

    void OnSwitchOriginalTextButtonClick();
    void OnShareHoroscopeButtonClick();
    void OnMoveToConstellationButtonClick();
    void OnChangeMyConstellationButtonClick();

private:
    void ShowText();

    std::string _id;
    std::vector<HoroscopeData> _texts;    // in the player's language first; then, if the server sent it, the English original
    bool _isShowingOriginalText = false;
};
