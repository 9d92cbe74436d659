#include "game/ui/Tooltip.h"

#include "engine/ui/Canvas.h"
#include "game/ui/SoundManager.h"

LAYOUT(Tooltip, bubble);

void Tooltip::OnClick()
{
    SoundManager::Play(UISoundType::sfx_touch_tooltip);
    const bool isShown = bubble->Owner()->IsActive();
    OnDisable();
    if (!isShown)
        _showing = Run(_show());
}

void Tooltip::OnDisable()
{
    _showing.Kill();
    bubble->Owner()->SetActive(false);
}

Task Tooltip::_show()
{
    constexpr float margin = 30;    // to the sides of the screen
    Object* words = bubble->Owner();
    words->SetActive(true);
    words->SetLocalPosition({0, words->LocalPosition().y, 0});
    const Rect area = bubble->AreaOnCanvas();
    const float side = Canvas::ScreenSize().x / 2 - margin;
    words->SetLocalPosition({std::max(-side - area.left, 0.0f) + std::min(side - area.right, 0.0f), words->LocalPosition().y, 0});
    co_await Seconds(4);
    words->SetActive(false);
}
