#include "game/sky/SkyLabel.h"

#include "engine/render/Camera.h"

LAYOUT(SkyLabel, magnitude);

namespace
{
// Returns the area that a widget covers in a camera's view, projected onto the plane one metre in front of the camera. The area is empty if
// the widget is behind the camera.
Rect ProjectedArea(const Widget& widget, const Object& viewer)
{
    const Vector3 position = viewer.ToLocal(widget.Owner()->Position());
    if (position.z <= 0)
        return {};
    const float scale = widget.Owner()->Scale().x;
    const auto [left, bottom, right, top] = widget.Area();
    return {(position.x + left * scale) / position.z, (position.y + bottom * scale) / position.z, (position.x + right * scale) / position.z,
            (position.y + top * scale) / position.z};
}
}

void SkyLabel::MakeRoom()
{
    if (!Camera::Main())
        return;
    const Object& viewer = *Camera::Main()->Owner();
    std::vector<SkyLabel*> names = All();
    std::ranges::stable_sort(names, {}, &SkyLabel::magnitude);

    std::vector<Rect> taken;    // areas covered by planets and by the names shown so far, where no other name may appear
    for (const SkyLabel* name : names)
        if (name->body)
            taken.push_back(ProjectedArea(*name->body, viewer));
    for (SkyLabel* name : names)
    {
        const Rect area = ProjectedArea(*name, viewer);
        const bool isFree =
            !area.IsEmpty() && std::ranges::all_of(taken, [&](const Rect& other) { return area.Intersection(other).IsEmpty(); });
        if (isFree)
            taken.push_back(area.Expanded(0.004f));
        const bool isBelowHorizon = glm::normalize(name->Owner()->Position() - viewer.Position()).y < -0.1f;
        const float targetAlpha = !isFree ? 0 : isBelowHorizon ? 0.4f : 1;
        if (std::exchange(name->_targetAlpha, targetAlpha) != targetAlpha)
            name->FadeTo(targetAlpha, 0.4);
    }
}
