#pragma once

#include "engine/objects/World.h"

// Measures what the edges of the screen lose to notches and round corners, and tells when the screen changes.
class MyScreenSizeManager : public Component
{
public:
    using ScreenSizeChangeEventHandler = std::function<void(int Width, int Height)>;

    static inline Ref<MyScreenSizeManager> instance;

    // Shares of the screen's width and height
    float LeftRelativeOffset = 0;
    float RightRelativeOffset = 0;
    float TopRelativeOffset = 0;
    float BottomRelativeOffset = 0;

    float TopOffset = 0;    // pixels
    float BottomOffset = 0;
    bool IsReady = false;

    void CalcSafeAreaMarging();

    // The subscriber hears it until it leaves or is destroyed.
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
