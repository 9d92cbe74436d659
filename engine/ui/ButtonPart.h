#pragma once

#include "engine/objects/Component.h"

// On a widget beside the button that it belongs to, such as its name: a finger there presses the button.
//
//     <Button onClick="OnButtonClick"> <Label class="ButtonPart" y="-88" text="UIMenu/Areas"/> </Button>
class ButtonPart : public Component
{
public:
    static Object* ButtonOf(Object* touched);    // itself, unless it is a part

protected:
    void OnCreate() override;
};
