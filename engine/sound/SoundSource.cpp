#include "engine/sound/SoundSource.h"

#include "engine/base/Clock.h"
#include "engine/base/Content.h"
#include "engine/layout/Layout.h"
#include "engine/sound/Sounds.h"

LAYOUT(SoundSource, clip, volume, isLooping, debounceTime, Play, PlayOnce, Pause);

namespace
{
constexpr double pauseSeconds = 0.7;    // how long Pause takes to fade out, and the next Play to fade back in
}

bool ParseValue(std::string_view text, SoundName& value)
{
    value = text;
    return Content::Has("sounds/" + value + ".ogg") || Content::Has("music/" + value + ".ogg");
}

void SoundSource::Play()
{
    Mixer* device = Sounds::Device();
    if (_remaining > 0)
    {
        _endsAt = Clock::UnscaledTime() + std::exchange(_remaining, 0);
        if (device)
            device->Resume(_voice, pauseSeconds);
        return;
    }

    Stop();
    const Sounds::Sound& sound = Sounds::Find(clip);
    const bool isEndless = isLooping && sound.seconds > 0;
    _endsAt = isEndless ? std::numeric_limits<double>::infinity() : Clock::UnscaledTime() + sound.seconds;
    if (device)
        _voice = device->Play(sound.clip, volume, isLooping);
}

void SoundSource::PlayOnce()
{
    if (Clock::UnscaledTime() < _debouncedUntil)
        return;
    _debouncedUntil = Clock::UnscaledTime() + debounceTime;
    if (Mixer* device = Sounds::Device())
        device->Play(Sounds::Find(clip).clip, volume, false);
}

void SoundSource::Pause()
{
    if (!IsPlaying())
        return;
    _remaining = _endsAt - Clock::UnscaledTime();
    _endsAt = 0;
    if (Mixer* device = Sounds::Device())
        device->Pause(_voice, pauseSeconds);
}

void SoundSource::Stop(double seconds)
{
    _endsAt = _remaining = 0;
    if (Mixer* device = Sounds::Device(); device && _voice)
        device->Stop(std::exchange(_voice, 0), seconds);
}

void SoundSource::FadeTo(float newVolume, double seconds)
{
    volume = newVolume;
    if (Mixer* device = Sounds::Device(); device && _voice)
        device->Fade(_voice, volume, seconds);
}

bool SoundSource::IsPlaying() const
{
    return Clock::UnscaledTime() < _endsAt;
}

void SoundSource::OnDisable()
{
    Stop();
}
