#pragma once

#include "engine/render/ModelRenderer.h"
#include "engine/render/WorldPainter.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ModelViewport.h"

// Draws what stands on the stages of the interface, side by side into one picture.
class ModelViewportRenderer
{
public:
    void Place(const Canvas::DrawList& drawList);    // so that they know their parts of it
    void Draw();                                     // before the interface itself

    const Texture& Shown() const;

private:
    // What is seen of a stage, pixel for pixel.
    struct View
    {
        const ModelViewport* viewport;
        glm::ivec2 corner, size;    // on the screen
        glm::ivec2 place{0};        // in the picture of all
    };

    void FindRoom();
    void Draw(const View& view, const RenderTarget& target);
    Camera& CameraFor(const View& view);

    ModelRenderer _models;
    WorldPainter _painter;
    GpuBuffer _sceneUniforms;
    std::vector<View> _views;    // of this frame
    glm::ivec2 _size{0};         // of all together
    Texture _shown;              // them, where they were drawn with samples
    RenderTarget _target;
    int _idle = 0;    // frames without a stage
    Ref<Camera> _camera;
};
