#include "game/humans/MyEquipFishingRodAnimCallback.h"

#include "engine/layout/Layout.h"
#include "engine/render/Model.h"

LAYOUT(MyEquipFishingRodAnimCallback);

void MyEquipFishingRodAnimCallback::OnUpdate()
{
    constexpr float bite = 13.0f / 18, slip = 17.0f / 18;    // when the fish bites and when it slips off, as fractions of the clip's length
    auto* rod = GetComponent<Animator>();
    if (!rod)
        return;
    if (!_fish)
    {
        _fish = World::Create("fish_01", rod->Bone("Fish"));
        _fish->AddComponent<Model>()->SetModel("fish_01");
    }
    const float phase = rod->NormalizedTime() - std::floor(rod->NormalizedTime());
    _fish->SetActive(bite <= phase && phase < slip);
}
