#include "game/camera/IntroUIManager.h"

LAYOUT(IntroUIManager, titleLabel, subTitleLabel);

void IntroUIManager::ShowTitleLabel(double delay)
{
    Tween::Change(titleLabel, &Label::alpha, 1, 3).Ease(Easing::InOutQuad).Delay(delay);
}

void IntroUIManager::ShowSubTitleLabel(double delay)
{
    Tween::Change(subTitleLabel, &Label::alpha, 1, 3).Ease(Easing::InOutQuad).Delay(delay);
}

void IntroUIManager::HideTitleLabel()
{
    for (const Ref<Label>& label : {titleLabel, subTitleLabel})
        Tween::Change(label, &Label::alpha, 0, 1).Ease(Easing::InOutQuad);
}
