#pragma once

#include "engine/base/Enum.h"

// Each kind is the layout of its name.

// Shown again and again: handed back and used anew.
ENUM(MyEffectType, None, UnicornTailA, UnicornTailB, HumanSkill, UnicornWaiting, CommunicationLoving, CommunicationConfused,
     CommunicationHappy, AreaLevelUpAfter, AnimalAlert, HumanAngry)

// Of rare moments: made fresh.
ENUM(InstanceEffectType, SummonsExplosion, SummonsFallDownBefore, SummonsFallDownAfter, CursorGuide, AreaLevelUpBefore, ChestOpenEffect,
     HumanSurprise, HumanSetEquip)
