#include "engine/ui/CheckBox.h"

LAYOUT(CheckBox, isChecked, onChange, check);

void CheckBox::OnClick()
{
    isChecked = !isChecked;
    onChange();
    Button::OnClick();
}

void CheckBox::OnLateUpdate()
{
    Button::OnLateUpdate();
    check->SetActive(isChecked);
}
