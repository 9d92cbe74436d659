#pragma once

#include "game/home/HudButtons.h"

// A list of buttons, opened and closed by another button. Only one such list is open at a time, and a tap outside closes it.
class HudFold : public Component
{
public:
    Ref<HudButtons> _grid;
    Ref<Object> _pivot;      // shown while the list is open
    Ref<Object> _covered;    // hidden while the open list covers it; may be empty

    void Unfold();    // opens the list, unless it is empty
    void OnFoldButtonClick();
    bool IsUnfolded() const;

    static bool FoldAny();    // closes whichever list is open; returns false if none was

private:
    void Show(bool isUnfolded);

    static inline Ref<HudFold> _unfolded;
};

// The drawer, which contains the buttons that aren't needed often enough to be on the screen all the time.
class HudDrawer : public HudFold
{
public:
    static inline Ref<HudDrawer> instance;

protected:
    void OnCreate() override;
};

// The list of running events and offers.
class EventContents : public HudFold
{
public:
    static inline Ref<EventContents> instance;

    void OnEventButtonClick();
    int UpdateEvent();    // returns the number of events; closes the list if there are none left

protected:
    void OnCreate() override;
    void OnUpdate() override;
};
