/*
 * Multiplies a small turn onto the local rotation in each update, normalizing against rounding
 * drift.
 */
#include "game/devtools/unused/SimpleRotate.h"

#include "engine/layout/Layout.h"

LAYOUT(SimpleRotate, _axis, _speed);

void SimpleRotate::OnUpdate()
{
    Owner()->SetLocalRotation(glm::normalize(Owner()->LocalRotation() * glm::angleAxis(glm::radians(_speed), glm::normalize(_axis))));
}
