#pragma once

#include "engine/objects/Object.h"
#include "engine/sound/Mixer.h"

// What a layout may say as sound: one that there is.
struct SoundName : std::string
{
    using std::string::operator=;
};

bool ParseValue(std::string_view text, SoundName& value);    // false for an unknown one

// Something that can sound:
//
//     <SoundSource id="upgradeSound" clip="sfx_upgrade"/>
//     <SoundSource id="bgm_observation_mode" clip="Observation" isLooping="true" volume="0.7"/>
//
// It knows whether it plays also where nobody hears it.
class SoundSource : public Component
{
public:
    SoundName clip;
    float volume = 1;
    bool isLooping = false;
    float debounceTime =
        0.05f;    // seconds in which PlayOnce does not sound again: what several ask for at once sounds once, and no louder

    void Play();                      // from the start, or from where it was paused
    void PlayOnce();                  // on its own, over whatever it plays already
    void Pause();                     // it fades and keeps its place
    void Stop(double seconds = 0);    // after fading for that long
    void FadeTo(float newVolume, double seconds);

    bool IsPlaying() const;    // not while it is paused

protected:
    void OnDisable() override;

private:
    Mixer::Voice _voice = 0;
    double _endsAt = 0;       // by the time played
    double _remaining = 0;    // while it is paused
    double _restsUntil = 0;
};
