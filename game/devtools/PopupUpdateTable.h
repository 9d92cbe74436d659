#pragma once

#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "game/ui/Popup.h"

// Downloads the selected tables into the player's profile, then quits the game. The files have no effect on the game, which always uses its
// built-in tables.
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

// The checkbox for one table. Its index in the grid is also the table's index in TableSheets::TableDownloadInfoList().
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
