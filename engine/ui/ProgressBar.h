#pragma once

#include "engine/ui/Widget.h"

// A progress bar. `value` sets the length of the child with id="fill", from 0 (hidden) to 1 (the whole bar).
//
//     <ProgressBar id="bar" style="progress" width="280"/>        bar->value = 0.6f;
class ProgressBar : public Widget
{
public:
    float value = 0;
    bool isVertical = false;
    Ref<Widget> fill;

protected:
    void OnEnable() override;
    void OnLateUpdate() override;

private:
    void Show();
};
