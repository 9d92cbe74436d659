#pragma once

#include "engine/ui/Anchor.h"

// Keeps what an anchor holds away from notches and round corners:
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
