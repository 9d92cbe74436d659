#pragma once

#include "engine/layout/Layout.h"

// Told once when a popup has closed: whether the player confirmed.
using PopupCallback = std::function<void(bool isOk)>;

// How a popup comes and goes. Each kind of popup says what is its own:
//
//     static constexpr PopupOpening Opening{.onClose = OnClose::Save};
struct PopupOpening
{
    enum class Background
    {
        Tap,         // a tap outside closes it
        TapAlone,    // unless another popup lies above it
        None,        // taps outside do nothing
        Sub          // none, and it slides in from the right while the one below slides out
    };

    enum class OnClose
    {
        Nothing,
        Save,            // here and remotely, if there is anything new
        SaveLocally,     // the same, here alone
        WriteLocally,    // whatever has changed
        WriteLocallyAndRemotely
    };

    Background background = Background::Tap;
    OnClose onClose = OnClose::Nothing;
    bool hidesWorld = false;    // covers the whole screen, so the world need not be drawn
};

// A screen above the game. It has a layout of its own name, an Init that takes its callback and whatever it shows, and closes itself:
//
//     void PopupMission::Init(PopupCallback callback)
//     {
//         _callbackFunc = std::move(callback);
//         …
//     }
//
// PopupManager::instance->ShowPopup<PopupMission>(callback) opens it.
class Popup : public Component
{
public:
    using Background = PopupOpening::Background;
    using OnClose = PopupOpening::OnClose;
    static constexpr PopupOpening Opening{};

    // The close button, a tap beside it and the back key.
    virtual void OnCloseButtonClick();

    // Reports, ends the tasks that go by its name, and goes.
    virtual void DestroyMe();

protected:
    void Close(bool isOk);

    PopupCallback _callbackFunc;
    bool _isOk = false;
};
