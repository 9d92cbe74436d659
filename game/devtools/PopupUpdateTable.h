#pragma once

#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "game/ui/Popup.h"

// Fetches the ticked sheets into the player's profile, then quits. The game goes on with its own tables.
class PopupUpdateTable : public Popup
{
public:
    Ref<Grid> grid;
    Ref<ProgressBar> bar;

    void Init();
    void OnUpdateTableButtonClick();

    void OnCloseButtonClick() override { Close(false); }

private:
    Task _update();

    TaskHandle _updating;
};

// A sheet, by its place among the buttons.
class SelectTableButton : public Component
{
public:
    Ref<Object> checkObj;
    Ref<Label> nameLabel;

    void OnSelectTableButtonClick();

    bool IsCheck() const { return checkObj->IsActive(); }

protected:
    void OnStart() override;
};
