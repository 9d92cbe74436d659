#pragma once

#include "engine/base/Enum.h"
#include "engine/base/Fields.h"

ENUM(StarSpectrumType, None, O, B, A, F, G, K, M)

// A star. Its position is a unit vector: y points to the north celestial pole, -z to right ascension 0, and x to right ascension 6 hours.
struct StarInfo
{
    int id = 0;             // Hipparcos number, by which constellation lines refer to the star; 0 if GetStarInfo found no such star
    std::string name;       // last part of the name's text key, such as "HIP_27989" for Betelgeuse; empty for a star without a name
    float magnitude = 0;    // apparent magnitude; lower is brighter
    Vector4 color{0};
    Vector3 position{0};
    StarSpectrumType spectrumType{};

    FIELDS(id, name, magnitude, color, position, spectrumType)
};

// A constellation and the lines of its figure.
struct ConstellationInfo
{
    struct Line
    {
        int p0 = 0, p1 = 0;    // ids of the stars at both ends
    };

    std::string name;        // abbreviation, such as "Ori" for Orion
    Vector3 namePlace{0};    // direction in which the constellation's name is shown, in the coordinate system of StarInfo::position
    std::vector<Line> lines;

    FIELDS(name, namePlace, lines)
};

// All stars and constellations shown in the sky. tools/sky creates the data during the build; the game only loads it.
class StarDB
{
public:
    static StarDB Load();

    const StarInfo& GetStarInfo(int id) const;                     // returns an empty record if the id is unknown
    Vector3 GetMiddle(const ConstellationInfo& info) const;        // centre of the bounding box of the constellation's stars
    std::vector<StarInfo> GetConstellationStarInfoList() const;    // stars that belong to constellations, in the order of starInfoList
    std::vector<StarInfo> GetOtherStarInfoList() const;            // all other stars

    // Rebuilds the data from the contents of a star catalogue (CSV) and a constellation list (JSON). Keeps every star that belongs to a
    // constellation, and any other star that is at least as bright as the magnitude limit.
    void UpdateDB(float magnitudeLimit, const std::string& starsFile, const std::string& constellationsFile);

    static Vector4 ColorIndexToRGBColor(float colorIndex);                     // takes a B-V colour index: 0 is bluish white, 1.5 is red
    static Vector3 DecRAToEquatorialRectangularCoords(float dec, float ra);    // declination in degrees, right ascension in hours
    static StarSpectrumType ToSpectrumType(std::string_view text);

    std::vector<StarInfo> starInfoList;
    std::vector<ConstellationInfo> constellations;
    std::vector<int> includeConstellationsStarIdList;    // ids of all stars that belong to constellations, in ascending order

    FIELDS(starInfoList, constellations, includeConstellationsStarIdList)

private:
    std::vector<StarInfo> Select(bool isOfConstellation) const;

    mutable std::unordered_map<int, size_t> _byId;    // maps star ids to indices in starInfoList; filled when first needed
};
