#include "game/devtools/unused/MyIconPos.h"

LAYOUT(MyIconPos, lable);
LAYOUT(MoneyIconPos);

void MyIconPos::UpdateUI()
{
    Vector3 place = Owner()->LocalPosition();
    place.x = lable->Owner()->LocalPosition().x - (_margin + lable->Size().x / 2);
    Owner()->SetLocalPosition(place);
}

void MyIconPos::UpdateUI(float margin)
{
    _margin = margin;
    UpdateUI();
}
