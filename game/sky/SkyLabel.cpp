#include "game/sky/SkyLabel.h"

#include "engine/render/Camera.h"

LAYOUT(SkyLabel, magnitude);

namespace
{
// What it covers for a viewer, in shares of the distance. Nothing behind him.
Rect Seen(const Widget& widget, const Object& viewer)
{
    const Vector3 place = viewer.ToLocal(widget.Owner()->Position());
    if (place.z <= 0)
        return {};
    const float scale = widget.Owner()->Scale().x;
    const auto [left, bottom, right, top] = widget.Area();
    return {(place.x + left * scale) / place.z, (place.y + bottom * scale) / place.z, (place.x + right * scale) / place.z,
            (place.y + top * scale) / place.z};
}
}

void SkyLabel::MakeRoom()
{
    if (!Camera::Main())
        return;
    const Object& viewer = *Camera::Main()->Owner();
    std::vector<SkyLabel*> names = All();
    std::ranges::stable_sort(names, {}, &SkyLabel::magnitude);

    std::vector<Rect> taken;
    for (const SkyLabel* name : names)
        if (name->body)
            taken.push_back(Seen(*name->body, viewer));
    for (SkyLabel* name : names)
    {
        const Rect place = Seen(*name, viewer);
        const bool hasRoom =
            !place.IsEmpty() && std::ranges::all_of(taken, [&](const Rect& other) { return place.Intersection(other).IsEmpty(); });
        if (hasRoom)
            taken.push_back(place.Expanded(0.004f));
        const bool isInHaze = glm::normalize(name->Owner()->Position() - viewer.Position()).y < -0.1f;
        const float seen = !hasRoom ? 0 : isInHaze ? 0.4f : 1;
        if (std::exchange(name->_seen, seen) != seen)
            name->FadeTo(seen, 0.4);
    }
}
