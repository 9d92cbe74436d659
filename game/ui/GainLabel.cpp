#include "game/ui/GainLabel.h"

#include "engine/base/PerRun.h"
#include "engine/motion/Tween.h"
#include "engine/picture/Camera.h"
#include "engine/ui/Canvas.h"
#include "game/core/NumUtils.h"

LAYOUT(GainLabel, icon, valueLabel, content);

namespace
{
PerRun<std::vector<Ref<GainLabel>>> resting;    // of this scene; used again instead of made anew
}

void GainLabel::Show(GameMoneyType type, Vector3 worldPosition, double value)
{
    const Camera* camera = Camera::Main();
    Object* root = FindObject("GainLabels");
    if (!camera || !root)
        return;

    std::erase(*resting, nullptr);
    GainLabel* label = resting->empty() ? ::Create<GainLabel>(root) : resting->back().Get();
    if (!resting->empty())
        resting->pop_back();

    const Vector3 screen = camera->ToScreen(worldPosition);
    const bool isSeen = screen.z > 0;
    label->Owner()->SetLocalPosition(Vector3(Canvas::FromScreen(screen), 0));
    label->icon->sprite = type == GameMoneyType::Heart ? "ico_heart_01" : "ico_star_01";
    label->valueLabel->SetText("+" + NumUtils::NumToString(value));
    label->Owner()->SetActive(isSeen);
    if (isSeen)
        label->Rise();
    else
        resting->push_back(label);
}

void GainLabel::Rise()
{
    constexpr double time = 1.6;
    content->alpha = 1;
    content->Owner()->SetLocalPosition({0, 0, 0});
    content->Owner()->MoveYTo(110, time).Ease(Easing::OutCubic);
    Tween::Change(content, &Widget::alpha, 0, 0.6)
        .Delay(time - 0.6)
        .OnEnd(
            [this]
            {
                Owner()->SetActive(false);
                resting->push_back(this);
            });
}
