#include "game/core/SaveUserInfo.h"

#include <gtest/gtest.h>

TEST(Protected, StopsAtTheEndsOfItsRange)
{
    ProtectedInt gems(2'000'000'000);
    gems += 2'000'000'000;
    EXPECT_EQ(gems, 2'147'483'647);
    gems -= 2'147'483'647;
    gems -= 5;
    EXPECT_EQ(gems, -5);

    ProtectedDouble hearts(1.5);
    hearts -= 0.25;
    EXPECT_EQ(hearts, 1.25);
    EXPECT_EQ(ProtectedString("abc").Get(), "abc");
}

TEST(SaveUserInfo, KnowsAllItsFields)
{
    EXPECT_EQ(SaveUserInfo::FieldNames().size(), 109u);
}
