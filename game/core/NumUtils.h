#pragma once

#include "engine/Std.h"

// Abbreviates large amounts: 1500 becomes "1.5a", and 2500000000 becomes "2.5c".
class NumUtils
{
public:
    static std::string NumToString(double value);
    static std::string NumToStringFloor(double value);    // rounds abbreviated amounts down, so that players never see more than they have

    // Rounds to three significant digits: "5.50", "12.3", "151". Whole numbers stay as they are: "5".
    static std::string NumToPercentString(double value);
    static std::string NumToWithPercentString(double value);    // the same with a percent sign
};
