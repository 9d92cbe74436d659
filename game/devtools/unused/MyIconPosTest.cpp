#include "engine/ui/InterfaceTest.h"
#include "game/devtools/unused/MyIconPos.h"

using MyIconPosTest = InterfaceTest;

TEST_F(MyIconPosTest, TheIconKeepsItsMarginToThePrice)
{
    Object* icon = Make(R"xml(<MoneyIconPos lable="price"><Label id="price" width="100"/></MoneyIconPos>)xml");
    auto* place = icon->GetComponent<MyIconPos>();
    place->UpdateUI();
    EXPECT_EQ(icon->LocalPosition().x, -82);
    place->UpdateUI(20);
    place->UpdateUI();
    EXPECT_EQ(icon->LocalPosition().x, -70);
}
