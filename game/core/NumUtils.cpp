/*
 * Writes amounts with a one-letter unit and percentages with fewer decimals as they grow.
 */
#include "game/core/NumUtils.h"

#include "engine/base/Format.h"

namespace
{
constexpr int UnitCount = 52;    // number of units: a to z, then A to Z; each is a thousand times the one before

std::string WithUnit(double value, bool isFloored)
{
    if (value < 1000)
        return Format("{0:F0}", value);

    for (int unit = 1; unit <= UnitCount; ++unit)
    {
        const double next = std::pow(10.0, 3 * unit + 3);
        // Written as a negation so that NaN passes every unit and ends as "infinite".
        if (!(value < next))
            continue;
        // 12345 has the limit 1000000: floored, 1234.5 becomes 1234 and then 12.34.
        const double shown = isFloored ? std::floor(value / next * 100000) / 100 : value / next * 1000;
        return Format("{0:#.##}{1}", shown, std::string(1, static_cast<char>(unit <= 26 ? 'a' + unit - 1 : 'A' + unit - 27)));
    }
    return "infinite";
}
}

std::string NumUtils::NumToString(double value)
{
    return WithUnit(value, false);
}

std::string NumUtils::NumToStringFloor(double value)
{
    return WithUnit(value, true);
}

std::string NumUtils::NumToPercentString(double value)
{
    const bool isWhole = value == std::trunc(value);
    // 5.5 gets two decimals, 12.25 one and 150.7 none.
    return Format(isWhole || value >= 100 ? "{0:f0}" : value < 10 ? "{0:f2}" : "{0:f1}", value);
}

std::string NumUtils::NumToWithPercentString(double value)
{
    return NumToPercentString(value) + "%";
}
