#include "game/films/FilmTheatre.h"

#include "engine/text/Texts.h"
#include "game/ui/SoundManager.h"

LAYOUT(FilmTheatre, screen, titleCard, endCard, titleLabel, endLabel, timeBar);

void FilmTheatre::Init(int film, std::function<void(AdWatchResult)> callback)
{
    _callback = std::move(callback);
    titleLabel->SetTerm("Film/Title" + std::to_string(film));
    endLabel->SetTerm("Film/End" + std::to_string(film));
    Run(_play(film));
}

Task FilmTheatre::_play(int film)
{
    constexpr double card = 1.8, scene = 9, ending = 2.2;
    endCard->alpha = 0;
    Tween::Change(timeBar, &ProgressBar::value, 1.0f, card + scene + ending);
    SoundManager::Play(UISoundType::sfx_typewrite);
    co_await Seconds(card);

    Object* play = Layout::Create("Film" + std::to_string(film), screen->Owner());
    co_await titleCard->FadeTo(0, 0.5);
    co_await Seconds(scene - 0.5);
    SoundManager::Play(UISoundType::sfx_typewrite);
    co_await endCard->FadeTo(1, 0.5);
    World::Destroy(play);
    co_await Seconds(ending - 0.5);

    _callback(AdWatchResult::Success);
    Close(true);
}

// Also when the scene goes in the middle of it
void FilmTheatre::OnDestroy()
{
    if (_callback)
        std::exchange(_callback, {})(AdWatchResult::Closed);
}
