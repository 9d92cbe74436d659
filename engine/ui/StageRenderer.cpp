#include "engine/ui/StageRenderer.h"

#include "engine/picture/Picture.h"

#include <epoxy/gl.h>

namespace
{
constexpr int highest = 2048;
constexpr int longEnough = 300;    // frames

glm::ivec2 PixelsOf(const Widget& stage)
{
    return glm::ceil(stage.AreaOnCanvas().Size() * Canvas::PixelsPerUnit() - 0.01f);    // as wide as the screen is no wider
}
}

void StageRenderer::Place(const Canvas::Picture& picture)
{
    _stages.clear();
    for (const Canvas::Shown& shown : picture.shown)
        if (const auto* stage = dynamic_cast<const Stage*>(shown.widget))
        {
            const Rect everything = Rect::Around({}, Canvas::ScreenSize());
            const Rect visible = shown.window < 0 ? everything : picture.windows[shown.window].area.Within(everything);
            stage->_part = {};
            if (!stage->AreaOnCanvas().Within(visible).IsEmpty())
                _stages.push_back(stage);
        }
    _idle = _stages.empty() ? _idle + 1 : 0;
    if (_idle == longEnough)
    {
        _target = {};
        _shown = {};
    }
    if (_stages.empty())
        return;

    const bool hadRoom = _shown.Name();
    FindRoom();
    if (!hadRoom)    // the memory for it takes long enough: they are seen in the next frame
        for (const Stage* stage : _stages)
            stage->_part = {};
    std::erase_if(_stages, [](const Stage* stage) { return stage->_part.IsEmpty(); });
}

void StageRenderer::Draw()
{
    if (_stages.empty())
        return;

    GLint frame = 0;
    std::array<GLint, 4> view{};
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &frame);
    glGetIntegerv(GL_VIEWPORT, view.data());

    Picture::StartSmooth(_shown.Size()).Bind();
    glEnable(GL_SCISSOR_TEST);
    glScissor(0, 0, _shown.Size().x, _shown.Size().y);
    glClearColor(0, 0, 0, 0);
    glDepthMask(true);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    glDisable(GL_SCISSOR_TEST);
    for (const Stage* stage : _stages)
        Draw(*stage);

    glEnable(GL_SCISSOR_TEST);
    for (const Stage* stage : _stages)
    {
        const glm::ivec4 place = PlaceOf(*stage);
        glScissor(place.x, place.y, place.z, place.w);
        Picture::ShowSmooth(_target);
    }
    glDisable(GL_SCISSOR_TEST);

    glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(frame));
    glViewport(view[0], view[1], view[2], view[3]);
}

// Side by side in rows; the picture grows with what it must hold.
void StageRenderer::FindRoom()
{
    glm::ivec2 corner(0), all(1);
    int rowHeight = 0, width = Screen::Width();
    for (const Stage* stage : _stages)
        width = std::max(width, PixelsOf(*stage).x);
    std::vector<std::pair<const Stage*, glm::ivec2>> places;
    for (const Stage* stage : _stages)
    {
        const glm::ivec2 size = PixelsOf(*stage);
        if (corner.x + size.x > width)
        {
            corner = {0, corner.y + rowHeight};
            rowHeight = 0;
        }
        if (corner.y + size.y > highest)
            continue;
        places.emplace_back(stage, corner);
        corner.x += size.x;
        rowHeight = std::max(rowHeight, size.y);
        all = glm::max(all, glm::ivec2(corner.x, corner.y + rowHeight));
    }

    if (glm::any(glm::greaterThan(all, _shown.Size())))
    {
        constexpr int step = 128;
        _shown = Texture({width, (std::max(all.y, _shown.Size().y) + step - 1) / step * step});
        _target = RenderTarget(&_shown, nullptr);
    }
    for (const auto& [stage, from] : places)
    {
        const Vector2 low = Vector2(from) / Vector2(_shown.Size()), high = Vector2(from + PixelsOf(*stage)) / Vector2(_shown.Size());
        stage->_part = {low.x, low.y, high.x, high.y};
    }
}

// It looks straight at the stage, and at nothing else.
Camera& StageRenderer::CameraOn(const Stage& stage, Vector2 pixels)
{
    if (!_camera)
    {
        Object* object = World::Create("StageCamera");
        object->SetActive(false);
        object->KeepAcrossScenes();
        _camera = object->AddComponent<Camera>();
        _camera->projection = Projection::Orthographic;
        _camera->target = "stage";
        _camera->layers = {~0u};
    }
    const float scale = stage.Owner()->Scale().y;
    _camera->only = stage.Owner();
    _camera->targetSize = pixels;
    _camera->viewHeight = stage.AreaOnCanvas().Size().y;
    _camera->farthest = stage.reach * scale * 2;
    _camera->Owner()->SetPosition(stage.Owner()->ToWorld(Vector3(stage.Area().Centre(), 0)) - Vector3(0, 0, stage.reach * scale));
    return *_camera;
}

// In the picture of all: its corner and its size.
glm::ivec4 StageRenderer::PlaceOf(const Stage& stage) const
{
    const Vector2 size(_shown.Size());
    return glm::round(Vector4(Vector2(stage._part.left, stage._part.bottom) * size, stage._part.Size() * size));
}

void StageRenderer::Draw(const Stage& stage)
{
    const glm::ivec4 place = PlaceOf(stage);
    const Camera& camera = CameraOn(stage, {place.z, place.w});

    // The same soft light in every scene: from the upper left before it, without haze and shadows.
    Surroundings surroundings(camera);
    surroundings.moonDirection = {glm::normalize(Vector3(-0.45f, 0.6f, -0.7f)), 0};
    surroundings.moonColour = Squared(Colour::Of("#FFF6EC"));
    surroundings.lightAbove = Squared(Colour::Of("#BFC4F5"));
    surroundings.lightBelow = Squared(Colour::Of("#A58FD0"));
    surroundings.haze.w = FLT_MAX;
    surroundings.more = {0, 0, 1, Canvas::PixelsPerUnit() * stage.reach};
    _surroundings.Write(&surroundings, sizeof surroundings, true);
    _surroundings.Share();
    _models.Collect(camera, surroundings);

    Picture::StartSmooth(_shown.Size()).Bind();
    glViewport(place.x, place.y, place.z, place.w);
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);
    glDepthMask(true);
    glDisable(GL_BLEND);
    glEnable(GL_CULL_FACE);
    _models.SetLight(nullptr, nullptr);
    _models.DrawSolid();

    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    _models.DrawTranslucent();
    glDepthMask(false);
    glDisable(GL_CULL_FACE);
    glFrontFace(GL_CW);
    _painter.Collect(camera, surroundings);
    _painter.Draw();
    glDepthMask(true);
}
