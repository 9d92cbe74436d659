#include "game/ui/RotatingTexts.h"

#include "engine/ui/Label.h"

LAYOUT(RotatingTexts, texts, distance);

void RotatingTexts::Show(const std::vector<std::string>& words)
{
    _filled.clear();
    for (size_t index = 0; index < texts.size(); ++index)
    {
        const std::string text = index < words.size() ? words[index] : "";
        texts[index]->SetText(text);
        texts[index]->Owner()->SetLocalPosition({_filled.empty() ? 0 : distance, 0, 0});
        if (!text.empty())
            _filled.push_back(texts[index]);
    }
}

void RotatingTexts::OnStart()
{
    Run(_takeTurns());
}

Task RotatingTexts::_takeTurns()
{
    co_await Seconds(2);
    for (size_t turn = 0; _filled.size() > 1; ++turn)
    {
        const Ref<Label> last = _filled[turn % _filled.size()], next = _filled[(turn + 1) % _filled.size()];
        last->MoveXTo(-distance, 0.3).Ease(Easing::OutBack);
        next->Owner()->SetLocalPosition({distance, 0, 0});
        next->MoveXTo(0, 0.3).Ease(Easing::OutBack);
        co_await Seconds(4);
    }
}
