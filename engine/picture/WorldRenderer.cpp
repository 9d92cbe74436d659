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
    if (_smooth.Size() != screen.Size())
        _smooth = RenderTarget(screen.Size(), samples);
    bool isFirst = true;
    for (const Camera* camera : Camera::All())
        if (camera->target.empty())
        {
            Draw(*camera, _smooth, std::exchange(isFirst, false));
            for (const Inlay draw : inlays)
                draw(*camera);
        }
    if (isFirst)
    {
        _smooth.Bind();
        glClearColor(0, 0, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    if (const Camera* main = Camera::Main(); main && main->focusDistance > 0)
        _depthOfField.Draw(*main, _smooth, screen);
    else
        _smooth.CopyTo(screen);
}

void WorldRenderer::Draw(const Camera& camera, const RenderTarget& target, bool isFirst)
{
    const Surroundings surroundings(camera);
    _surroundings.Write(&surroundings, sizeof surroundings, true);
    _surroundings.Share();
    _models.Collect(camera, surroundings);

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
    _shadowMap.Bind(0);
    _models.DrawSolid();
    glFrontFace(GL_CW);
    if (isFirst)
        _sky.Draw();

    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glDepthMask(false);
    _stars.Draw(camera);
    glDepthMask(true);
    _shadowMap.Bind(0);
    _models.DrawTranslucent();
    glDepthMask(false);
    glDisable(GL_CULL_FACE);
    _painter.Draw(camera, surroundings);
    glDepthMask(true);
}
