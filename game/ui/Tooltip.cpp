#include "game/ui/Tooltip.h"

#include "engine/ui/Canvas.h"
#include "game/ui/SoundManager.h"

LAYOUT(Tooltip, bubble, Hide);

void Tooltip::OnClick()
{
    SoundManager::Play(UISoundType::sfx_touch_tooltip);
    const bool isShown = bubble->Owner()->IsActive();
    Hide();
    if (!isShown)
        _showing = Run(_show());
}

void Tooltip::Hide()
{
    _showing.Kill();
    bubble->Owner()->SetActive(false);
}

Task Tooltip::_show()
{
    constexpr float margin = 30;    // minimum distance between the bubble and the sides of the screen, in canvas units
    Object* text = bubble->Owner();
    text->SetActive(true);
    text->SetLocalPosition({0, text->LocalPosition().y, 0});
    const Rect area = bubble->AreaOnCanvas();
    const float side = Canvas::ScreenSize().x / 2 - margin;
    text->SetLocalPosition({std::max(-side - area.left, 0.0f) + std::min(side - area.right, 0.0f), text->LocalPosition().y, 0});
    co_await Seconds(4);
    text->SetActive(false);
}
