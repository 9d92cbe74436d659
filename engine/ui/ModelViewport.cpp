#include "engine/ui/ModelViewport.h"

#include "engine/ui/Painter.h"

LAYOUT(ModelViewport, reach);

void ModelViewport::OnDraw(Painter& painter) const
{
    if (_textureOffset)
        painter.DrawModelViewport(Area(), *_textureOffset, colour);
}
