#pragma once

#include "engine/Std.h"

// Large amounts as short texts: 1500 is 1.5a, 2500000000 is 2.5c.
class NumUtils
{
public:
    static std::string NumToString(double value);
    static std::string NumToStringFloor(double value);    // never shows more than there is

    static std::string NumToPercentString(double value);
    static std::string NumToWithPercentString(double value);    // with the sign
};
