#pragma once

#include "engine/motion/Easing.h"
#include "engine/render/WorldDrawable.h"

// A particle system, such as sparks, petals, snow or smoke. Layouts describe it like this:
//
//     <Particles name="Sparks" sprite="icon_star" burst="12" life="0.4 0.9" speed="2 4" spread="60" gravity="6" size="0.1 0.2"/>
//
// Particles fly along the object's y axis. `life`, `size`, `speed` and `spin` are ranges, from which each particle gets random values.
// Lengths are in local units: metres in the world, canvas units in a ModelViewport.
// Play, Stop, Pause and Resume also apply to all particle systems on the object's descendants.
// When the object is deactivated, particles in flight fade out where they are.
class Particles : public WorldDrawable
{
public:
    SpriteName sprite;              // image of each particle; if empty, particles are soft round dots
    bool isAdditive = false;        // additive blending: particles brighten what is behind them
    std::vector<Colour> colours;    // each particle gets one of these at random; if empty, all are white

    float rate = 0;              // number of particles emitted per second
    int burst = 0;               // number of particles that Play emits all at once; if looping, again every `duration` seconds
    float duration = 1;          // seconds for which particles are emitted; if looping, seconds between bursts
    bool isLooping = false;      // keeps emitting until Stop is called
    bool playsAtOnce = true;     // calls Play whenever the object becomes active
    bool isPrewarmed = false;    // Play begins with particles already in flight, as if it had been called earlier

    Vector2 life{1, 1};          // lifetime of a particle, in seconds
    Vector2 size{0.1f, 0.1f};    // diameter of a dot, or side length of a sprite
    Vector2 speed{1, 1};         // units per second
    Vector2 spin{0, 0};          // degrees per second, anticlockwise; if not 0, each particle also starts at a random angle
    Vector3 area{0};             // particles start at random points in a box of this size around the object
    float spread = 0;            // maximum angle between a particle's direction and the y axis, in degrees
    float gravity = 0;           // downward acceleration, in units per second²; negative values make particles rise
    Vector2 sway{0, 1};          // sideways oscillation: amplitude, and cycles per second
    float groundFade = 0;        // for mist: below this height in metres, particles fade out towards the ground; 0 switches this off
    bool staysBehind = false;    // particles in flight don't follow the object when it moves

    Curve growth{{0, 1}, {1, 1}};                          // size factor over a particle's lifetime, which runs from 0 to 1
    Curve fading{{0, 0}, {0.1f, 1}, {0.6f, 1}, {1, 0}};    // alpha factor over a particle's lifetime, which runs from 0 to 1

    void Play();    // starts from the beginning
    void Stop();    // stops emitting; particles in flight live out their lifetime
    void Pause();
    void Resume();

    bool IsPlaying() const { return _isPlaying && !_isPaused; }    // returns true until the last particle is gone, except while paused

    bool IsPaused() const { return _isPaused; }

protected:
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;
    void OnDraw(WorldPainter& painter) const override;

private:
    template <class Act>
    void ForAll(Act act);    // calls `act` for each particle system on this object and its descendants
    void DrawOne(WorldPainter& painter, uint32_t number, double birth) const;
    glm::mat4x3 PoseAt(double time) const;
    Task _fade();

    struct Pose
    {
        double time;
        glm::mat4x3 matrix;
    };

    uint32_t _seed = 0;
    double _time = 0;    // seconds since Play
    double _end = 0;     // value of _time at which emission ends
    bool _isPlaying = false;
    bool _isPaused = false;
    std::deque<Pose> _poses;      // the object's recent transforms, oldest first; empty unless `staysBehind` is set
    TaskHandle _fading;           // the _fade task, while it is running
    double _sinceDisabled = 0;    // seconds for which the particles have been fading out; 0 while the object is active
    glm::mat4x3 _lastPose{1};     // the object's transform when it was deactivated
};
