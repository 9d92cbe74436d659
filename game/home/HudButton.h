#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "game/ui/HudEntry.h"

// A HUD element that can slide to another position. Subclasses use IsGliding() to ignore taps in the meantime.
class HudElement : public Component
{
public:
    Tween GlideTo(Vector2 place);    // slides the element to `place`; the first call places it there without an animation
    void Appear();                   // makes the element grow from nothing
    void Disappear();                // shrinks the element, then destroys its object

    bool IsGliding() const { return _glide.IsRunning(); }

private:
    Tween _glide;
    std::optional<Vector2> _place;    // the last position passed to GlideTo
};

// A button in the HUD, or a label such as the time left for a boost. Its HudEntry defines what it shows and does.
class HudButton : public HudElement
{
public:
    Ref<Sprite> iconSprite;
    Ref<Label> nameLabel, valueLabel;
    Ref<Object> namePivot, valuePivot, noticeObj, pointsObj;

    void Init(const HudEntry& entry);
    void OnButtonClick();

    const HudEntry* Entry() const { return _entry; }

private:
    Task _updateEverySecond();
    void ShowValue(const std::string& value);    // shows a number or the time left; an empty value hides the label

    const HudEntry* _entry = nullptr;
};
