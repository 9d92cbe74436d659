#pragma once

#include "engine/Std.h"

// The constants of one feature, each a row of the CommonTable by its name. Whoever includes only them is not built anew for all others.
template <class Feature>
struct Constants
{
    static Feature* Instance();
};
