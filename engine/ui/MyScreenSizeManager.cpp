#include "engine/ui/MyScreenSizeManager.h"

#include "engine/base/Format.h"
#include "engine/base/MyDebug.h"
#include "engine/input/Screen.h"
#include "engine/layout/Layout.h"

LAYOUT(MyScreenSizeManager);

void MyScreenSizeManager::OnCreate()
{
    if (!instance)
        instance = this;
    lastScreenSize = {Screen::Width(), Screen::Height()};
    CalcSafeAreaMarging();
    IsReady = true;
}

void MyScreenSizeManager::OnUpdate()
{
    const Vector2 size(Screen::Width(), Screen::Height());
    if (size == lastScreenSize)
        return;
    lastScreenSize = size;
    CalcSafeAreaMarging();
    OnScreenSizeChange(Screen::Width(), Screen::Height());
}

void MyScreenSizeManager::CalcSafeAreaMarging()
{
    const Screen::Area safe = Screen::SafeArea();
    const auto width = static_cast<float>(Screen::Width()), height = static_cast<float>(Screen::Height());
    const bool isTall = height / width > 1.9f;
    LeftRelativeOffset = safe.left / width;
    RightRelativeOffset = 1 - safe.right / width;
    TopRelativeOffset = isTall ? 0.0418f : 0;
    BottomRelativeOffset = isTall ? 0.0209f : 0;
    TopOffset = TopRelativeOffset * height;
    BottomOffset = BottomRelativeOffset * height;
    MyDebug::Log(
        Format("> MyScreenSizeManager: screen {0} x {1} pixels, safe area {2} x {3} from {4} {5}, margins as shares of the screen: "
               "left {6}, right {7}, top {8}, bottom {9}, margins in pixels: top {10}, bottom {11}",
               width, height, safe.Size().x, safe.Size().y, safe.left, safe.bottom, LeftRelativeOffset, RightRelativeOffset,
               TopRelativeOffset, BottomRelativeOffset, TopOffset, BottomOffset));
}

void MyScreenSizeManager::OnScreenSizeChange(int Width, int Height)
{
    const auto subscribers = ScreenSizeChangeEvent;
    for (const auto& [subscriber, handler] : subscribers)
        if (subscriber)
            handler(Width, Height);
}

void MyScreenSizeManager::Subscribe(Component* subscriber, ScreenSizeChangeEventHandler handler)
{
    ScreenSizeChangeEvent.emplace_back(subscriber, std::move(handler));
}

void MyScreenSizeManager::Unsubscribe(Component* subscriber)
{
    std::erase_if(ScreenSizeChangeEvent, [&](const auto& known) { return !known.first || known.first == subscriber; });
}
