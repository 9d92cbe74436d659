#pragma once

#include "engine/base/Enum.h"

// An animal's activities. Idle includes walking. The order matters: content/motions/Animal.xml refers to these values by number.
ENUM(MyAnimalMotion, Idle, Rest, Eat, Happy)
