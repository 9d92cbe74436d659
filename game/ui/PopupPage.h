#pragma once

#include "game/ui/Popup.h"

// A page of text within the game: the terms of use or the privacy notice. If the settings contain a web address for the page ("page.terms"
// or "page.privacy"), ShowTerms and ShowPrivacy open that address in the browser instead.
class PopupPage : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::Sub};

    static void ShowTerms();
    static void ShowPrivacy();

    Ref<Label> titleLabel, pageLabel;

    void Init(std::string_view title, std::string_view text);    // both are text keys
};
