#pragma once

#include "engine/base/Enum.h"

// Each effect has a layout named after its type.

// Frequent effects, which are pooled.
ENUM(MyEffectType, None, UnicornTailA, UnicornTailB, HumanSkill, UnicornWaiting, CommunicationLoving, CommunicationConfused,
     CommunicationHappy, AreaLevelUpAfter, AnimalAlert, HumanAngry)

// Rare effects, which are created anew each time.
ENUM(InstanceEffectType, SummonsExplosion, SummonsFallDownBefore, SummonsFallDownAfter, CursorGuide, AreaLevelUpBefore, ChestOpenEffect,
     HumanSurprise, HumanSetEquip)
