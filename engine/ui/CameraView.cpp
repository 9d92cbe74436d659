#include "engine/ui/CameraView.h"

#include "engine/render/Renderer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Painter.h"

LAYOUT(CameraView);

void CameraView::LookThrough(Camera* camera)
{
    camera->target = Target;
    _camera = camera;
    Fit();
}

void CameraView::Fit()
{
    if (_camera)
        _camera->targetSize = glm::max(glm::round(AreaOnCanvas().Size() * Canvas::PixelsPerUnit()), Vector2(1));
}

void CameraView::OnLateUpdate()
{
    Fit();
}

void CameraView::OnDraw(Painter& painter) const
{
    if (_camera && Renderer::CameraTexture(Target))
        painter.DrawCameraView(Area(), colour);
}
