#pragma once

#include "engine/ui/Button.h"

// A check box.
//
//     <CheckBox id="check1" style="check" text="UIMenu/Setting_DeleteCheck1" onChange="OnCheckButtonClick"/>       check1->isChecked
class CheckBox : public Button
{
public:
    bool isChecked = false;
    Action onChange;      // runs when the player toggles the box, but not when code sets isChecked
    Ref<Object> check;    // the tick, which is shown while the box is checked

protected:
    void OnClick() override;
    void OnLateUpdate() override;
};
