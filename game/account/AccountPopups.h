#pragma once

#include "engine/ui/CheckBox.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "game/ui/Popup.h"

// The final confirmation before the player's account or, for a guest, the save is deleted. The player must tick two boxes to enable the
// delete button.
class PopupDeleteUser : public Popup
{
public:
    Ref<CheckBox> check1, check2;
    Ref<Object> activeDeleteButton, inactiveDeleteButton;

    void OnCheckButtonClick();
    void OnDeleteButtonClick();
};

// The credits: the game's characters, and the sources of its star data, fonts, instrument sounds and libraries.
class PopupCredit : public Popup
{
public:
    Ref<Label> folkLabel;
    Ref<Stack> list;

    void Init();
};
