#pragma once

#include "game/devtools/Workshop.h"
#include "game/ui/ListPopup.h"

// The list of developer tools, with a second page for features that the game doesn't use.
class PopupWorkshop : public ListPopup
{
public:
    void Init() { Show(Workshop::Page::Tools); }

    void ShowTools() { Show(Workshop::Page::Tools); }

    void ShowUnused() { Show(Workshop::Page::Unused); }

private:
    void Show(Workshop::Page page);
};

// The button for one tool in the list.
class WorkshopTool : public Component
{
public:
    Ref<class Label> nameLabel;

    void Init(const Workshop::Tool& tool);

    void OnButtonClick();

private:
    Workshop::Tool _tool;
};
