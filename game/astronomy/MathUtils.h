#pragma once

#include "engine/Std.h"

// Angles and places of the sky.
namespace MathUtils
{
struct M
{
    static constexpr double DEG2RAD = 0.017453292519943295;
    static constexpr double RAD2DEG = 57.29577951308232;

    // Whole hours or degrees, whole minutes, seconds. Hours are first brought into 0..24.
    static std::array<double, 3> HoursToHMS(double hours);
    static std::array<double, 3> DegreesToHMS(double deg);
};

struct DegreesAngle
{
    double degrees = 0;
    double THRESHOLD = 0.0927777;    // what Equals lets pass

    DegreesAngle() = default;

    explicit DegreesAngle(double degrees) : degrees(degrees) {}

    DegreesAngle(long degrees, long min, double sec);    // the sign of the degrees is that of the whole angle

    static DegreesAngle FromDecimalTo0To360Range(double deg);

    DegreesAngle To0To360Range() const { return FromDecimalTo0To360Range(degrees); }

    double Get() const { return degrees; }

    long Degrees() const;
    long Minutes() const;
    double Seconds() const;

    bool Equals(const DegreesAngle& other) const;
    int GetHashCode() const;
    std::string ToString() const;    // 05º 30' 45.00"
    void Log() const;
};

struct HourAngle
{
    double hours = 0;
    double THRESHOLD = 0.00918519;

    HourAngle() = default;
    explicit HourAngle(double hours);    // brought into 0..24
    HourAngle(long hour, long min, double sec);

    static HourAngle FromDecimalDegrees(double deg);
    static HourAngle FromDecimal(double hours);

    double Get() const { return hours; }

    double ToDecimalDegrees() const { return hours * 15; }

    long Hours() const;
    long Minutes() const;
    double Seconds() const;

    bool Equals(const HourAngle& other) const;
    int GetHashCode() const;
    std::string ToString() const;    // 05h 30m 45.00s
    void Log() const;
};

// Right is x, up y, ahead z.
struct Vec3D
{
    double x = 0, y = 0, z = 0;

    double Length() const;

    // Degrees: angleX turns from z towards x, angleY rises towards y.
    static Vec3D PolarToRectangular(double angleX, double angleY);

    std::string ToString() const;
    void Log() const;
};

struct EquatorialCoords
{
    HourAngle RA;
    DegreesAngle Declination;

    Vec3D ToRectangular() const { return Vec3D::PolarToRectangular(RA.ToDecimalDegrees(), Declination.degrees); }

    bool Equals(const EquatorialCoords& other) const;
    bool EqualsThreshold(const EquatorialCoords& eq, double threshold) const;    // degrees
    int GetHashCode() const;
    std::string ToString() const;
};

struct LocalCoords
{
    DegreesAngle Azimuth;    // from the north over the east
    DegreesAngle Altitude;

    Vec3D ToRectangular() const { return Vec3D::PolarToRectangular(Azimuth.degrees, Altitude.degrees); }
};

struct LocationData
{
    double latitude = 0, longitude = 0;    // degrees; the west counts positive
    double altitude = 0;                   // metres
    double pressure = 1010;                // millibars
    double temperature = 10;               // degrees Celsius

    LocationData() = default;

    LocationData(double longitude, double latitude, double altitude) : latitude(latitude), longitude(longitude), altitude(altitude) {}

    bool Equals(const LocationData& other) const { return latitude == other.latitude && longitude == other.longitude; }
};
}
