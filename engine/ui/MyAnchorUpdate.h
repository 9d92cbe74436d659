#pragma once

#include "engine/ui/Anchor.h"

// Moves this object's Anchor inwards, so that it stays clear of the screen's notches and rounded corners. The margins come from
// MyScreenSizeManager, so the scene must contain one.
//
//     <Anchor class="MyAnchorUpdate" side="TopLeft" useTopOffset="true" useLeftOffset="true"> … </Anchor>
class MyAnchorUpdate : public Component
{
public:
    bool useLeftOffset = false;
    bool useRightOffset = false;
    bool useTopOffset = false;
    bool useBottomOffset = false;

    void UpdateOffset();
    void ScreenSizeChangeEvent(int Width, int Height);

protected:
    void OnStart() override;
    void OnDestroy() override;

private:
    Task _wait();
};
