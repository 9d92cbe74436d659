#include "engine/render/PostEffect.h"

LAYOUT(PostEffect, effect, values, dark, middle, light, order);

std::vector<PostEffect*> PostEffect::InOrder()
{
    std::vector<PostEffect*> all = All();
    std::ranges::stable_sort(all, {}, &PostEffect::order);
    return all;
}
