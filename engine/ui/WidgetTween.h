#pragma once

#include "engine/ui/Sprite.h"

// An animation in a layout. It changes a property of the element around it:
//
//     <Sprite id="glow" sprite="sky_glow">
//         <TweenAlpha id="glowFade" from="0" to="1" duration="0.5" group="1"/>
//         <TweenScale from="0.6" to="1" duration="0.6" curve="0 0, 0.4 1.14, 0.7 0.92, 1 1" isPlaying="true"/>
//     </Sprite>
//
//     glowFade->Restart();
//     WidgetTween::PlayGroup(Owner(), 1);
//
// The animation ignores the time scale, so it also runs while the game is paused.
class WidgetTween : public Component
{
public:
    NESTED_ENUM(Repeat, Once, Loop, PingPong)

    float duration = 1;    // seconds
    float delay = 0;       // seconds before each run, including repeats
    ::Easing easing = ::Easing::Linear;
    ::Curve curve;    // if set, it is used instead of `easing`
    Repeat repeat = Repeat::Once;
    int group = 0;             // PlayGroup starts all animations with the same number
    bool isPlaying = false;    // if a layout sets this, the animation starts by itself
    Action onFinished;

    // Play the animation forwards or backwards, starting from the current value.
    void PlayForward() { Play(true); }

    void PlayReverse() { Play(false); }

    void ResetToBeginning();    // shows the first value; if the animation is playing, it starts again
    void Restart();             // plays forward from the beginning
    void Stop();

    // Restarts all animations of a group, forwards or backwards, on `object` and its descendants.
    static void PlayGroup(const Object* object, int group, bool isForward = true);

protected:
    void OnEnable() override;
    void OnDisable() override;

    // Sets the animated property. `share` is 0 for the value `from` and 1 for the value `to`; it leaves this range if the curve overshoots.
    virtual void Show(Object& target, float share) = 0;

private:
    void Play(bool isForward);
    void Set(float progress);
    void End();

    float _progress = 0;    // 0 to 1
    bool _isForward = true;
    ::Tween _tween;
};

template <class Value>
class ValueTween : public WidgetTween
{
public:
    Value from{}, to{};

protected:
    Value At(float share) const
    {
        if constexpr (std::is_same_v<Value, Colour>)
            return Mix(from, to, share);
        else
            return from + (to - from) * share;
    }
};

struct TweenAlpha : ValueTween<float>
{
protected:
    void Show(Object& target, float share) override;
};

struct TweenColour : ValueTween<Colour>
{
protected:
    void Show(Object& target, float share) override;
};

struct TweenWidth : ValueTween<float>
{
protected:
    void Show(Object& target, float share) override;
};

struct TweenHeight : ValueTween<float>
{
protected:
    void Show(Object& target, float share) override;
};

struct TweenScale : ValueTween<float>
{
protected:
    void Show(Object& target, float share) override;
};

struct TweenPosition : ValueTween<Vector3>
{
protected:
    void Show(Object& target, float share) override;
};

struct TweenRotation : ValueTween<Vector3>    // angles in degrees, more than 360 for several turns
{
protected:
    void Show(Object& target, float share) override;
};
