#include "engine/ui/ModelViewport.h"

#include "engine/ui/Painter.h"

LAYOUT(ModelViewport, reach);

void ModelViewport::OnDraw(Painter& painter) const
{
    if (_shift)
        painter.DrawModelViewport(Area(), *_shift, colour);
}
