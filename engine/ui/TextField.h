#pragma once

#include "engine/ui/Box.h"
#include "engine/ui/Label.h"

// A text field. It gets the keyboard focus when the player taps it, and loses it when the player taps elsewhere or presses Enter.
//
//     <TextField id="input" style="field" hint="UIMenu/Coupon_Insert" maxLength="40" onSubmit="OnUseCouponButtonClick"/>
class TextField : public Box
{
public:
    std::string value;
    int maxLength = 0;    // maximum number of characters; 0 for no limit
    Action onChange;      // runs when the player changes the text
    Action onSubmit;      // runs when the player presses Enter
    Ref<Label> valueLabel, hintLabel;
    Ref<Widget> caret;

    TextField();

    void Focus();
    void LeaveFocus();
    bool IsFocused() const;
    static TextField* Focused();    // returns the field with the keyboard focus, or nullptr

protected:
    void OnClick() override;
    void OnUpdate() override;
    void OnDisable() override;

private:
    void Show();
};
