#include "engine/render/Particles.h"

#include "engine/base/Clock.h"
#include "engine/base/ResetOnRestart.h"
#include "engine/render/Renderer.h"
#include "engine/render/WorldPainter.h"

LAYOUT(Particles, sprite, isAdditive, colours, rate, burst, duration, isLooping, playsAtOnce, isPrewarmed, life, size, speed, spin, area,
       spread, gravity, sway, groundFade, staysBehind, growth, fading, Play, Stop, Pause, Resume);

namespace
{
constexpr double fadingTime = 0.4;    // seconds that particles in flight take to fade out once their object is deactivated

ResetOnRestart<uint32_t> nextSeed;

// A random number generator, seeded with a particle's number. It returns the same values in every frame, so particles needn't be stored.
class ParticleRandom
{
public:
    explicit ParticleRandom(uint32_t seed) : _state(seed * 747796405u + 2891336453u) {}

    float Next()    // returns a random number from 0 to just below 1
    {
        _state = _state * 747796405u + 2891336453u;
        const uint32_t word = ((_state >> ((_state >> 28) + 4)) ^ _state) * 277803737u;
        return static_cast<float>((word >> 22 ^ word) & 0xFFFFFF) / 0x1000000;
    }

    float Between(Vector2 range) { return glm::mix(range.x, range.y, Next()); }

private:
    uint32_t _state;
};
}

template <class Act>
void Particles::ForAll(Act act)
{
    for (Particles* one : Owner()->GetComponentsInChildren<Particles>(true))
        act(*one);
}

void Particles::Play()
{
    ForAll(
        [](Particles& one)
        {
            one._time = one.isPrewarmed ? one.life.y : 0;
            one._end = one.isLooping ? std::numeric_limits<double>::infinity() : one.duration;
            one._isPlaying = true;
            one._seed = *nextSeed += 0x9E3779B9;
            one._isPaused = false;
            one._poses.clear();
        });
}

void Particles::Stop()
{
    ForAll([](Particles& one) { one._end = std::min(one._end, one._time); });
}

void Particles::Pause()
{
    ForAll([](Particles& one) { one._isPaused = one._isPlaying; });
}

void Particles::Resume()
{
    ForAll([](Particles& one) { one._isPaused = false; });
}

void Particles::OnEnable()
{
    _fading.Kill();
    _sinceDisabled = 0;
    WorldDrawable::OnEnable();
    if (playsAtOnce)
        Play();
}

void Particles::OnDisable()
{
    _lastPose = Owner()->WorldMatrix();
    _fading = Run(_fade());
}

// Waits until the particles have faded out, then removes this component from WorldPainter. The removal is left to the destructor of
// `drawable`, so that it also happens if the task is killed or the object is destroyed.
Task Particles::_fade()
{
    const std::unique_ptr<Particles, void (*)(Particles*)> drawable(this, [](Particles* one) { one->WorldDrawable::OnDisable(); });
    for (; _isPlaying && _sinceDisabled < fadingTime; _sinceDisabled += Clock::DeltaTime())
        co_await NextFrame();
}

void Particles::OnUpdate()
{
    if (!IsPlaying())
        return;

    _time += Clock::DeltaTime();
    _isPlaying = _time < _end + life.y;
    if (!staysBehind || !Renderer::IsOpen())
        return;
    _poses.push_back({_time, Owner()->WorldMatrix()});
    while (_poses.size() > 1 && _poses[1].time < _time - life.y)
        _poses.pop_front();
}

// Returns the transform of a particle emitted at `time`: the object's transform at that time if `staysBehind` is set, otherwise the
// object's latest transform.
glm::mat4x3 Particles::PoseAt(double time) const
{
    const auto later = std::ranges::lower_bound(_poses, time, {}, &Pose::time);
    if (staysBehind && later != _poses.end())
        return later->matrix;
    return _fading.IsRunning() ? _lastPose : Owner()->WorldMatrix();
}

void Particles::OnDraw(WorldPainter& painter) const
{
    if (!_isPlaying)
        return;

    painter.SetAdditive(isAdditive);
    painter.SetGroundFade(groundFade);
    const double last = std::min(_time, _end), first = std::max(_time - life.y, 0.0);
    if (rate > 0)
        for (auto number = static_cast<int64_t>(std::ceil(first * rate)); number / rate < last; ++number)
            DrawOne(painter, static_cast<uint32_t>(number) * 2, number / rate);
    if (burst > 0)
        for (auto round = static_cast<int64_t>(first / duration); round * duration < last; ++round)
            for (int number = 0; number < burst; ++number)
                DrawOne(painter, static_cast<uint32_t>(round * burst + number) * 2 + 1, round * duration);
}

// Draws one particle. `number` seeds its random values, and `birth` is the value of _time when it was emitted.
void Particles::DrawOne(WorldPainter& painter, uint32_t number, double birth) const
{
    ParticleRandom random(number + _seed);
    const auto age = static_cast<float>(_time + _sinceDisabled - birth);
    const float lifetime = random.Between(life), progress = age / lifetime;
    if (progress >= 1 || age < 0)
        return;

    const Vector3 start = Vector3(random.Next() - 0.5f, random.Next() - 0.5f, random.Next() - 0.5f) * area;
    const float tilt = glm::radians(spread) * std::sqrt(random.Next()), heading = random.Next() * 2 * glm::pi<float>();
    const Vector3 direction(std::sin(tilt) * std::cos(heading), std::cos(tilt), std::sin(tilt) * std::sin(heading));
    const glm::mat4x3 pose = PoseAt(birth);
    const float scale = glm::length(pose[0]);
    const float swing = sway.x * std::sin((age * sway.y + random.Next()) * 2 * glm::pi<float>());
    Vector3 middle =
        pose * Vector4(start + direction * (random.Between(speed) * age) + Vector3(swing, 0, swing * (random.Next() - 0.5f)), 1);
    middle.y -= gravity * scale * age * age / 2;

    Colour colour = colours.empty() ? Colour() : colours[static_cast<size_t>(random.Next() * static_cast<float>(colours.size()))];
    colour.alpha *= fading.At(progress) * static_cast<float>(1 - _sinceDisabled / fadingTime);
    const float wide = random.Between(size) * growth.At(progress) * scale;
    const float turn = spin == Vector2(0) ? 0 : random.Next() * 360 + random.Between(spin) * age;
    if (sprite.empty())
        painter.DrawSpot(middle, wide, colour);
    else
        painter.DrawSprite(sprite, middle, Vector2(wide), colour, turn);
}
