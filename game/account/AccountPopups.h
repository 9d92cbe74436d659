#pragma once

#include "engine/ui/CheckBox.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "game/ui/Popup.h"

// The last question before an account is deleted: only after two ticks.
class PopupDeleteUser : public Popup
{
public:
    Ref<CheckBox> check1, check2;
    Ref<Object> activeDeleteButton, inactiveDeleteButton;

    void OnCheckButtonClick();
    void OnDeleteButtonClick();
};

// Who appears in this garden, and whose stars, letters, instruments and libraries it uses.
class PopupCredit : public Popup
{
public:
    Ref<Label> folkLabel;
    Ref<Stack> list;

    void Init();
};
