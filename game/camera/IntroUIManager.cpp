#include "game/camera/IntroUIManager.h"

LAYOUT(IntroUIManager, titleLabel, subTitleLabel);

void IntroUIManager::ShowTitleLabel(double delay)
{
    Tween::Change(titleLabel, &Label::alpha, 1, 1.2).Delay(delay);
}

void IntroUIManager::ShowSubTitleLabel(double delay)
{
    Tween::Change(subTitleLabel, &Label::alpha, 1, 1.2).Delay(delay);
}

void IntroUIManager::HideTitleLabel()
{
    for (const Ref<Label>& label : {titleLabel, subTitleLabel})
        Tween::Change(label, &Label::alpha, 0, 0.8);
}
