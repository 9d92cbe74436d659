#pragma once

#include "engine/objects/Object.h"
#include "engine/sound/Mixer.h"

// The name of a clip: "BGM1" for music/BGM1.ogg, "sfx_upgrade" for sounds/sfx_upgrade.ogg.
struct SoundName : std::string
{
    static constexpr std::string_view Expected = "a piece in content/music, or a sound in content/sounds";

    using std::string::operator=;
};

bool ParseValue(std::string_view text, SoundName& value);    // returns false if there is no such sound, so that the build reports it

// A sound that an object can play:
//
//     <SoundSource id="upgradeSound" clip="sfx_upgrade"/>
//     <SoundSource id="bgm_observation_mode" clip="Observation" isLooping="true" volume="0.7"/>
//
// It also plays if the player has switched sounds or music off, so callers must check these settings first, as SoundManager does.
// Without a sound device, nothing is heard, but IsPlaying still works.
class SoundSource : public Component
{
public:
    SoundName clip;
    float volume = 1;
    bool isLooping = false;

    // Debounces PlayOnce: for this many seconds after a call, further calls are ignored. Otherwise, several calls at once would add up to
    // one very loud sound.
    float debounceTime = 0.05f;

    void Play();                      // plays from the start, or from where the sound was paused
    void PlayOnce();                  // plays on top of what is already playing; Pause, Stop and IsPlaying ignore this sound
    void Pause();                     // fades out; the next call to Play continues where the sound stopped
    void Stop(double seconds = 0);    // fades out over `seconds`

    // Fades to a new volume, and stores it in `volume`, so that sounds played later have the same volume.
    void FadeTo(float newVolume, double seconds);

    bool IsPlaying() const;    // false while paused

protected:
    void OnDisable() override;

private:
    Mixer::Voice _voice = 0;
    double _endsAt = 0;            // in Clock::UnscaledTime; infinity if looping, 0 if stopped or paused
    double _remaining = 0;         // while paused: seconds until the end; otherwise 0
    double _debouncedUntil = 0;    // in Clock::UnscaledTime
};
