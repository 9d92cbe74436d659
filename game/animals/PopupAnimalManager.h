#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/MySuperScrollListWrapper.h"
#include "game/ui/Popup.h"

// The list of all kinds of animals, including those that are still locked.
class PopupAnimalManager : public Popup
{
public:
    static constexpr PopupOpening Opening{.background = Background::TapAlone, .onClose = OnClose::Save};
    static Ref<PopupAnimalManager> instance;

    Ref<MySuperScrollListWrapper> wrapper;
    Ref<Label> totalAnimalCountLabel;

    void Init();
    void UpdateUI();
    void DestroyMe() override;
};
