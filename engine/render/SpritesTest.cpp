#include "engine/render/Sprites.h"

#include <gtest/gtest.h>

TEST(Sprites, TheHeartIsRedInTheMiddleAndTransparentInTheCorner)
{
    const SpriteData* heart = Sprites::Find("img_heart_01");
    ASSERT_TRUE(heart);
    for (const bool isLarge : {false, true})
    {
        const std::vector<glm::u8vec4> pixels = Sprites::PixelsOf(*heart, isLarge);
        const glm::ivec2 size = heart->SizeInAtlas(isLarge);
        EXPECT_EQ(pixels[size.y / 2 * size.x + size.x / 2], glm::u8vec4(0xFF, 0x6F, 0x8D, 0xFF));
        EXPECT_EQ(pixels.front(), glm::u8vec4(0));
    }
}
