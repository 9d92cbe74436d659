#include "game/devtools/PopupWorkshop.h"

LAYOUT(PopupWorkshop, ShowTools, ShowUnused);
LAYOUT(WorkshopTool, nameLabel, OnButtonClick);

void PopupWorkshop::Show(Workshop::Page page)
{
    wrapper->Fill<WorkshopTool>(Workshop::Tools(page));
}

void WorkshopTool::Init(const Workshop::Tool& tool)
{
    nameLabel->SetText(tool.name);
    _tool = tool;
}

void WorkshopTool::OnButtonClick()
{
    if (_tool.isInGarden)
        Owner()->GetComponentInParent<PopupWorkshop>()->OnCloseButtonClick();
    _tool.open();
}
