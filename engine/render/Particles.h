#pragma once

#include "engine/motion/Easing.h"
#include "engine/render/WorldDrawable.h"

// Sparks, petals, snow, smoke: many small pictures that are born, fly and fade. Told in layouts:
//
//     <Particles name="Sparks" sprite="icon_star" burst="12" life="0.4 0.9" speed="2 4" spread="60" gravity="6" size="0.1 0.2"/>
//
// They fly up along the object's y. Pairs are the least and the most; each one gets something between. Playing, stopping and pausing also
// holds for those below its object. When that is switched off, those that still fly fade where they are.
class Particles : public WorldDrawable
{
public:
    SpriteName sprite;              // none: soft spots of light
    bool isAdditive = false;        // brightens what is behind it
    std::vector<Colour> colours;    // one of them each; white when none is given

    float rate = 0;              // a second
    int burst = 0;               // at once, when it begins
    float duration = 1;          // seconds until no more come
    bool isLooping = false;      // then it begins anew
    bool playsAtOnce = true;     // whenever its object is switched on
    bool isPrewarmed = false;    // begins in full flight

    Vector2 life{1, 1};    // seconds
    Vector2 size{0.1f, 0.1f};
    Vector2 speed{1, 1};         // metres a second
    Vector2 spin{0, 0};          // degrees a second
    Vector3 area{0};             // where they are born: around its object, this wide
    float spread = 0;            // degrees away from straight up
    float gravity = 0;           // downwards; negative lets them rise
    Vector2 sway{0, 1};          // metres to the sides, and how often a second
    float groundFade = 0;        // metres over which mist comes out of the ground; 0 for what doesn't touch it
    bool staysBehind = false;    // when the object moves on

    Curve growth{{0, 1}, {1, 1}};                          // over its life, times its size
    Curve fading{{0, 0}, {0.1f, 1}, {0.6f, 1}, {1, 0}};    // its alpha

    void Play();    // from the beginning
    void Stop();    // those that fly still end well
    void Pause();
    void Resume();

    bool IsPlaying() const { return _isPlaying && !_isPaused; }    // also while the last ones fly

    bool IsPaused() const { return _isPaused; }

protected:
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;
    void OnDraw(WorldPainter& painter) const override;

private:
    template <class Act>
    void ForAll(Act act);
    void DrawOne(WorldPainter& painter, uint32_t number, double birth) const;
    glm::mat4x3 PlaceAt(double time) const;
    Task _fade();

    struct Place
    {
        double time;
        glm::mat4x3 matrix;
    };

    uint32_t _seed = 0;
    double _time = 0;    // since it began
    double _end = 0;     // when no more come
    bool _isPlaying = false;
    bool _isPaused = false;
    std::deque<Place> _places;    // where it was, for those that stay behind
    TaskHandle _fading;
    double _sinceOff = 0;    // seconds, while the last ones fade
    glm::mat4x3 _lastPlace{1};
};
