#include "game/sky/OtherStarsRenderer.h"

#include "engine/render/Stars.h"

LAYOUT(OtherStarsRenderer);

void OtherStarsRenderer::Setup(const std::vector<StarInfo>& infoList, float radius, float minSize, float maxSize)
{
    constexpr float metresPerSize = 1.7f;    // converts minSize and maxSize to metres
    std::vector<Stars::Star> stars;
    for (const StarInfo& info : infoList)
        stars.push_back({.position = info.position * radius,
                         .size = (ShareOfSize(info.magnitude) * maxSize + minSize) * metresPerSize,
                         .colour = {info.color.r, info.color.g, info.color.b, Brightness(info.magnitude)}});
    GetComponent<Stars>()->Set(std::move(stars));
}

float OtherStarsRenderer::Brightness(float magnitude)
{
    return std::clamp(1.25f - magnitude * 0.17f, 0.3f, 1.0f);
}

float OtherStarsRenderer::ShareOfSize(float magnitude)
{
    constexpr float exponent = 2.5118864f;    // brightness ratio of successive magnitudes; a higher value makes bright stars stand out more
    return std::pow(2.7f / (magnitude + 5.4f), exponent);
}
