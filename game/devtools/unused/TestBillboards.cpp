#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/base/MyDebug.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "game/home/MainMenuManager.h"
#include "game/ui/GainBezierEff.h"
#include "game/ui/GainLabel.h"
#include "game/ui/PopupManager.h"

// Five bubbles to try, each with rules of its own for its size and whom it faces.
namespace
{
constexpr Vector3 high(0, 1.75f, 0), low(0, 1.14f, 0);

// Turned as the camera, and never its back to it
void Face(Object& billboard, const Object& camera)
{
    billboard.SetRotation(camera.Rotation());
    if (glm::dot(billboard.Forward(), billboard.Position() - camera.Position()) < 0)
        billboard.SetRotation(billboard.Rotation() * glm::angleAxis(glm::pi<float>(), Vector3(0, 1, 0)));
}
}

// Bursts into stars that fly to their counter.
class TestBillboardUI : public Component
{
public:
    float _scale = 1;

    void OnBillboardUIClick()
    {
        if (!PopupManager::instance->IsRootPopup())
            return;
        const Vector3 place(Canvas::FromScreen(Camera::Main()->ToScreen(Owner()->Position())), 0);
        GainBezierEff::Play(GameMoneyType::Star, FindObject("UI Root")->ToWorld(place), 0);
        DestroyMe();
    }

protected:
    void OnCreate() override
    {
        Owner()->SetLocalPosition(high);
        Owner()->SetLocalScale({_scale, _scale, 1});
    }

    void OnLateUpdate() override { Face(*Owner(), *Camera::Main()->Owner()); }
};

// Seems as large from anywhere.
class TestBillboardUI2 : public Component
{
public:
    float _scale = 1;

    void OnBillboardUIClick()
    {
        MyDebug::Log("> OnBillboardUIClick");
        if (!PopupManager::instance->IsRootPopup())
            return;
        GainLabel::Show(GameMoneyType::Heart, Owner()->Position(), 300);
        DestroyMe();
    }

protected:
    void OnCreate() override { Owner()->SetLocalPosition(high); }

    void OnLateUpdate() override
    {
        const Camera& camera = *Camera::Main();
        Face(*Owner(), *camera.Owner());
        const float field = camera.fieldOfView, lens = field >= 70 ? field / 70 : field <= 45 ? field / 45 : 1;
        const float distance = glm::distance(camera.Owner()->Position(), Owner()->Position());
        const float scale = lens * distance / std::abs(MainMenuManager::instance->StartMainCamPosZ) * 0.9f * _scale;
        Owner()->SetLocalScale({scale, scale, 1});
    }
};

// Stays as it is.
class TestBillboardUI3 : public Component
{
protected:
    void OnCreate() override
    {
        Owner()->SetLocalPosition(high);
        Owner()->SetLocalScale({3, 0.5f, 1});
    }
};

// Fills once; faster while N is held, and M empties it.
class TestBillboardUI4 : public Component
{
public:
    float _scale = 0.5f;
    float _time = 1;    // seconds
    Ref<ProgressBar> bar;

    void OnBillboardUIButtonClick() { DestroyMe(); }

protected:
    void OnCreate() override
    {
        Owner()->SetLocalPosition(low);
        Owner()->SetLocalScale({_scale, _scale, 1});
    }

    void OnUpdate() override
    {
        const auto step = static_cast<float>(Clock::DeltaTime());
        const float faster = Input::IsHeld('n') ? step : 0;
        bar->value = Input::IsHeld('m') ? 0 : std::min(bar->value + step / _time + faster, 1.0f);
    }

    void OnLateUpdate() override { Face(*Owner(), *Camera::Main()->Owner()); }
};

// Fills again and again.
class TestBillboardUI5 : public Component
{
public:
    float _scale = 3;
    float _time = 1;    // seconds
    Ref<Sprite> bar;

protected:
    void OnCreate() override
    {
        Owner()->SetLocalPosition(low);
        Owner()->SetLocalScale({_scale, _scale, 1});
        TellTime();
    }

    void OnUpdate() override
    {
        _gaze += static_cast<float>(Clock::DeltaTime()) / _time;
        if (_gaze > 1)
        {
            _gaze = 0;
            TellTime();
        }
        bar->fillAmount = _gaze;
    }

private:
    static void TellTime()
    {
        const DateTime now = DateTime::FromTicks(Clock::LocalNow());
        MyDebug::Log(Format("HHHHHHHHHHH C Time = {0}-{1:00}-{2:00} {3:00}:{4:00}:{5:00}", now.Year, now.Month, now.Day, now.Hour,
                            now.Minute, now.Second));
    }

    float _gaze = 0;
};

LAYOUT(TestBillboardUI, _scale, OnBillboardUIClick);
LAYOUT(TestBillboardUI2, _scale, OnBillboardUIClick);
LAYOUT(TestBillboardUI3);
LAYOUT(TestBillboardUI4, _scale, _time, bar, OnBillboardUIButtonClick);
LAYOUT(TestBillboardUI5, _scale, _time, bar);
