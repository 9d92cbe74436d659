#pragma once

#include "game/tables/TransformTable.h"

// The looks of what can be restyled on the island: a chair, a fence, the lotus. Of each thing one look is in use.
class LandLooks
{
public:
    static bool IsOwned(const TransformTableInfo& look);
    static bool IsUsed(const TransformTableInfo& look);
    static void Use(const TransformTableInfo& look);
    static void ShowAll();    // as the record says
};
