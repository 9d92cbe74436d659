#pragma once

#include "engine/objects/Component.h"

// Extends a button's touch area to one of its children, such as the caption below the button.
//
//     <Button onClick="OnButtonClick"> <Label class="ButtonPart" y="-88" text="UIMenu/Areas"/> </Button>
class ButtonPart : public Component
{
public:
    // Returns the button that a touched object belongs to, or the object itself if it has no ButtonPart.
    static Object* ButtonOf(Object* touched);

protected:
    void OnCreate() override;
};
