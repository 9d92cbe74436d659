#include "engine/motion/Tween.h"

#include "engine/base/Clock.h"
#include "engine/base/ResetOnRestart.h"
#include "engine/objects/World.h"

namespace
{
enum class Kind : uint8_t
{
    Move,
    MoveInWorld,
    MoveAlong,
    Rotate,
    Scale,
    Numbers,
    Count
};

constexpr int AllAxes = 7;    // one bit per axis

// The fields of a Motion that only some tweens need.
struct Extras
{
    Curve curve;                        // if not empty, replaces the easing
    std::optional<BezierPath> path;     // for Kind::MoveAlong
    std::function<void(float)> step;    // for Kind::Count
    std::function<void()> onEnd;
};

// The state of a tween. The class Tween holds only the id.
struct Motion
{
    uint64_t id = 0;
    double begin = 0;    // when the delay is over, as a value of Clock::Time or, if isInRealTime is set, of Clock::UnscaledTime
    double end = 0;
    Ref<Entity> target;
    float* numbers = nullptr;    // for Kind::Numbers: the animated field of the target
    Vector4 from{0};             // the value at the start, read when the delay is over
    Vector4 to{0};
    Kind kind{};
    uint8_t parts = 0;    // bit mask of the axes that move; for Kind::Numbers, how many floats the field has
    Easing easing = Easing::Linear;
    bool hasBegun = false;
    bool isInRealTime = false;
    bool isOver = false;
    float perSecond = 0;    // 1 divided by the duration in seconds
    std::unique_ptr<Extras> extras;

    bool IsRunning() const { return !isOver && target; }

    bool IsOn(const Object& object) const
    {
        const auto* component = kind == Kind::Numbers || kind == Kind::Count ? dynamic_cast<const Component*>(target.Get()) : nullptr;
        return target == &object || (component && component->Owner() == &object);
    }

    float Progress(double now) const
    {
        const float share = static_cast<float>(now - begin) * perSecond;
        return extras && !extras->curve.Keys().empty() ? extras->curve.At(share) : Ease(easing, share);
    }

    Extras& NeedExtras()
    {
        if (!extras)
            extras = std::make_unique<Extras>();
        return *extras;
    }
};

struct Motions
{
    std::vector<Motion> all;    // in the order they were started, and therefore sorted by id
    uint64_t lastId = 0;

    // Explicitly move-only. Otherwise, ResetOnRestart would treat it as copyable and fail to compile.
    Motions() = default;
    Motions(Motions&&) = default;
    Motions& operator=(Motions&&) = default;
};

ResetOnRestart<Motions> motions;

// Returns `nullptr` if the tween has ended.
Motion* Find(uint64_t id)
{
    std::vector<Motion>& all = motions->all;
    if (all.empty() || id == 0)
        return nullptr;
    const auto found = all.back().id == id ? all.end() - 1 : std::ranges::lower_bound(all, id, {}, &Motion::id);
    return found != all.end() && found->id == id && found->IsRunning() ? &*found : nullptr;
}

bool IsMove(Kind kind)
{
    return kind <= Kind::MoveAlong;
}

// Ends an earlier tween if a later one changes the same property. An earlier tween of Kind::Move continues on the axes that the later one
// doesn't move.
void Replace(Motion& earlier, const Motion& later)
{
    if (IsMove(later.kind) && IsMove(earlier.kind))
    {
        earlier.parts = earlier.kind == Kind::Move ? earlier.parts & ~later.parts : 0;
        earlier.isOver = earlier.parts == 0;
    }
    else if (later.kind == earlier.kind && later.numbers == earlier.numbers && later.kind != Kind::Count)
        earlier.isOver = true;
}

Motion& Begin(Entity* target, Kind kind, int parts, Vector4 to, double seconds, float* numbers = nullptr)
{
    Motion motion;
    motion.id = ++motions->lastId;
    motion.begin = Clock::Time();
    motion.end = motion.begin + std::max(seconds, 0.0);
    motion.perSecond = static_cast<float>(1 / std::max(seconds, 1e-6));
    motion.target = target;
    motion.numbers = numbers;
    motion.to = to;
    motion.kind = kind;
    motion.parts = static_cast<uint8_t>(parts);
    for (Motion& earlier : motions->all)
        if (earlier.target == target)
            Replace(earlier, motion);
    return motions->all.emplace_back(std::move(motion));
}

Vector4 Pack(Quaternion rotation)
{
    return {rotation.x, rotation.y, rotation.z, rotation.w};
}

Quaternion Unpack(Vector4 rotation)
{
    return {rotation.w, rotation.x, rotation.y, rotation.z};
}

// Returns the current value of the animated property.
Vector4 Read(const Motion& motion, const Object* object)
{
    Vector4 numbers = motion.from;
    switch (motion.kind)
    {
    case Kind::Move:
        return Vector4(object->LocalPosition(), 0);
    case Kind::MoveInWorld:
        return Vector4(object->Position(), 0);
    case Kind::Rotate:
        return Pack(object->LocalRotation());
    case Kind::Scale:
        return Vector4(object->LocalScale(), 0);
    case Kind::Numbers:
        std::memcpy(&numbers, motion.numbers, motion.parts * sizeof(float));
        return numbers;
    default:
        return numbers;
    }
}

// Returns `position`, but with the coordinates along `axes` taken from `moved`.
Vector3 MixAxes(Vector3 position, Vector3 moved, int axes)
{
    for (int axis = 0; axis < 3; ++axis)
        if (axes & 1 << axis)
            position[axis] = moved[axis];
    return position;
}

// Sets the animated property. Always inlined, because it runs for thousands of tweens per frame.
[[gnu::always_inline]] inline void Write(const Motion& motion, Object* object, float progress)
{
    const bool isAtEnd = progress == 1;
    const Vector4 value = isAtEnd ? motion.to : motion.from + (motion.to - motion.from) * progress;
    switch (motion.kind)
    {
    case Kind::Move:
        object->SetLocalPosition(motion.parts == AllAxes ? Vector3(value) : MixAxes(object->LocalPosition(), value, motion.parts));
        break;
    case Kind::MoveInWorld:
        object->SetPosition(value);
        break;
    case Kind::MoveAlong:
        object->SetPosition(motion.extras->path->At(progress));
        break;
    case Kind::Rotate:
        object->SetLocalRotation(Unpack(isAtEnd ? motion.to : Pack(glm::slerp(Unpack(motion.from), Unpack(motion.to), progress))));
        break;
    case Kind::Scale:
        object->SetLocalScale(Vector3(value));
        break;
    case Kind::Numbers:
        std::copy_n(std::array{value.x, value.y, value.z, value.w}.data(), motion.parts, motion.numbers);
        break;
    case Kind::Count:
        World::Guard([&step = motion.extras->step, number = value.x] { step(number); });
    }
}

void End(Motion& motion, bool callsOnEnd)
{
    const bool wasRunning = motion.IsRunning();
    motion.isOver = true;
    if (callsOnEnd && wasRunning && motion.extras && motion.extras->onEnd)
        World::Guard(std::exchange(motion.extras->onEnd, {}));
}

// Advances all tweens by one frame. Their callbacks may start and cancel tweens; new ones begin in the next frame.
void RunAll()
{
    const double time = Clock::Time(), realTime = Clock::UnscaledTime();
    std::vector<Motion>& all = motions->all;
    bool isAnyOver = false;
    for (size_t index = 0, count = all.size(); index < count; ++index)
    {
        Motion& motion = all[index];
        const double now = motion.isInRealTime ? realTime : time;
        Entity* target = motion.isOver ? nullptr : motion.target.Get();
        if (!target)
        {
            isAnyOver = true;
            continue;
        }
        if (now < motion.begin)
            continue;

        Object* object = motion.kind < Kind::Numbers ? static_cast<Object*>(target) : nullptr;
        if (!std::exchange(motion.hasBegun, true))
            motion.from = Read(motion, object);
        if (now < motion.end)
        {
            Write(motion, object, motion.Progress(now));
            continue;
        }
        Write(motion, object, 1);
        // Don't use `motion` here: if Write has called a function that started a tween, `all` may have been reallocated.
        End(all[index], true);
        isAnyOver = true;
    }
    if (isAnyOver)
        std::erase_if(all, [](const Motion& motion) { return !motion.IsRunning(); });
}

const bool isHooked = (World::AddHook(World::Pass::Tweens, RunAll), true);
}

Tween Tween::Ease(Easing easing) const
{
    if (Motion* motion = Find(_id))
        motion->easing = easing;
    return *this;
}

Tween Tween::Ease(Curve curve) const
{
    if (Motion* motion = Find(_id))
        motion->NeedExtras().curve = std::move(curve);
    return *this;
}

Tween Tween::Delay(double seconds) const
{
    if (Motion* motion = Find(_id))
    {
        motion->begin += seconds;
        motion->end += seconds;
    }
    return *this;
}

Tween Tween::InRealTime() const
{
    if (Motion* motion = Find(_id); motion && !std::exchange(motion->isInRealTime, true))
    {
        const double difference = Clock::UnscaledTime() - Clock::Time();
        motion->begin += difference;
        motion->end += difference;
    }
    return *this;
}

Tween Tween::OnEnd(std::function<void()> callback) const
{
    if (Motion* motion = Find(_id))
        motion->NeedExtras().onEnd = std::move(callback);
    return *this;
}

bool Tween::IsRunning() const
{
    return Find(_id) != nullptr;
}

void Tween::Cancel(bool callsOnEnd) const
{
    if (Motion* motion = Find(_id))
        End(*motion, callsOnEnd);
}

void Tween::CancelAll(const Object* object, bool callsOnEnd)
{
    std::vector<Tween> ending;
    for (const Motion& motion : motions->all)
        if (motion.IsRunning() && motion.IsOn(*object))
            ending.push_back(Tween(motion.id));
    for (const Tween tween : ending)
        tween.Cancel(callsOnEnd);
}

void Tween::await_suspend(std::coroutine_handle<>) const
{
    WaitForCondition([](const void* tween) { return !static_cast<const Tween*>(tween)->IsRunning(); }, this);
}

// --- starting tweens ---

Tween Tween::Move(Object* object, Vector3 position, int axes, double seconds)
{
    return Tween(Begin(object, Kind::Move, axes, Vector4(position, 0), seconds).id);
}

Tween Tween::MoveInWorld(Object* object, Vector3 position, double seconds)
{
    return Tween(Begin(object, Kind::MoveInWorld, AllAxes, Vector4(position, 0), seconds).id);
}

Tween Tween::MoveAlong(Object* object, BezierPath path, double seconds)
{
    Motion& motion = Begin(object, Kind::MoveAlong, AllAxes, {}, seconds);
    motion.NeedExtras().path = std::move(path);
    return Tween(motion.id);
}

Tween Tween::Rotate(Object* object, Quaternion rotation, double seconds)
{
    return Tween(Begin(object, Kind::Rotate, AllAxes, Pack(rotation), seconds).id);
}

Tween Tween::Rotate(Object* object, Vector3 degrees, double seconds)
{
    return Rotate(object, FromAngles(degrees), seconds);
}

Tween Tween::Scale(Object* object, Vector3 scale, double seconds)
{
    return Tween(Begin(object, Kind::Scale, AllAxes, Vector4(scale, 0), seconds).id);
}

Tween Tween::ChangeNumbers(Entity* owner, float* numbers, size_t count, Vector4 to, double seconds)
{
    return Tween(Begin(owner, Kind::Numbers, static_cast<int>(count), to, seconds, numbers).id);
}

Tween Tween::Count(Entity* owner, float from, float to, double seconds, std::function<void(float)> step)
{
    Motion& motion = Begin(owner, Kind::Count, 1, Vector4(to), seconds);
    motion.from = Vector4(from);
    motion.NeedExtras().step = std::move(step);
    return Tween(motion.id);
}
