#include "engine/ui/Outlook.h"

#include "engine/picture/Picture.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Painter.h"

LAYOUT(Outlook);

void Outlook::LookThrough(Camera* camera)
{
    camera->target = Target;
    _camera = camera;
    Fit();
}

void Outlook::Fit()
{
    if (_camera)
        _camera->targetSize = glm::max(glm::round(AreaOnCanvas().Size() * Canvas::PixelsPerUnit()), Vector2(1));
}

void Outlook::OnLateUpdate()
{
    Fit();
}

void Outlook::OnDraw(Painter& painter) const
{
    if (_camera && Picture::Of(Target))
        painter.DrawOutlook(Area(), colour);
}
