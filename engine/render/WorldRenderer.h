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

// Renders the 3D world as the cameras see it.
class WorldRenderer
{
public:
    // A function that draws 2D graphics in the world, see Renderer::DrawInWorld.
    using DrawFunction = void (*)(const Camera& camera, LayerMask layers);

    explicit WorldRenderer(const std::vector<DrawFunction>& drawFunctions);    // keeps a reference to the list, which may still grow

    // Renders what each camera sees: first the cameras that draw to textures, then those that draw to the screen.
    // `hidden` is the part of the screen that the UI will cover, 0 to 1 on each axis. The world isn't drawn there.
    void Draw(const RenderTarget& screen, const Rect& hidden);
    Image Capture(glm::ivec2 size);    // renders the world as the screen's cameras see it now, without the UI

    // Returns the anti-aliased render target. The UI may draw its own 3D models there until the next call to Draw.
    const RenderTarget& StartAntialiased(glm::ivec2 size) { return _antialiased.Start(size); }

    const Texture* Unsmoothed() const { return _antialiased.Unsmoothed(); }

    void ReleaseDepthOfField() { _depthOfField.ReleaseMemory(); }

    void Upload(const ModelData& data) { _models.Upload(data); }    // uploads a model to the GPU before it is first visible

    // Returns the texture that the camera with this `target` draws to; nullptr if no such camera has drawn anything yet.
    const Texture* Find(std::string_view cameraTarget) const;

    DynamicResolution::Step resolution;

private:
    // A texture that a camera draws to.
    struct CameraTexture
    {
        Texture colours;
        RenderTarget target;

        explicit CameraTexture(glm::ivec2 size) : colours(size), target(&colours, nullptr) {}
    };

    // The render target for reflections in water. It has no anti-aliasing, because ripples hide the edges.
    struct Reflection
    {
        Texture colours, depth;
        RenderTarget target;

        explicit Reflection(glm::ivec2 size)
            : colours(size), depth(size, Texture::Format::ReadableDepth, Texture::Nearest), target(&colours, &depth)
        {
        }
    };

    struct ShadowMap
    {
        Texture depth{glm::ivec2(SceneUniforms::ShadowSize()), Texture::Format::Depth};
        RenderTarget target{nullptr, &depth};
    };

    // A rectangle of pixels in a render target, from `low` up to but not including `high`. It is empty if both are equal.
    struct PixelRect
    {
        glm::ivec2 low{0}, high{0};
    };

    void DrawWithEffects(std::span<Camera* const> cameras, const RenderTarget& target, glm::ivec2 size);
    bool DrawWorld(std::span<Camera* const> cameras, const RenderTarget& target);
    void BindRows(const RenderTarget& target, int from, int to) const;
    PixelRect HiddenPixels(glm::ivec2 size) const;
    static void BlockPixels(const PixelRect& hidden);
    bool ResolveAround(const PixelRect& hidden, int top, const RenderTarget& target);
    void Prepare(const Camera& camera, SceneUniforms uniforms, glm::ivec2 size);
    void DrawShadows(const Matrix4& toShadow);
    void DrawReflection(const Camera& camera, SceneUniforms uniforms, const Water& water, glm::ivec2 size);
    void DrawSolid();
    void DrawSkyAndTranslucent(const Camera& camera, bool hasSky);
    void DrawFlat(const Camera& camera, LayerMask layers);

    const std::vector<DrawFunction>& _drawFunctions;
    ModelRenderer _models;
    SkyRenderer _sky;
    StarRenderer _stars;
    WorldPainter _painter;
    GpuBuffer _sceneUniforms;
    LampMap _lamps;
    const Texture* _lampLight = nullptr;    // the light of all lamps, drawn by _lamps
    Rect _hidden;                           // part of the screen that the UI covers; empty while drawing to other targets
    ShadowMap _shadows, _staticShadows;     // _staticShadows holds only the shadows of models that don't move
    Matrix4 _staticShadowsMatrix{0};        // the toShadow matrix with which _staticShadows was drawn
    AntialiasedTarget _antialiased;
    std::map<std::string, CameraTexture, std::less<>> _cameraTextures;    // by Camera::target
    std::optional<Reflection> _reflection;                                // empty until water first reflects the world
    DepthOfField _depthOfField;
    PostEffectChain _effects;
    int _darkFrames = 0;                   // number of consecutive frames in which the world has been black
    bool _isWindowIncompatible = false;    // the image can't be copied into the window, because their pixel formats differ
};
