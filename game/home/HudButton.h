#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "game/ui/HudEntry.h"

// A row of the garden's screen that finds its place by itself, and takes no touch while it glides there.
class HudRow : public Component
{
public:
    Tween GlideTo(Vector2 place);    // at first it is there at once
    void Come();
    void Leave();    // and is gone

    bool IsGliding() const { return _glide.IsRunning(); }

private:
    Tween _glide;
    std::optional<Vector2> _place;
};

// A button of the garden's screen, or a pill of its top line, as its entry describes it.
class HudButton : public HudRow
{
public:
    Ref<Sprite> iconSprite;
    Ref<Label> nameLabel, valueLabel;
    Ref<Object> namePivot, valuePivot, noticeObj, pointsObj;

    void Init(const HudEntry& entry);
    void OnButtonClick();

    const HudEntry* Entry() const { return _entry; }

private:
    Task _everySecond();
    void ShowValue(const std::string& value);

    const HudEntry* _entry = nullptr;
};
