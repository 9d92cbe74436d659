#include "engine/picture/Sprites.h"

#include <gtest/gtest.h>

TEST(Sprites, AHeartIsRedInTheMiddleAndClearAtItsCorner)
{
    const SpriteData* heart = Sprites::Find("img_heart_01");
    ASSERT_TRUE(heart);
    const std::vector<glm::u8vec4> pixels = Sprites::PixelsOf(*heart);
    EXPECT_EQ(pixels[heart->Height / 2 * heart->Width + heart->Width / 2], glm::u8vec4(0xFF, 0x6F, 0x8D, 0xFF));
    EXPECT_EQ(pixels.front(), glm::u8vec4(0));
}
