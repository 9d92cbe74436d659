#include "engine/ui/Selectable.h"

#include "engine/physics/Collider.h"
#include "engine/picture/Camera.h"

LAYOUT(Selectable, onSelect);

PerRun<bool> Selectable::IsAsleep;

void Selectable::Select(const Gestures::Finger& finger)
{
    if (IsAsleep)
        return;
    const Camera* camera = Camera::Main();
    const Physics::Hit hit =
        camera ? Physics::Cast(camera->RayThrough(finger.position), camera->farthest, camera->layers.bits) : Physics::Hit();
    const auto* selectable = hit ? hit.object->GetComponentInParent<Selectable>() : nullptr;
    if (!selectable || !selectable->IsEnabled())
        return;

    const auto select = selectable->OnSelect;    // it may destroy its object
    const Action inLayout = selectable->onSelect;
    if (select)
        World::Guard([&] { select(finger); });
    World::Guard([&] { inLayout(); });
}
