#include "engine/picture/WorldRenderer.h"

#include <epoxy/gl.h>

namespace
{
constexpr int samples = 4;
}

WorldRenderer::WorldRenderer()
    : _shadowMap(glm::ivec2(Surroundings::ShadowSize), Texture::Format::Depth), _shadowTarget(nullptr, &_shadowMap)
{
}

void WorldRenderer::Draw(const RenderTarget& screen, const std::vector<Inlay>& inlays)
{
    const std::vector<Camera*> cameras = Camera::All();
    const auto onScreen = std::ranges::find_if(cameras, [](const Camera* camera) { return camera->target.empty(); });
    for (const Camera* camera : std::span(cameras.begin(), onScreen))
    {
        const glm::ivec2 size = camera->PictureSize();
        auto picture = _pictures.try_emplace(camera->target, size).first;
        if (picture->second.colours.Size() != size)
            picture->second = Sheet(size);
        Draw({&camera, 1}, picture->second.target, inlays, false);
    }
    Draw({onScreen, cameras.end()}, screen, inlays, true);
}

Image WorldRenderer::Take(glm::ivec2 size, const std::vector<Inlay>& inlays)
{
    const std::vector<Camera*> cameras = Camera::All();
    const auto onScreen = std::ranges::find_if(cameras, [](const Camera* camera) { return camera->target.empty(); });
    const Sheet sheet(size);
    Draw({onScreen, cameras.end()}, sheet.target, inlays, true);
    return sheet.target.Read();
}

const Texture* WorldRenderer::Find(std::string_view picture) const
{
    const auto found = _pictures.find(picture);
    return found == _pictures.end() ? nullptr : &found->second.colours;
}

const RenderTarget& WorldRenderer::SmoothOf(glm::ivec2 size)
{
    constexpr size_t most = 4;
    const auto known = std::ranges::find(_smooth, size, &RenderTarget::Size);
    if (known != _smooth.end())
        return *known;
    if (_smooth.size() == most)
        _smooth.erase(_smooth.begin());
    return _smooth.emplace_back(size, samples);
}

void WorldRenderer::Draw(std::span<const Camera* const> cameras, const RenderTarget& target, const std::vector<Inlay>& inlays,
                         bool hasEffects)
{
    const RenderTarget& smooth = SmoothOf(target.Size());
    for (const Camera* camera : cameras)
    {
        Draw(*camera, smooth, camera == cameras.front());
        for (const Inlay draw : inlays)
            draw(*camera);
    }
    if (cameras.empty())
    {
        smooth.Bind();
        glClearColor(0, 0, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT);
    }

    const std::vector<PictureEffect*> effects = hasEffects ? PictureEffect::All() : std::vector<PictureEffect*>();
    const bool isBlurring = !cameras.empty() && cameras.front()->focusDistance > 0;
    if (effects.empty() && !isBlurring && smooth.CopyTo(target))
        return;
    const RenderTarget& next = effects.empty() && isBlurring ? target : _effects.Start(target.Size());
    if (isBlurring)
        _depthOfField.Draw(*cameras.front(), smooth, next);
    else
        smooth.CopyTo(next);
    if (!effects.empty() || !isBlurring)
        _effects.Run(effects, target);
}

void WorldRenderer::Draw(const Camera& camera, const RenderTarget& target, bool isFirst)
{
    const Surroundings surroundings(camera);
    _surroundings.Write(&surroundings, sizeof surroundings, true);
    _surroundings.Share();
    _models.Collect(camera, surroundings);
    const Texture& lamps = _lamps.Draw(surroundings);

    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);
    glDepthMask(true);
    glDisable(GL_BLEND);
    glEnable(GL_CULL_FACE);

    _shadowTarget.Bind();
    glClear(GL_DEPTH_BUFFER_BIT);
    _models.DrawShadows();

    target.Bind();
    glClear(GL_DEPTH_BUFFER_BIT);    // every pixel gets a colour of the sky at least
    _models.SetLight(&_shadowMap, &lamps);
    _models.DrawSolid();
    glFrontFace(GL_CW);
    if (isFirst)
        _sky.Draw();

    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glDepthMask(false);
    _stars.Draw(camera);
    glDepthMask(true);
    _models.SetLight(&_shadowMap, &lamps);
    _models.DrawTranslucent();
    glDepthMask(false);
    glDisable(GL_CULL_FACE);
    _painter.Draw(camera, surroundings);
    glDepthMask(true);
}
