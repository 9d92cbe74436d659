#include "engine/render/WorldDrawable.h"

#include "engine/base/Clock.h"
#include "engine/render/Renderer.h"
#include "engine/render/WorldPainter.h"

LAYOUT(WorldDrawable, order);
LAYOUT(SpriteBillboard, sprite, size, colour);
LAYOUT(Line, start, end, width, colour, alpha);
LAYOUT(Trail, time, width, colour, endColour, step, Clear);

void WorldDrawable::OnEnable()
{
    WorldPainter::Register(this);
}

void WorldDrawable::OnDisable()
{
    WorldPainter::Unregister(this);
}

void SpriteBillboard::OnDraw(WorldPainter& painter) const
{
    painter.DrawCard(sprite, Owner()->Position(), size, colour);
}

void Line::OnDraw(WorldPainter& painter) const
{
    const Colour shown = colour.WithAlpha(colour.alpha * alpha);
    const float wide = width * Owner()->Scale().x;
    const std::array<WorldPainter::Point, 2> ends{{{Owner()->ToWorld(start), wide, shown}, {Owner()->ToWorld(end), wide, shown}}};
    painter.DrawLine(ends);
}

void Trail::Clear()
{
    _past.clear();
}

void Trail::OnLateUpdate()
{
    if (!Renderer::IsOpen())
        return;

    const double now = Clock::Time();
    const Vector3 position = Owner()->Position();
    while (!_past.empty() && _past.front().time < now - time)
        _past.pop_front();
    if (_past.empty() || glm::distance(_past.back().position, position) > step)
        _past.push_back({position, now});
}

void Trail::OnDraw(WorldPainter& painter) const
{
    std::vector<WorldPainter::Point> points;
    const auto add = [&](Vector3 position, double since)
    {
        const float age = std::clamp(static_cast<float>((Clock::Time() - since) / std::max(time, 1e-3f)), 0.0f, 1.0f);
        points.push_back({position, width * (1 - age), Mix(colour, endColour, age)});
    };
    for (const PastPosition& past : _past)
        add(past.position, past.time);
    add(Owner()->Position(), Clock::Time());
    painter.DrawLine(points);
}
