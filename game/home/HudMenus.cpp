#include "game/home/HudMenus.h"

#include "game/home/HudFold.h"
#include "game/progression/TutorialGuide.h"

LAYOUT(HudMenus, topAnchor, bottomAnchor, thumbZone, humanSkillPivot, defenseBoxObj, cinematicSkipObj);

namespace
{
constexpr double slide = 0.3;

// Out over the side that they are held at, or home. What keeps them clear of notches is another of an anchor's numbers.
void Slide(const std::vector<Ref<Anchor>>& anchors, float place)
{
    HudFold::FoldAny();
    for (const Ref<Anchor>& anchor : anchors)
        Tween::Change(anchor, &Anchor::offset, Vector2(0, place), slide).Ease(Easing::InOutQuad);
}
}

void HudMenus::OnCreate()
{
    instance = this;
}

void HudMenus::ShowTop(bool isShown)
{
    Slide(topAnchor, isShown ? 0.0f : 1600.0f);
}

void HudMenus::ShowBottom(bool isShown)
{
    Slide(bottomAnchor, isShown ? 0.0f : -1600.0f);
    _defence.Kill();
    _defence = Run(_defend());
}

Task HudMenus::_defend()
{
    defenseBoxObj->SetActive(true);
    co_await Seconds(slide);
    defenseBoxObj->SetActive(false);
}

void HudMenus::ShowQuickMenu(bool isShown)
{
    HudFold::FoldAny();
    for (const Ref<Object>& zone : thumbZone)
        zone->SetActive(!isShown);
    humanSkillPivot->SetActive(isShown);
    if (isShown)
        TutorialGuide::Reached(TutorialMoment::QuickMenuOpened);
}

bool HudMenus::IsQuickMenuOpen() const
{
    return humanSkillPivot->IsActive();
}
