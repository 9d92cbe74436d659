#include "engine/ui/MyAnchorUpdate.h"

#include "engine/ui/MyScreenSizeManager.h"

LAYOUT(MyAnchorUpdate, useLeftOffset, useRightOffset, useTopOffset, useBottomOffset);

void MyAnchorUpdate::OnStart()
{
    Run(_wait());
}

Task MyAnchorUpdate::_wait()
{
    co_await Until([] { return MyScreenSizeManager::instance && MyScreenSizeManager::instance->IsReady; });
    MyScreenSizeManager::instance->Subscribe(this, [this](int Width, int Height) { ScreenSizeChangeEvent(Width, Height); });
    UpdateOffset();
}

void MyAnchorUpdate::OnDestroy()
{
    if (MyScreenSizeManager::instance)
        MyScreenSizeManager::instance->Unsubscribe(this);
}

void MyAnchorUpdate::ScreenSizeChangeEvent(int, int)
{
    UpdateOffset();
}

void MyAnchorUpdate::UpdateOffset()
{
    auto* anchor = GetComponent<Anchor>();
    if (!anchor)
        return;

    const MyScreenSizeManager& screen = *MyScreenSizeManager::instance;
    if (useLeftOffset)
        anchor->relativeOffset.x = screen.LeftRelativeOffset;
    if (useRightOffset)
        anchor->relativeOffset.x = -screen.RightRelativeOffset;
    if (useTopOffset)
        anchor->relativeOffset.y = -screen.TopRelativeOffset;
    if (useBottomOffset)
        anchor->relativeOffset.y = screen.BottomRelativeOffset;
    anchor->Update();
}
