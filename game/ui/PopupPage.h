#pragma once

#include "game/ui/Popup.h"

// A page of the game's own that one reads: its terms, or what it stores. Who publishes the game elsewhere names an address for it in the settings,
// and the browser opens that instead.
class PopupPage : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Sub};

    static void ShowTerms();
    static void ShowPrivacy();

    Ref<Label> titleLabel, pageLabel;

    void Init(std::string_view title, std::string_view text);
};
