#pragma once

#include "game/devtools/Workshop.h"
#include "game/ui/ListPopup.h"

// The board of the workshop, and its drawer.
class PopupWorkshop : public ListPopup
{
public:
    void Init() { Show(Workshop::Page::Tools); }

    void ShowBoard() { Show(Workshop::Page::Tools); }

    void ShowDrawer() { Show(Workshop::Page::Unused); }

private:
    void Show(Workshop::Page page);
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
