#pragma once

#include "engine/picture/ModelRenderer.h"
#include "engine/picture/WorldPainter.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Stage.h"

// Draws what stands on the stages of the interface, side by side into one picture, before the interface itself is drawn.
class StageRenderer
{
public:
    void Draw(const Canvas::Picture& picture);

    const Texture& Shown() const { return _shown; }

private:
    void FindRoom(std::span<const Stage* const> stages);
    void Draw(const Stage& stage);
    Camera& CameraOn(const Stage& stage, Vector2 pixels);

    ModelRenderer _models;
    WorldPainter _painter;
    VertexBuffer _surroundings;
    Texture _shown;
    RenderTarget _target;
    int _idle = 0;    // frames without a stage
    Ref<Camera> _camera;
};
