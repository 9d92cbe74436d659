#pragma once

#include "game/humans/MyActionBase.h"
#include "game/humans/MyHumanActionPoint.h"

// Creates the action that a character plays at an action point. Its class depends on the animation, which comes from the point or from the
// character's costume. To give an animation a class of its own, add a case to this function and, for a skill, to the next one.
std::shared_ptr<MyActionBase> MakeAction(MyHumanController& human, Ref<MyHumanActionPoint> point);

// Creates the action in which the character performs their skill. With `isUsingCamera`, the camera follows the character.
std::shared_ptr<MyActionBase> MakeSkillAction(MyHumanController& human, Ref<MyHumanActionPoint> point, bool isUsingCamera);
