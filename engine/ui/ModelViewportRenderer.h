#pragma once

#include "engine/render/ModelRenderer.h"
#include "engine/render/WorldPainter.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ModelViewport.h"

// Renders all model viewports. It draws their models side by side into one texture, from which the UI then copies them.
class ModelViewportRenderer
{
public:
    void Arrange(const Canvas::DrawList& drawList);    // gives each visible model viewport an area of the texture
    void Draw();                                       // draws the models into the texture; call this before the UI is drawn

    const Texture& Result() const;

private:
    // The visible part of a model viewport, in pixels.
    struct View
    {
        const ModelViewport* viewport;
        glm::ivec2 onScreen, size;    // lower left corner on the screen, and size
        glm::ivec2 inTexture{0};      // lower left corner in the texture
    };

    void ArrangeInTexture();
    void Draw(const View& view, const RenderTarget& target);
    Camera& CameraFor(const View& view);

    ModelRenderer _models;
    WorldPainter _painter;
    GpuBuffer _sceneUniforms;
    std::vector<View> _views;    // the model viewports that are visible in this frame
    glm::ivec2 _size{0};         // size of the used part of the texture
    Texture _resolved;           // the finished texture, with one sample per pixel; unused without multisampling
    RenderTarget _target;        // for copying the multisampled texture to _resolved
    int _idle = 0;               // number of frames since a model viewport was last visible
    Ref<Camera> _camera;
};
