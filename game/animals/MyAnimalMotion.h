#pragma once

#include "engine/base/Enum.h"

// What an animal can be asked to do; the numbers are those of its state machine.
ENUM(MyAnimalMotion, Idle, Rest, Eat, Happy)
