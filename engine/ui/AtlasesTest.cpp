#include "engine/ui/Atlases.h"

#include <gtest/gtest.h>

TEST(Atlases, AHeartIsRedInTheMiddleAndClearAtItsCorner)
{
    const Atlases::Found heart = Atlases::Find("img_heart_01");
    ASSERT_TRUE(heart.sprite);

    const AtlasData& atlas = Atlases::Get(heart.atlas);
    const std::vector<uint8_t> pixels = atlas.Pixels();
    const auto pixel = [&](float x, float y)
    {
        const size_t column = heart.sprite->X + static_cast<size_t>(x * heart.sprite->Width);
        const size_t row = heart.sprite->Y + static_cast<size_t>(y * heart.sprite->Height);
        const uint8_t* from = &pixels[(row * atlas.Width + column) * 4];
        return std::array<int, 4>{from[0], from[1], from[2], from[3]};
    };
    EXPECT_EQ(pixel(0.5f, 0.5f), (std::array{0xFF, 0x6F, 0x8D, 0xFF}));
    EXPECT_EQ(pixel(0.01f, 0.01f), (std::array{0, 0, 0, 0}));
}

TEST(Atlases, UnpackTheSameAFewRowsAtATime)
{
    const AtlasData& atlas = Atlases::Get(Atlases::Find("img_heart_01").atlas);
    std::vector<uint8_t> pixels;
    atlas.Unpack(60, [&](std::span<const uint8_t> rows) { pixels.insert(pixels.end(), rows.begin(), rows.end()); });
    EXPECT_TRUE(pixels == atlas.Pixels());
}
