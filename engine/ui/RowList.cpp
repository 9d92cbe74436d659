#include "engine/ui/RowList.h"

LAYOUT(RowList, rowHeight);

void RowList::OnCreate()
{
    MySuperScrollListWrapper::OnCreate();
    cellHeight = -rowHeight;
    Owner()->SetLocalPosition(Owner()->LocalPosition() + Vector3(0, (Panel()->Size().y - rowHeight) / 2, 0));
}
