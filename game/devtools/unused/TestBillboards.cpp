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

// Five billboards for TestMeadow. They differ in how they are scaled, and in whether they face the camera.
namespace
{
constexpr Vector3 high(0, 1.75f, 0), low(0, 1.14f, 0);    // metres above the parent object

// Gives the billboard the camera's rotation, but turns it by 180 degrees if the camera would see its back.
void Face(Object& billboard, const Object& camera)
{
    billboard.SetRotation(camera.Rotation());
    if (glm::dot(billboard.Forward(), billboard.Position() - camera.Position()) < 0)
        billboard.SetRotation(billboard.Rotation() * glm::angleAxis(glm::pi<float>(), Vector3(0, 1, 0)));
}
}

// A billboard that disappears when tapped, while stars fly from it to the star counter. The player doesn't get these stars.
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

// A billboard that has the same size on the screen at any distance.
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

// A billboard that never changes its size or direction.
class TestBillboardUI3 : public Component
{
protected:
    void OnCreate() override
    {
        Owner()->SetLocalPosition(high);
        Owner()->SetLocalScale({3, 0.5f, 1});
    }
};

// A billboard with a progress bar that fills once. The bar fills faster while the N key is held, and stays empty while M is held.
class TestBillboardUI4 : public Component
{
public:
    float _scale = 0.5f;
    float _time = 1;    // seconds until the bar is full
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

// A billboard with a progress bar that fills repeatedly. Logs the current time whenever the bar starts to fill.
class TestBillboardUI5 : public Component
{
public:
    float _scale = 3;
    float _time = 1;    // seconds until the bar is full
    Ref<Sprite> bar;

protected:
    void OnCreate() override
    {
        Owner()->SetLocalPosition(low);
        Owner()->SetLocalScale({_scale, _scale, 1});
        LogTime();
    }

    void OnUpdate() override
    {
        _gaze += static_cast<float>(Clock::DeltaTime()) / _time;
        if (_gaze > 1)
        {
            _gaze = 0;
            LogTime();
        }
        bar->fillAmount = _gaze;
    }

private:
    static void LogTime()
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
