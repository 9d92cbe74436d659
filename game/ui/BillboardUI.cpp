#include "game/ui/BillboardUI.h"

#include "engine/objects/Object.h"
#include "engine/picture/Camera.h"

void BillboardUI::OnCreate()
{
    _baseScale = Owner()->LocalScale().x;
}

void BillboardUI::OnLateUpdate()
{
    const Camera* camera = Camera::Main();
    if (!camera)
        return;

    constexpr float nearest = 18, farthest = 60;    // metres: between them it seems to stay as large
    const float distance = glm::distance(camera->Owner()->Position(), Owner()->Position());
    Owner()->SetRotation(camera->Owner()->Rotation());
    Owner()->SetLocalScale(_baseScale * std::clamp(distance, nearest, farthest) / nearest);
}
