#pragma once

#include "engine/picture/ModelRenderer.h"
#include "engine/picture/WorldPainter.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Stage.h"

// Draws what stands on the stages of the interface, side by side into one picture.
class StageRenderer
{
public:
    void Place(const Canvas::Picture& picture);    // so that they know their parts of it
    void Draw();                                   // before the interface itself

    const Texture& Shown() const { return _shown; }

private:
    void FindRoom();
    glm::ivec4 PlaceOf(const Stage& stage) const;
    void Draw(const Stage& stage);
    Camera& CameraOn(const Stage& stage, Vector2 pixels);

    ModelRenderer _models;
    WorldPainter _painter;
    VertexBuffer _surroundings;
    Texture _shown;
    RenderTarget _target;
    std::vector<const Stage*> _stages;    // to be seen in this frame
    int _idle = 0;                        // frames without a stage
    Ref<Camera> _camera;
};
