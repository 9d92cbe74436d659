#pragma once

#include "engine/ui/Label.h"

// Places an icon to the left of centred text. Call UpdateUI() whenever the text has changed.
class MyIconPos : public Component
{
public:
    Ref<Label> lable;

    void UpdateUI();
    void UpdateUI(float margin);    // also sets the distance between the icon's centre and the text; later updates keep it

protected:
    float _margin = 80;
};

// Places the currency icon beside a price. It is closer to the text than other icons are.
class MoneyIconPos : public MyIconPos
{
public:
    MoneyIconPos() { _margin = 32; }
};
