#pragma once

#include "engine/motion/BezierPath.h"
#include "engine/motion/Easing.h"
#include "engine/objects/Entity.h"

class Object;

// A change over time that has begun. Objects and components begin them, see Tweenable below:
//
//     MoveTo({0, 0, 0}, 0.5).Ease(Easing::OutQuad);
//     counter->ScaleTo(1.2f, 0.1).OnEnd([this] { ShowReward(); });
//     Tween::Change(titleLabel, &Label::alpha, 0, 1);
//     co_await lid->RotateTo(90, 0.4);
//
// It starts where the thing is then and ends exactly where it was told to, before tasks that have waited as long go on. Of two on the
// same property the later one wins. It ends silently with what it moves.
class Tween
{
public:
    Tween() = default;

    // How it goes; what isn't said is linear, at once and in the game's own time.
    Tween Ease(Easing easing) const;
    Tween Ease(Curve curve) const;
    Tween Delay(double seconds) const;
    Tween InRealTime() const;                            // whatever the time scale is
    Tween OnEnd(std::function<void()> endStep) const;    // once, also after a length of 0

    bool IsRunning() const;
    void Cancel(bool runsEndStep = false) const;    // leaves the thing where it is
    static void CancelAll(const Object* object, bool runsEndSteps = false);

    // Any public field made of one to four numbers: an alpha, a colour, a width.
    template <class Target, class Owner, class Field>
    static Tween Change(const Target& target, Field Owner::* field, std::type_identity_t<Field> to, double seconds)
    {
        static_assert(std::is_trivially_copyable_v<Field> && sizeof(Field) <= sizeof(Vector4) && alignof(Field) == alignof(float));
        Owner* owner = &*target;
        Vector4 end(0);
        std::memcpy(&end, &to, sizeof(Field));
        return ChangeNumbers(owner, reinterpret_cast<float*>(&(owner->*field)), sizeof(Field) / sizeof(float), end, seconds);
    }

    // Any number: `step` is told its value each frame. It ends with its owner.
    static Tween Count(Entity* owner, float from, float to, double seconds, std::function<void(float)> step);

    // `co_await tween` goes on when it has ended, however that came.
    bool await_ready() const { return !IsRunning(); }

    void await_suspend(std::coroutine_handle<>) const;

    void await_resume() const {}

private:
    template <class Self>
    friend class Tweenable;

    explicit Tween(uint64_t id) : _id(id) {}

    static Tween ChangeNumbers(Entity* owner, float* numbers, size_t count, Vector4 to, double seconds);
    static Tween Move(Object* object, Vector3 position, int axes, double seconds);
    static Tween MoveInWorld(Object* object, Vector3 position, double seconds);
    static Tween MoveAlong(Object* object, BezierPath path, double seconds);
    static Tween Rotate(Object* object, Quaternion rotation, double seconds);
    static Tween Rotate(Object* object, Vector3 degrees, double seconds);
    static Tween Scale(Object* object, Vector3 scale, double seconds);

    uint64_t _id = 0;
};

// What every object can do over time; a component does it to its object. All but two of them count from the parent.
template <class Self>
class Tweenable
{
public:
    Tween MoveTo(Vector3 position, double seconds) { return Tween::Move(It(), position, 7, seconds); }

    Tween MoveXTo(float x, double seconds) { return Tween::Move(It(), Vector3(x), 1, seconds); }

    Tween MoveYTo(float y, double seconds) { return Tween::Move(It(), Vector3(y), 2, seconds); }

    Tween MoveInWorldTo(Vector3 position, double seconds) { return Tween::MoveInWorld(It(), position, seconds); }

    Tween MoveAlong(BezierPath path, double seconds) { return Tween::MoveAlong(It(), std::move(path), seconds); }    // in the world

    Tween ScaleTo(Vector3 scale, double seconds) { return Tween::Scale(It(), scale, seconds); }

    Tween ScaleTo(float scale, double seconds) { return Tween::Scale(It(), Vector3(scale), seconds); }

    // The short way round
    Tween RotateTo(Quaternion rotation, double seconds) { return Tween::Rotate(It(), rotation, seconds); }

    Tween RotateTo(Vector3 degrees, double seconds) { return Tween::Rotate(It(), degrees, seconds); }

    Tween RotateTo(float degrees, double seconds) { return Tween::Rotate(It(), Vector3(0, 0, degrees), seconds); }

private:
    Object* It()
    {
        if constexpr (std::is_same_v<Self, Object>)
            return static_cast<Self*>(this);
        else
            return static_cast<Self*>(this)->Owner();
    }
};
