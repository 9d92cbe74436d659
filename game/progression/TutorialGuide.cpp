#include "game/progression/TutorialGuide.h"

#include "engine/base/Clock.h"
#include "engine/physics/Collider.h"
#include "engine/picture/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Fingers.h"
#include "game/camera/MyCinematicManager.h"
#include "game/core/GameData.h"
#include "game/progression/MainTutorial.h"
#include "game/rules/Purse.h"
#include "game/services/MyAnalytics.h"
#include "game/shop/ShopTutorial.h"
#include "game/ui/PlayerTurn.h"
#include "game/ui/PopupManager.h"
#include "game/ui/PriceButton.h"

LAYOUT(TutorialGuide, mask, descLabel, walls);

struct TutorialGuide::Goal
{
    Vector2 place;
    float size = 0;
    std::string_view term{};
    const Object* target = nullptr;
};

namespace
{
struct Hint
{
    std::function<const Object*()> next;
    std::string_view term;
};

std::vector<Hint>& Hints()
{
    static std::vector<Hint> hints;
    return hints;
}
}

void TutorialGuide::Reached(TutorialMoment moment)
{
    const SaveUserInfo& save = GameData::instance->SaveUserInfo;
    MainTutorial::Reached(moment);
    if (moment == TutorialMoment::AreaOpened && save.IsTutorial)
        ShopTutorial::Begin();
    const bool isFirst = std::ranges::count(save.GotConstellationList, true, &GotConstellationInfo::IsOpen) == 1;
    if (moment == TutorialMoment::ConstellationOpened && save.IsTutorial && isFirst)
    {
        Purse::IncreaseStar(600);
        Purse::IncreaseHeart(2500);
    }
}

bool TutorialGuide::LeadTo(std::string_view thing, std::function<bool()> isNext, std::string_view term)
{
    return Lead([thing, isNext = std::move(isNext)] { return isNext() ? FindObject(thing) : nullptr; }, term);
}

bool TutorialGuide::Lead(std::function<const Object*()> next, std::string_view term)
{
    Hints().push_back({std::move(next), term});
    return true;
}

void TutorialGuide::OnStart()
{
    PopupManager::instance->HoldBackKeyWhile([self = Ref(this)] { return self && self->walls.front()->isTouchable; });
    Run(_lead());
}

// Nothing while no finger could touch it
std::optional<TutorialGuide::Goal> TutorialGuide::Find(const Object* target)
{
    if (const auto* body = target->GetComponent<Collider>())
    {
        const Camera* camera = Camera::Main();
        if (!camera || MyCinematicManager::IsRunning() || !PopupManager::instance->IsRootPopup())
            return {};
        constexpr float size = 260;
        const Vector3 screen = camera->ToScreen(body->Body().centre);
        const Vector2 place = Canvas::FromScreen(screen);
        return screen.z > 0 && !Fingers::At(place) ? std::optional(Goal{place, size}) : std::nullopt;
    }

    constexpr float room = 60;
    const Rect area = target->GetComponent<Widget>()->AreaOnCanvas();
    const Object* touched = Fingers::At(area.Centre());
    const auto* price = target->GetComponent<PriceButton>();
    if (!touched || !touched->IsChildOf(target) || (price && price->State() != PriceState::Payable))
        return {};
    const auto [narrow, wide] = std::minmax({area.Size().x, area.Size().y});
    return Goal{area.Centre(), std::min(wide, 2 * narrow) + room};
}

std::optional<TutorialGuide::Goal> TutorialGuide::Next()
{
    const Vector2 reach = Canvas::ScreenSize() / 2.0f;
    for (const Hint& hint : Hints())
    {
        const Object* target = hint.next();
        std::optional<Goal> goal = target ? Find(target) : std::nullopt;
        if (!goal || std::abs(goal->place.x) > reach.x || std::abs(goal->place.y) > reach.y)
            continue;
        goal->term = hint.term;
        goal->target = target;
        return goal;
    }
    return {};
}

Task TutorialGuide::_lead()
{
    constexpr float fading = 3;    // a second
    const Object* shown = nullptr;
    mask->alpha = 0;
    while (true)
    {
        SetWalls(false);    // or nobody could reach beyond them
        std::optional<Goal> goal = Next();
        const bool isNew = goal && goal->target != shown;
        if (isNew && PlayerTurn::IsAnyWaiting() && IsPlayerFree())
            goal.reset();
        shown = goal ? goal->target : nullptr;
        SetWalls(goal.has_value());
        const float change = fading * static_cast<float>(Clock::DeltaTime());
        mask->alpha = std::clamp(mask->alpha + (goal ? change : -change), 0.0f, 1.0f);
        if (goal)
            Show(*goal);
        co_await NextFrame();
    }
}

void TutorialGuide::SetWalls(bool areThere)
{
    for (const Ref<Widget>& wall : walls)
        wall->isTouchable = areThere;
}

// Each of its lines once
void TutorialGuide::Tell(std::string_view term)
{
    if (term.empty() || term == _told)
        return;
    _told = term;
    const std::string_view id = term.substr(term.find('/') + 1);
    MyAnalytics::Tutorial(id);
    MyAnalytics::FunnelEvent(id);
}

void TutorialGuide::Show(const Goal& goal)
{
    constexpr float aside = 310;    // from the hole, beyond the arrow
    mask->SetMaskPosition(goal.size, goal.place.x, goal.place.y);
    const float away = goal.size / 2 + aside;
    Object& words = *descLabel->Owner()->Parent();
    words.SetActive(!goal.term.empty());
    words.SetLocalPosition({0, goal.place.y + (goal.place.y < 0 ? away : -away), 0});
    descLabel->SetTerm(goal.term);
    Tell(goal.term);

    const std::array<Rect, 4> around = mask->Around();
    for (size_t side = 0; side < walls.size(); ++side)
    {
        walls[side]->Owner()->SetLocalPosition(Vector3(around[side].Centre(), 0));
        walls[side]->width = around[side].Size().x;
        walls[side]->height = around[side].Size().y;
    }
}
