#pragma once

#include "engine/Std.h"

// Angles and celestial coordinates.
namespace MathUtils
{
struct M
{
    static constexpr double DEG2RAD = 0.017453292519943295;
    static constexpr double RAD2DEG = 57.29577951308232;

    // Split a value into whole hours or degrees, whole minutes, and seconds. HoursToHMS first wraps the hours to the range 0 to 24.
    // DegreesToHMS can return parts with different signs, which must be added up: -1.51 degrees are -1 degree, -31 minutes and +24 seconds.
    static std::array<double, 3> HoursToHMS(double hours);
    static std::array<double, 3> DegreesToHMS(double deg);
};

struct DegreesAngle
{
    double degrees = 0;
    double THRESHOLD = 0.0927777;    // degrees; Equals ignores differences smaller than this

    DegreesAngle() = default;

    explicit DegreesAngle(double degrees) : degrees(degrees) {}

    // The sign of `degrees` applies to the minutes and seconds, too. Angles between -1 and 0 degrees can't be expressed this way, because
    // an integer 0 has no sign.
    DegreesAngle(long degrees, long min, double sec);

    static DegreesAngle FromDecimalTo0To360Range(double deg);

    DegreesAngle To0To360Range() const { return FromDecimalTo0To360Range(degrees); }

    double Get() const { return degrees; }

    long Degrees() const;
    long Minutes() const;
    double Seconds() const;

    bool Equals(const DegreesAngle& other) const;
    int GetHashCode() const;
    std::string ToString() const;    // such as 05º 30' 45.00"
    void Log() const;
};

struct HourAngle
{
    double hours = 0;
    double THRESHOLD = 0.00918519;    // hours; Equals ignores differences smaller than this

    HourAngle() = default;
    explicit HourAngle(double hours);    // wraps the hours to the range 0 to 24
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
    std::string ToString() const;    // such as 05h 30m 45.00s
    void Log() const;
};

// A vector in a coordinate system where x points right, y up and z forwards.
struct Vec3D
{
    double x = 0, y = 0, z = 0;

    double Length() const;

    // Returns the unit vector for two angles in degrees. angleX is measured from the z axis towards the x axis, angleY upwards from the
    // horizontal.
    static Vec3D PolarToRectangular(double angleX, double angleY);

    std::string ToString() const;
    void Log() const;
};

// A direction relative to the Earth's equator. It is the same for every observer on Earth.
struct EquatorialCoords
{
    HourAngle RA;
    DegreesAngle Declination;

    Vec3D ToRectangular() const { return Vec3D::PolarToRectangular(RA.ToDecimalDegrees(), Declination.degrees); }

    bool Equals(const EquatorialCoords& other) const;
    bool EqualsThreshold(const EquatorialCoords& eq, double threshold) const;    // `threshold` is in degrees
    int GetHashCode() const;
    std::string ToString() const;
};

// A direction as seen by an observer on the ground.
struct LocalCoords
{
    DegreesAngle Azimuth;     // clockwise from north: 90 is east
    DegreesAngle Altitude;    // above the horizon

    Vec3D ToRectangular() const { return Vec3D::PolarToRectangular(Azimuth.degrees, Altitude.degrees); }
};

// An observer's position on Earth, and the atmospheric conditions there.
struct LocationData
{
    double latitude = 0, longitude = 0;    // degrees; western longitudes are positive
    double altitude = 0;                   // metres
    double pressure = 1010;                // millibars
    double temperature = 10;               // degrees Celsius

    LocationData() = default;

    LocationData(double longitude, double latitude, double altitude) : latitude(latitude), longitude(longitude), altitude(altitude) {}

    bool Equals(const LocationData& other) const { return latitude == other.latitude && longitude == other.longitude; }
};
}
