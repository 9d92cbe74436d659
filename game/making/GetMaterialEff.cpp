#include "game/making/GetMaterialEff.h"

LAYOUT(GetMaterialEff);

void GetMaterialEff::Play(const std::string& picture, Vector3 from, Vector3 to, double delay, std::function<void()> landed)
{
    auto* thing = ::Create<GetMaterialEff>(FindObject("UI Root"));
    thing->GetComponent<Sprite>()->sprite = picture;
    Run(thing->_fly(from, to, delay, std::move(landed)));
}

Task GetMaterialEff::_fly(Vector3 from, Vector3 to, double delay, std::function<void()> landed)
{
    Owner()->SetPosition(from);
    Owner()->SetLocalScale(0);
    co_await Seconds(delay);

    constexpr double flight = 0.55;
    const Vector3 over(0, std::abs(to.y - from.y) * 0.4f + 160, 0);
    Owner()->SetLocalScale(1);
    Owner()->ScaleTo(0.5f, flight).Ease(Easing::InQuad);
    co_await Owner()->MoveAlong(BezierPath({from, from + over, to + over, to}), flight).Ease(Easing::InOutSine);
    if (landed)
        landed();
    DestroyMe();
}
