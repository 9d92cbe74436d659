#include "engine/ui/Stage.h"

#include "engine/ui/Painter.h"

LAYOUT(Stage, reach);

void Stage::OnDraw(Painter& painter) const
{
    if (_shift)
        painter.DrawStage(Area(), *_shift, colour);
}
