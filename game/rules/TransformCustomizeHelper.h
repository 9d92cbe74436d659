#pragma once

#include "game/tables/TransformTable.h"

// The looks of the chair, the dock and other things near the first homes: which ones the player has, and the one that each thing wears.
class TransformCustomizeHelper
{
public:
    static void Init();    // everything wears something, and one look only

    static bool IsHasCustomizeId(const std::string& customizeId);
    static bool IsUsedCustomizeId(const std::string& customizeId);
    static bool IsAnyWaiting(std::optional<int> category = {});         // something was given a new look and still wears its plain one
    static const std::string& UsedCustomizeId(ELandObjId landObjId);    // empty without one
    static void SetUsedCustomizeId(const std::string& customizeId);     // a look of the table; its buff counts from now on

    // The garden says here how a change is seen.
    static void (*UpdateTransformCustomizeHandle)(ELandObjId landObjId, const std::string& customizeId);
};
