#include "game/ads/FilmPlayer.h"

#include "engine/base/Random.h"
#include "engine/base/ResetOnRestart.h"
#include "engine/device/RewardedAdService.h"
#include "engine/text/Texts.h"
#include "game/core/PPManager.h"
#include "game/rules/HumanRules.h"
#include "game/ui/PopupManager.h"

LAYOUT(FilmPlayer, screen, titleCard, endCard, titleLabel, endLabel, secondsLabel, timeBar, piano, OnTouchScreen);

namespace
{
constexpr double titleTime = 1.8, actionTime = 9, endTime = 2.2, totalTime = titleTime + actionTime + endTime;    // seconds

void Notify(RewardedAdService::Event event)
{
    RewardedAdService::Current().Notify(event);
}
}

void FilmPlayer::Register()
{
    RewardedAdService& service = RewardedAdService::Current();
    service.version = "the game's own films";
    service.isAvailable = [] { return FindComponents<FilmPlayer>().empty(); };
    service.show = [](const std::string&) { PopupManager::instance->ShowPopup<FilmPlayer>(Choose()); };
}

int FilmPlayer::Choose()
{
    static ResetOnRestart<int> last;
    std::vector<int> films;
    for (int film = 1; film <= FilmCount; ++film)
        if (const GotHumanInfo* star = HumanRules::Find(MainCharacters[film - 1]); star && star->IsOpen && film != last)
            films.push_back(film);
    if (films.empty())
        films.push_back(FilmCount);
    return last = films[Random::Range(0, static_cast<int>(films.size()))];
}

void FilmPlayer::Init(int film)
{
    Notify(RewardedAdService::Event::Opened);
    titleLabel->SetTerm("Film/Title" + std::to_string(film));
    endLabel->SetTerm("Film/End" + std::to_string(film));
    Run(_play(film));
}

void FilmPlayer::OnUpdate()
{
    secondsLabel->SetText(std::to_string(static_cast<int>(std::ceil((1 - timeBar->value) * totalTime))));
}

void FilmPlayer::CountDown(double left)
{
    timeBar->value = static_cast<float>(1 - left / totalTime);
    Tween::Change(timeBar, &ProgressBar::value, 1.0f, left);
}

Task FilmPlayer::_waitForTap(double seconds)
{
    _isTouched = false;
    const double end = Clock::Time() + seconds;
    co_await Until([this, end] { return _isTouched || Clock::Time() >= end; });
}

Task FilmPlayer::_play(int film)
{
    endCard->alpha = 0;
    CountDown(totalTime);
    if (PPManager::GetOptionBGM())
    {
        piano->clip = film % 2 == 0 ? "film_waltz" : "film_stroll";
        piano->Play();
    }
    co_await _waitForTap(titleTime);

    CountDown(actionTime + endTime);
    _set = Layout::Create("Film" + std::to_string(film));
    _set->SetPosition({0, 0, -4000});    // far away, so that the game's own camera doesn't see it
    auto* camera = _set->GetComponentInChildren<Camera>();
    screen->LookThrough(camera);
    Notify(RewardedAdService::Event::Started);
    co_await titleCard->FadeTo(0, 0.5);
    co_await Seconds(actionTime - 0.5);
    co_await endCard->FadeTo(1, 0.5);
    World::Destroy(_set.Get());
    Notify(RewardedAdService::Event::Ended);
    co_await _waitForTap(endTime - 0.5);
    piano->Stop(0.5);    // fades out, because a tap can end the film in the middle of the music

    Notify(RewardedAdService::Event::Rewarded);
    Close(true);
}

// Reports that the film has closed, even if the game has loaded another scene in the middle of the film.
void FilmPlayer::OnDestroy()
{
    World::Destroy(_set.Get());
    Notify(RewardedAdService::Event::Closed);
}
