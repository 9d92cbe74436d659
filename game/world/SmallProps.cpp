#include "game/world/SmallProps.h"

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/render/Model.h"
#include "game/core/MyPauseObject.h"

LAYOUT(WindmillRotator, rotateSpeedMax, rotateSpeedMin, randomize);
LAYOUT(ProjectLink, target, normalAxis, offset);
LAYOUT(circular_animate);

void WindmillRotator::OnCreate()
{
    _rotateSpeed = randomize ? static_cast<float>(Random::Range(double(rotateSpeedMin), double(rotateSpeedMax))) : rotateSpeedMax;
}

void WindmillRotator::OnUpdate()
{
    if (!MyPauseObject::IsPauseAll)
        Owner()->Rotate({0, 0, _rotateSpeed * static_cast<float>(Clock::DeltaTime())});
}

void ProjectLink::OnUpdate()
{
    if (!target)
        return;
    const float length = glm::dot(normalAxis, normalAxis);
    Owner()->SetPosition(offset + (length > 0 ? normalAxis * (glm::dot(target->Position(), normalAxis) / length) : Vector3(0)));
}

void circular_animate::OnUpdate()
{
    GetComponent<Model>()->glow = static_cast<float>(std::sin(Clock::Time()) + 1) / 2;
}
