/*
 * Checks text formatting, enum names, record fields and date conversion, using small types
 * declared here. Many cases sit at an edge, such as a rounding tie, an escaped brace or a date
 * that carries over.
 */
#include "engine/base/Clock.h"
#include "engine/base/Enum.h"
#include "engine/base/Fields.h"
#include "engine/base/Format.h"

#include <gtest/gtest.h>

namespace
{
ENUM(Fruit, None, Apple, Pear = 5, Plum)

struct Basket
{
    Fruit Kind{};
    int Count = 0;

    FIELDS(Kind, Count)
};
}

TEST(Format, WritesNumbersInTheFormatOfTheirPlaceholder)
{
    struct Case
    {
        std::string_view format;
        FormatValue value;
        std::string_view text;
    };

    // Rounding starts from 15 significant digits, so 999.995 is an exact tie that carries through
    // its nines to 1000. -0.4 loses its sign because it rounds to 0. With one value, {1} writes
    // nothing, and a { without a } is kept.
    for (const auto& [format, value, text] : {
             Case{"{0:00}", 7, "07"},
             Case{"{0:#.##}", 1.5, "1.5"},
             Case{"{0:#.##}", 999.995, "1000"},
             Case{"{0:#.##}", 0.25, ".25"},
             Case{"{0:f1}", 12.25, "12.3"},
             Case{"{0:F0}", 999.5, "1000"},
             Case{"{0:F0}", -0.4, "0"},
             Case{"{0:D4}", 42, "0042"},
             Case{"{0:n0}", 1234567, "1,234,567"},
             Case{"{0}", 0.1, "0.1"},
             Case{"{{{0}}}", "x", "{x}"},
             Case{"{1}{0}{", "x", "x{"},
         })
        EXPECT_EQ(FormatText(format, {&value, 1}), text) << format;
}

TEST(Enum, ConvertsValuesToNamesAndNamesToValues)
{
    EXPECT_EQ(EnumName(Fruit::Plum), "Plum");
    EXPECT_EQ(ParseEnum<Fruit>("Plum"), static_cast<Fruit>(6));
    EXPECT_EQ(ParseEnum<Fruit>("plum"), std::nullopt);
}

TEST(Fields, GiveARecordFieldNamesAndComparison)
{
    std::string names;
    const Basket basket{Fruit::Pear, 3};
    ForEachField(basket, [&](std::string_view name, const auto&) { names += std::string(name) + ";"; });
    EXPECT_EQ(names, "Kind;Count;");
    // The extra parentheses stop the macro from splitting its arguments at the comma inside the
    // braces.
    EXPECT_TRUE(basket == (Basket{Fruit::Pear, 3}));
    EXPECT_FALSE(basket == (Basket{Fruit::Pear, 4}));
}

TEST(DateTime, ConvertsToTicksAndBack)
{
    const DateTime leapDay{2024, 2, 29, 23, 59, 58};
    EXPECT_EQ(DateTime::FromTicks(leapDay.ToTicks()), leapDay);
    EXPECT_EQ((DateTime{1970, 1, 1}.ToTicks()), 621'355'968'000'000'000);
    EXPECT_EQ((DateTime{2026, 12, 22}.DayOfWeek()), 2);
    // Month 14 of 2026 is February 2027, which has 28 days, so its day 32 is 4 March.
    EXPECT_EQ((DateTime::FromTicks(DateTime{2026, 14, 32}.ToTicks())), (DateTime{2027, 3, 4}));
}
