#pragma once

#include "engine/ui/Widget.h"

// Shows a share of something: the widget with id="fill" below it is as wide as the value says.
//
//     <ProgressBar id="bar" style="progress" width="280"/>        bar->value = 0.6f;
class ProgressBar : public Widget
{
public:
    float value = 0;    // 0 to 1
    bool isVertical = false;
    Ref<Widget> fill;

protected:
    void OnEnable() override;
    void OnLateUpdate() override;

private:
    void Show();
};
