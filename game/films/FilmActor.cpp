#include "game/films/FilmActor.h"

#include "engine/motion/Animator.h"
#include "engine/picture/Model.h"
#include "game/ui/SoundManager.h"

LAYOUT(FilmActor, cues);

void FilmActor::OnStart()
{
    std::istringstream all(cues);
    for (std::string cue; std::getline(all, cue, ',');)
    {
        std::istringstream text(cue);
        double time = 0;
        text >> time;
        Run(_play(time, std::vector<std::string>(std::istream_iterator<std::string>(text), {})));
    }
}

Task FilmActor::_play(double time, std::vector<std::string> words)
{
    co_await Seconds(time);
    const auto number = [&](size_t place) { return std::stof(words.at(place)); };
    const std::string& what = words.at(0);
    if (what == "go")
        co_await Owner()->MoveTo({number(1), number(2), number(3)}, number(4)).Ease(Easing::InOutQuad);
    else if (what == "turn")
        co_await Owner()->RotateTo(Vector3(0, number(1), 0), number(2)).Ease(Easing::InOutQuad);
    else if (what == "grow")
        co_await Owner()->ScaleTo(number(1), number(2)).Ease(Easing::OutBack);
    else if (what == "play")
        GetComponent<Animator>()->Play(words.at(1), 0.25f);
    else if (what == "face")
        GetComponent<Animator>()->SetFace(words.at(1));
    else if (what == "sound")
        SoundManager::Play(ParseEnum<UISoundType>(words.at(1)).value());
    else if (Model* model = GetComponent<Model>())
        model->alpha = what == "show" ? 1.0f : 0.0f;
}
