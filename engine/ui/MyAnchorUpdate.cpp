#include "engine/ui/MyAnchorUpdate.h"

#include "engine/base/Format.h"
#include "engine/base/MyDebug.h"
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
    MyDebug::LogWarning("> MyAnchorUpdate OnDestroy: " + Owner()->name);
    if (MyScreenSizeManager::instance)
        MyScreenSizeManager::instance->Unsubscribe(this);
}

void MyAnchorUpdate::ScreenSizeChangeEvent(int Width, int Height)
{
    MyDebug::LogWarning(Format("> MyAnchorUpdate ScreenSizeChangeEvent: {0}, {1} x {2}", Owner()->name, Width, Height));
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
