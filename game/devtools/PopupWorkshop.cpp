#include "game/devtools/PopupWorkshop.h"

LAYOUT(PopupWorkshop, ShowBoard, ShowDrawer);
LAYOUT(WorkshopTool, nameLabel, OnButtonClick);

void PopupWorkshop::Show(Workshop::Shelf shelf)
{
    wrapper->Fill<WorkshopTool>(Workshop::Tools(shelf));
}

void WorkshopTool::Init(const Workshop::Tool& tool)
{
    nameLabel->SetText(tool.name);
    _open = tool.open;
}
