#pragma once

#include "engine/ui/Sprite.h"

// A motion that the layout describes and the class starts. It moves the element in which it stands:
//
//     <Sprite id="glow" name="img_glow">
//         <TweenAlpha id="glowFade" from="0" to="1" duration="0.5" group="1"/>
//         <TweenScale from="0.6" to="1" duration="0.6" curve="0 0, 0.4 1.14, 0.7 0.92, 1 1" isPlaying="true"/>
//     </Sprite>
//
//     glowFade->Restart();
//     WidgetTween::PlayGroup(Owner(), 1);
//
// It runs in real time, also while the game stands still.
class WidgetTween : public Component
{
public:
    NESTED_ENUM(Repeat, Once, Loop, PingPong)

    float duration = 1;
    float delay = 0;
    ::Easing easing = ::Easing::Linear;
    ::Curve curve;    // in place of the easing
    Repeat repeat = Repeat::Once;
    int group = 0;
    bool isPlaying = false;    // in layouts: begins by itself
    Action onFinished;

    void PlayForward() { Play(true); }

    void PlayReverse() { Play(false); }    // from where it is

    void ResetToBeginning();    // shows its first value, and goes on if it was playing
    void Restart();             // from its beginning, forward
    void Stop();

    static void PlayGroup(const Object* object, int group,
                          bool isForward = true);    // all of the group, here and below, from their beginning

protected:
    void OnEnable() override;
    void OnDisable() override;
    virtual void Show(Object& target, float share) = 0;    // may go beyond 0 and 1

private:
    void Play(bool isForward);
    void Set(float progress);
    void End();

    float _progress = 0;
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

struct TweenRotation : ValueTween<Vector3>    // degrees; any number of turns
{
protected:
    void Show(Object& target, float share) override;
};
