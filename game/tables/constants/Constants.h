#pragma once

#include "engine/Std.h"

// Base class for one feature's constants. Each constant gets its value from the row with the same name in content/tables/Common_1019.csv.
// Include only your own feature's constants, not CommonTable, so that a change to another feature's constants doesn't recompile your code.
template <class Feature>
struct Constants
{
    static Feature* Instance();
};
