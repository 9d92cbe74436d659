#pragma once

#include "game/devtools/Workshop.h"
#include "game/ui/ListPopup.h"

// The board of the workshop, and its drawer.
class PopupWorkshop : public ListPopup
{
public:
    void Init() { Show(Workshop::Shelf::Board); }

    void ShowBoard() { Show(Workshop::Shelf::Board); }

    void ShowDrawer() { Show(Workshop::Shelf::Drawer); }

private:
    void Show(Workshop::Shelf shelf);
};

class WorkshopTool : public Component
{
public:
    Ref<class Label> nameLabel;

    void Init(const Workshop::Tool& tool);

    void OnButtonClick();

private:
    Workshop::Tool _tool;
};
