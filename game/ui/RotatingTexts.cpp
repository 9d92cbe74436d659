#include "game/ui/RotatingTexts.h"

#include "engine/ui/Label.h"

LAYOUT(RotatingTexts, texts, distance);

void RotatingTexts::Show(const std::vector<std::string>& words)
{
    _spoken.clear();
    for (size_t place = 0; place < texts.size(); ++place)
    {
        const std::string text = place < words.size() ? words[place] : "";
        texts[place]->SetText(text);
        texts[place]->Owner()->SetLocalPosition({_spoken.empty() ? 0 : distance, 0, 0});
        if (!text.empty())
            _spoken.push_back(texts[place]);
    }
}

void RotatingTexts::OnStart()
{
    Run(_takeTurns());
}

Task RotatingTexts::_takeTurns()
{
    co_await Seconds(2);
    for (size_t turn = 0; _spoken.size() > 1; ++turn)
    {
        const Ref<Label> last = _spoken[turn % _spoken.size()], next = _spoken[(turn + 1) % _spoken.size()];
        last->MoveXTo(-distance, 0.3).Ease(Easing::OutBack);
        next->Owner()->SetLocalPosition({distance, 0, 0});
        next->MoveXTo(0, 0.3).Ease(Easing::OutBack);
        co_await Seconds(4);
    }
}
