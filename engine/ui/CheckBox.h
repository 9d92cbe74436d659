#pragma once

#include "engine/ui/Button.h"

// Something to say yes or no to, with one tap.
//
//     <CheckBox id="soundBox" style="check" text="UIMenu/Setting_Sound" onChange="OnSoundChange"/>       soundBox->isChecked
class CheckBox : public Button
{
public:
    bool isChecked = false;
    Action onChange;      // by the player
    Ref<Object> check;    // seen while it is checked

protected:
    void OnClick() override;
    void OnLateUpdate() override;
};
