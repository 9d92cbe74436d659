#pragma once

#include "game/humans/MyActionBase.h"
#include "game/humans/MyHumanActionPoint.h"

// Which way of doing things belongs to a place, or to the costume that somebody wears there. To give a motion one of its own, name it here.
std::shared_ptr<MyActionBase> MakeAction(MyHumanController& human, Ref<MyHumanActionPoint> point);
std::shared_ptr<MyActionBase> MakeSkillAction(MyHumanController& human, Ref<MyHumanActionPoint> point, bool isUsingCamera);
