#pragma once

#include "engine/ui/Box.h"
#include "engine/ui/Label.h"

// Takes a typed text. It listens to the keyboard from a tap on it until a tap elsewhere or Enter.
//
//     <TextField id="codeInput" style="field" hint="UIMenu/Setting_CodeHint" maxLength="20" onSubmit="OnCodeSubmit"/>
class TextField : public Box
{
public:
    std::string value;
    int maxLength = 0;    // letters; 0 any
    Action onChange;
    Action onSubmit;    // Enter
    Ref<Label> valueLabel, hintLabel;
    Ref<Widget> caret;    // where the next letter comes

    TextField();

    void Focus();
    void LeaveFocus();
    bool IsFocused() const;
    static TextField* Focused();    // the window shows its keyboard while there is one

protected:
    void OnClick() override;
    void OnUpdate() override;
    void OnDisable() override;

private:
    void Show();
};
