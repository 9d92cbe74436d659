#include "game/ui/Popup.h"

#include "game/ui/PopupManager.h"

LAYOUT(Popup, OnCloseButtonClick, DestroyMe);

void Popup::OnCloseButtonClick()
{
    SoundManager::PlayButton();
    Close(false);
}

void Popup::Close(bool isOk)
{
    _isOk = isOk;
    DestroyMe();
}

void Popup::DestroyMe()
{
    // The next popup may be opened by whoever hears of this one's end, so this one goes first. Its memory stays for a while.
    const PopupCallback callback = std::exchange(_callbackFunc, {});
    Tasks::Kill(LayoutClass::Of(*this)->name);
    World::Destroy(Owner());
    if (callback)
        callback(_isOk);
}
