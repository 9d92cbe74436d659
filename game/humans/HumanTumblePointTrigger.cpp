#include "game/humans/HumanTumblePointTrigger.h"

#include "game/humans/MyHumanController.h"

LAYOUT(HumanTumblePointTrigger, isForNewcomers);

void HumanTumblePointTrigger::OnEnter(Object* walker)
{
    if (auto* human = walker->GetComponent<MyHumanController>())
        human->OnTumblePointEnter(isForNewcomers);
}
