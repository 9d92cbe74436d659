#pragma once

#include "engine/base/Rect.h"
#include "engine/render/AntialiasedTarget.h"
#include "engine/render/DepthOfField.h"
#include "engine/render/DynamicResolution.h"
#include "engine/render/LampMap.h"
#include "engine/render/ModelRenderer.h"
#include "engine/render/PostEffectChain.h"
#include "engine/render/SkyRenderer.h"
#include "engine/render/Stars.h"
#include "engine/render/Water.h"
#include "engine/render/WorldPainter.h"

// Draws what the cameras see.
class WorldRenderer
{
public:
    using Inlay = void (*)(const Camera& camera, LayerMask layers);

    explicit WorldRenderer(const std::vector<Inlay>& inlays);    // which are drawn for each camera, after everything solid

    // And before it the pictures of other cameras. A part of the screen, 0 to 1, stays hidden under the interface.
    void Draw(const RenderTarget& screen, const Rect& hidden);
    Image Capture(glm::ivec2 size);    // what the player's cameras see now

    // For pictures of others, between two of its own.
    const RenderTarget& StartAntialiased(glm::ivec2 size) { return _edges.Start(size); }

    const Texture* Unsmoothed() const { return _edges.Unsmoothed(); }

    void ReleaseDepthOfField() { _depthOfField.ReleaseMemory(); }

    void Upload(const ModelData& data) { _models.Upload(data); }    // to the machine, before anybody sees it

    const Texture* Find(std::string_view picture) const;

    DynamicResolution::Step resolution;

private:
    struct Sheet
    {
        Texture colours;
        RenderTarget target;

        explicit Sheet(glm::ivec2 size) : colours(size), target(&colours, nullptr) {}
    };

    // Ripples hide its edges: they need no smoothing.
    struct Mirror
    {
        Texture colours, distances;
        RenderTarget target;

        explicit Mirror(glm::ivec2 size)
            : colours(size), distances(size, Texture::Format::ReadableDepth, Texture::Nearest), target(&colours, &distances)
        {
        }
    };

    struct ShadowMap
    {
        Texture distances{glm::ivec2(SceneUniforms::ShadowSize()), Texture::Format::Depth};
        RenderTarget target{nullptr, &distances};
    };

    struct Pixels
    {
        glm::ivec2 low{0}, high{0};
    };

    void DrawWithEffects(std::span<Camera* const> cameras, const RenderTarget& target, glm::ivec2 size);
    bool DrawWorld(std::span<Camera* const> cameras, const RenderTarget& target);
    void Limit(const RenderTarget& target, int from, int to) const;
    Pixels HiddenPixels(glm::ivec2 size) const;
    static void LeaveOut(const Pixels& hidden);
    bool ShowSmoothAround(const Pixels& hidden, int edge, const RenderTarget& target);
    void Prepare(const Camera& camera, SceneUniforms uniforms, glm::ivec2 size);
    void DrawShadows(const Matrix4& toShadow);
    void DrawMirror(const Camera& camera, SceneUniforms uniforms, const Water& water, glm::ivec2 size);
    void DrawSolid();
    void DrawRest(const Camera& camera, bool hasSky);
    void DrawPainted(const Camera& camera, LayerMask layers);

    const std::vector<Inlay>& _inlays;
    ModelRenderer _models;
    SkyRenderer _sky;
    StarRenderer _stars;
    WorldPainter _painter;
    GpuBuffer _sceneUniforms;
    LampMap _lamps;
    const Texture* _lampLight = nullptr;
    Rect _hidden;    // of the screen, while that is drawn
    ShadowMap _shadows, _staticShadows;
    Matrix4 _staticShadowsFrom{0};    // how the moon saw them
    AntialiasedTarget _edges;
    std::map<std::string, Sheet, std::less<>> _pictures;    // of cameras that don't draw on the screen
    std::optional<Mirror> _mirror;
    DepthOfField _depthOfField;
    PostEffectChain _effects;
    int _darkFrames = 0;                // in which nothing can be seen
    bool _isWindowDifferent = false;    // it takes no copies
};
