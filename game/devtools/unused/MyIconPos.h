#pragma once

#include "engine/ui/Label.h"

// Keeps an icon at the left of a centred text, however wide that is.
class MyIconPos : public Component
{
public:
    Ref<Label> lable;

    void UpdateUI();
    void UpdateUI(float margin);    // from the icon's middle to the text; kept from now on

protected:
    float _margin = 80;
};

// The same for the small icon of a price.
class MoneyIconPos : public MyIconPos
{
public:
    MoneyIconPos() { _margin = 32; }
};
