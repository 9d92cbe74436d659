#pragma once

#include "engine/motion/BezierPath.h"
#include "engine/motion/Easing.h"
#include "engine/objects/Entity.h"

class Object;

// Animates a position, a size or another value over time. Most tweens are started with the functions of Tweenable, see below:
//
//     MoveTo({0, 0, 0}, 0.5).Ease(Easing::OutQuad);
//     counter->ScaleTo(1.2f, 0.1).OnEnd([this] { ShowReward(); });
//     Tween::Change(titleLabel, &Label::alpha, 0, 0.5);    fades the label out within half a second
//     co_await lid->RotateTo(90, 0.4);
//
// A tween starts from the target's current value, which it reads after its Delay, if any. It ends exactly at the given value, whatever the
// easing. If a task waits for the same number of seconds, the tween has ended by the time the task resumes. Tweens of inactive objects
// continue.
//
// A new tween immediately replaces an earlier one of the same property, even if the new one has a delay. OnEnd isn't called for a tween
// that is replaced, nor for one whose target is destroyed.
class Tween
{
public:
    Tween() = default;

    // Options. Without them, a tween is linear, starts immediately and follows the game's time scale. Each option returns the same tween.
    Tween Ease(Easing easing) const;
    Tween Ease(Curve curve) const;
    Tween Delay(double seconds) const;
    Tween InRealTime() const;                             // ignores the time scale
    Tween OnEnd(std::function<void()> callback) const;    // called once, even if the tween takes 0 seconds

    bool IsRunning() const;
    void Cancel(bool callsOnEnd = false) const;                              // the target keeps its current value
    static void CancelAll(const Object* object, bool callsOnEnd = false);    // includes tweens of its components, but not of its children

    // Animates a public field of a component. The field must consist of one to four floats, such as an alpha, a width or a colour.
    template <class Target, class Owner, class Field>
    static Tween Change(const Target& target, Field Owner::* field, std::type_identity_t<Field> to, double seconds)
    {
        static_assert(std::is_trivially_copyable_v<Field> && sizeof(Field) <= sizeof(Vector4) && alignof(Field) == alignof(float));
        Owner* owner = &*target;
        Vector4 end(0);
        std::memcpy(&end, &to, sizeof(Field));
        return ChangeNumbers(owner, reinterpret_cast<float*>(&(owner->*field)), sizeof(Field) / sizeof(float), end, seconds);
    }

    // Animates a number and passes its value to `step` each frame. Ends early if `owner` is destroyed. Never replaces another tween.
    static Tween Count(Entity* owner, float from, float to, double seconds, std::function<void(float)> step);

    // `co_await tween` waits until the tween has ended, for whatever reason.
    bool await_ready() const { return !IsRunning(); }

    void await_suspend(std::coroutine_handle<>) const;

    void await_resume() const {}

private:
    template <class Self>
    friend class Tweenable;

    explicit Tween(uint64_t id) : _id(id) {}

    static Tween ChangeNumbers(Entity* owner, float* numbers, size_t count, Vector4 to, double seconds);
    static Tween Move(Object* object, Vector3 position, int axes, double seconds);    // `axes` is a bit mask: 1 is x, 2 y, 4 z
    static Tween MoveInWorld(Object* object, Vector3 position, double seconds);
    static Tween MoveAlong(Object* object, BezierPath path, double seconds);
    static Tween Rotate(Object* object, Quaternion rotation, double seconds);
    static Tween Rotate(Object* object, Vector3 degrees, double seconds);
    static Tween Scale(Object* object, Vector3 scale, double seconds);

    uint64_t _id = 0;    // 0 for no tween
};

// Functions that start a tween on any object or component. Called on a component, they animate its object. Positions, scales and rotations
// are relative to the parent object; only MoveInWorldTo and MoveAlong use world space.
template <class Self>
class Tweenable
{
public:
    Tween MoveTo(Vector3 position, double seconds) { return Tween::Move(TweenTarget(), position, 7, seconds); }

    Tween MoveXTo(float x, double seconds) { return Tween::Move(TweenTarget(), Vector3(x), 1, seconds); }

    Tween MoveYTo(float y, double seconds) { return Tween::Move(TweenTarget(), Vector3(y), 2, seconds); }

    Tween MoveInWorldTo(Vector3 position, double seconds) { return Tween::MoveInWorld(TweenTarget(), position, seconds); }

    Tween MoveAlong(BezierPath path, double seconds) { return Tween::MoveAlong(TweenTarget(), std::move(path), seconds); }

    Tween ScaleTo(Vector3 scale, double seconds) { return Tween::Scale(TweenTarget(), scale, seconds); }

    Tween ScaleTo(float scale, double seconds) { return Tween::Scale(TweenTarget(), Vector3(scale), seconds); }

    // Rotate the object the shorter way round, so never by more than 180°. A single angle rotates about the z axis, which suits widgets.
    Tween RotateTo(Quaternion rotation, double seconds) { return Tween::Rotate(TweenTarget(), rotation, seconds); }

    Tween RotateTo(Vector3 degrees, double seconds) { return Tween::Rotate(TweenTarget(), degrees, seconds); }

    Tween RotateTo(float degrees, double seconds) { return Tween::Rotate(TweenTarget(), Vector3(0, 0, degrees), seconds); }

private:
    Object* TweenTarget()
    {
        if constexpr (std::is_same_v<Self, Object>)
            return static_cast<Self*>(this);
        else
            return static_cast<Self*>(this)->Owner();
    }
};
