#pragma once

#include "engine/base/Enum.h"
#include "engine/base/Fields.h"

ENUM(StarSpectrumType, None, O, B, A, F, G, K, M)

// One star of the sky. Its position is a direction in the sky's own frame: y towards the north celestial pole, right ascension 0 along -z,
// 6 hours along x.
struct StarInfo
{
    int id = 0;
    std::string name;    // "HIP_" and its number, for stars with a name of their own
    float magnitude = 0;
    Vector4 color{0};
    Vector3 position{0};
    StarSpectrumType spectrumType{};

    FIELDS(id, name, magnitude, color, position, spectrumType)
};

// A figure, as the ids of the stars that its lines join.
struct ConstellationInfo
{
    struct Line
    {
        int p0 = 0, p1 = 0;
    };

    std::string name;        // "Ori"
    Vector3 namePlace{0};    // the direction in which charts write it
    std::vector<Line> lines;

    FIELDS(name, namePlace, lines)
};

// Every star and every figure that the sky draws. It is made while the content is cooked and never changes afterwards.
class StarDB
{
public:
    static StarDB Load();

    const StarInfo& GetStarInfo(int id) const;                     // an empty one for an id that no star has
    Vector3 GetMiddle(const ConstellationInfo& info) const;        // of the box around a figure's stars
    std::vector<StarInfo> GetConstellationStarInfoList() const;    // those that lines join, in their order
    std::vector<StarInfo> GetOtherStarInfoList() const;            // the rest

    // From the texts of the two lists: stars of figures, and others down to the limit.
    void UpdateDB(float magnitudeLimit, const std::string& starsFile, const std::string& constellationsFile);

    static Vector4 ColorIndexToRGBColor(float colorIndex);
    static Vector3 DecRAToEquatorialRectangularCoords(float dec, float ra);    // degrees, hours
    static StarSpectrumType ToSpectrumType(std::string_view text);

    std::vector<StarInfo> starInfoList;
    std::vector<ConstellationInfo> constellations;
    std::vector<int> includeConstellationsStarIdList;    // ascending

    FIELDS(starInfoList, constellations, includeConstellationsStarIdList)

private:
    std::vector<StarInfo> Select(bool isOfConstellation) const;

    mutable std::unordered_map<int, size_t> _byId;    // made when first asked
};
