#include "game/startup/TitleConstellationImage.h"

#include "engine/base/Random.h"
#include "engine/ui/Sprite.h"

LAYOUT(TitleConstellationImage);

void TitleConstellationImage::OnStart()
{
    static constexpr std::array<const char*, 7> figures{"info-and", "info-aql", "info-cyg", "info-lib", "info-umi", "info-vir", "info-her"};
    GetComponent<Sprite>()->sprite = figures[Random::Range(0, static_cast<int>(figures.size()))];
}
