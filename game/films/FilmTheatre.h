#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "game/films/MyAdsManager.h"
#include "game/ui/Popup.h"

// The island's cinema: one of its short films fills the screen. Nothing but its end closes it.
class FilmTheatre : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::None, .motion = Motion::None, .hidesWorld = true};
    static constexpr int FilmCount = 5;

    Ref<Widget> screen, titleCard, endCard;
    Ref<Label> titleLabel, endLabel;
    Ref<ProgressBar> timeBar;

    void Init(int film, std::function<void(AdWatchResult)> callback);

    void OnCloseButtonClick() override {}

protected:
    void OnDestroy() override;

private:
    Task _play(int film);

    std::function<void(AdWatchResult)> _callback;
};
