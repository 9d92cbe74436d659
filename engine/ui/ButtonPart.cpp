#include "engine/ui/ButtonPart.h"

#include "engine/ui/Widget.h"

LAYOUT(ButtonPart);

void ButtonPart::OnCreate()
{
    GetComponent<Widget>()->isTouchable = true;
}

Object* ButtonPart::ButtonOf(Object* touched)
{
    return touched && touched->GetComponent<ButtonPart>() ? touched->Parent() : touched;
}
