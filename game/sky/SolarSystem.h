#pragma once

#include "engine/base/Clock.h"
#include "game/sky/PlanetRenderer.h"

// The clock of the planets, the Sun and the Moon. It shows tonight, unless a time was set, and places them anew once a minute.
class SolarSystem : public Component
{
public:
    NESTED_ENUM(TimeFactor, Equal, Minute, Hour, Day, Month, Year)    // what passes in the sky in a second; Equal is a second

    std::string initTime;    // "2019-07-01 21:30:00", universal time; empty for now
    TimeFactor timeFactor{};
    double radius = 500;
    double scaleFactor = 1;
    bool paused = true;
    bool resetInitTime = false;                          // begins at initTime again
    float updateDuration = 60;                           // seconds
    std::vector<Ref<PlanetRenderer>> planetRenderers;    // in the order of PlanetType

    PlanetRenderer* GetPlanetRenderer(std::string_view planetId) const;
    double GetAppendTime(float seconds) const;    // days

    double JulianDay() const { return _julianDay; }

    Ticks Moment() const;         // universal time
    void Show(bool isPresent);    // the bodies as they stand this moment, or as they do tonight

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnPause(bool isPaused) override;

private:
    void TakeInitTime();
    double Shown() const;
    void PlaceBodies();
    void ShowJourneys();

    double _julianDay = 0;
    bool _isPresent = false;
    float _accumulated = 0;    // seconds since the last update
    bool _updated = false;
};
