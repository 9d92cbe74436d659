#pragma once

#include "engine/picture/DepthOfField.h"
#include "engine/picture/ModelRenderer.h"
#include "engine/picture/SkyRenderer.h"
#include "engine/picture/Stars.h"
#include "engine/picture/WorldPainter.h"

// Draws what the cameras see.
class WorldRenderer
{
public:
    WorldRenderer();

    using Inlay = void (*)(const Camera& camera);

    void Draw(const RenderTarget& screen, const std::vector<Inlay>& inlays);

private:
    void Draw(const Camera& camera, const RenderTarget& target, bool isFirst);

    ModelRenderer _models;
    SkyRenderer _sky;
    StarRenderer _stars;
    WorldPainter _painter;
    VertexBuffer _surroundings;
    Texture _shadowMap;
    RenderTarget _shadowTarget;
    RenderTarget _smooth;    // with several samples a pixel, so that edges are
    DepthOfField _depthOfField;
};
