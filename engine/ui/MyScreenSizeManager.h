#pragma once

#include "engine/objects/World.h"

// Calculates the margins that keep the UI clear of notches and rounded corners. When the screen size changes, it recalculates them and
// notifies the subscribers.
class MyScreenSizeManager : public Component
{
public:
    using ScreenSizeChangeEventHandler = std::function<void(int Width, int Height)>;

    static inline Ref<MyScreenSizeManager> instance;

    // The margins, as fractions of the screen's width and height. At the top and bottom, all tall screens have the same margins, and other
    // screens have none.
    float LeftRelativeOffset = 0;
    float RightRelativeOffset = 0;
    float TopRelativeOffset = 0;
    float BottomRelativeOffset = 0;

    float TopOffset = 0;    // the top and bottom margins, in pixels
    float BottomOffset = 0;
    bool IsReady = false;    // true once the margins have been calculated

    void CalcSafeAreaMarging();

    // Calls the handler whenever the screen size changes, until the subscriber unsubscribes or is destroyed.
    void Subscribe(Component* subscriber, ScreenSizeChangeEventHandler handler);
    void Unsubscribe(Component* subscriber);

protected:
    void OnCreate() override;
    void OnUpdate() override;
    virtual void OnScreenSizeChange(int Width, int Height);

private:
    std::vector<std::pair<Ref<Component>, ScreenSizeChangeEventHandler>> ScreenSizeChangeEvent;
    Vector2 lastScreenSize{0};
};
