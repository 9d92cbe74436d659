#include "engine/ui/TextField.h"

#include "engine/base/Clock.h"
#include "engine/base/ResetOnRestart.h"
#include "engine/input/Input.h"
#include "engine/ui/TouchDispatcher.h"

LAYOUT(TextField, value, maxLength, onChange, onSubmit, valueLabel, hintLabel, caret);

namespace
{
ResetOnRestart<Ref<TextField>> focused;

// Returns where the last character begins. In UTF-8, a character may take up several bytes.
size_t LastCharacter(const std::string& text)
{
    size_t start = text.empty() ? 0 : text.size() - 1;
    while (start > 0 && (text[start] & 0xC0) == 0x80)
        --start;
    return start;
}
}

TextField::TextField()
{
    isTouchable = true;
}

TextField* TextField::Focused()
{
    return focused->Get();
}

bool TextField::IsFocused() const
{
    return Focused() == this;
}

void TextField::Focus()
{
    *focused = this;
}

void TextField::LeaveFocus()
{
    if (IsFocused())
        *focused = nullptr;
}

void TextField::OnClick()
{
    Focus();
    Box::OnClick();
}

void TextField::OnDisable()
{
    LeaveFocus();
}

void TextField::OnUpdate()
{
    if (IsFocused())
    {
        std::string typed = value;
        if (Input::WasPressed(Key::Backspace))
            typed.erase(LastCharacter(typed));
        typed += Input::Text();
        const auto letters = std::ranges::count_if(typed, [](char byte) { return (byte & 0xC0) != 0x80; });
        for (auto more = letters - maxLength; maxLength > 0 && more > 0; --more)
            typed.erase(LastCharacter(typed));
        if (typed != value)
        {
            value = typed;
            onChange();
        }

        const bool isTouchedElsewhere =
            std::ranges::any_of(Input::Touches(), [](const Touch& touch) { return touch.phase == Touch::Phase::Began; }) &&
            TouchDispatcher::Hovered() != Owner();
        if (isTouchedElsewhere)
            LeaveFocus();
        else if (Input::WasPressed(Key::Enter))
        {
            LeaveFocus();
            onSubmit();
        }
    }
    Show();
}

void TextField::Show()
{
    if (valueLabel)
        valueLabel->SetText(value);
    if (caret && valueLabel)
    {
        const Object* label = valueLabel->Owner();
        caret->Owner()->SetActive(IsFocused() && std::fmod(Clock::UnscaledTime(), 1.0) < 0.6);
        caret->Owner()->SetLocalPosition(label->LocalPosition() + Vector3(valueLabel->TextSize().x + 4, 0, 0));
    }
    if (hintLabel)
        hintLabel->Owner()->SetActive(value.empty() && !IsFocused());
}
