#pragma once

#include "game/home/HudButtons.h"

// A row of buttons that one button unfolds over the garden. Only one is unfolded at a time; a tap beside it folds it.
class HudFold : public Component
{
public:
    Ref<HudButtons> _grid;
    Ref<Object> _pivot;      // all that unfolds
    Ref<Object> _covered;    // what it lies over, if anything

    void Unfold();    // unless it is empty
    void OnFoldButtonClick();
    bool IsUnfolded() const;

    static bool FoldAny();    // whether one was unfolded

private:
    void Show(bool isUnfolded);

    static inline Ref<HudFold> _unfolded;
};

// What one needs now and then
class HudDrawer : public HudFold
{
public:
    static inline Ref<HudDrawer> instance;

protected:
    void OnCreate() override;
};

// The events and offers that run
class EventContents : public HudFold
{
public:
    static inline Ref<EventContents> instance;

    void OnEventButtonClick();
    int UpdateEvent();    // how many there are; it folds with the last one

protected:
    void OnCreate() override;
    void OnUpdate() override;
};
