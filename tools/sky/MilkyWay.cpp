#include "tools/sky/MilkyWay.h"

#include "engine/render/Galaxy.h"

#include <sstream>

namespace
{
// Size of an image of the whole sky, into which the outlines of the Milky Way's bright areas are drawn. Its columns run from 0 to 24 hours
// of right ascension, its rows from north to south.
constexpr int Width = 1024;
constexpr int Height = 512;
using Brightness = std::vector<float>;    // brightness of each pixel, row by row

float& At(Brightness& sky, int x, int y)
{
    return sky[static_cast<size_t>(y) * Width + (x + Width) % Width];
}

// For each column of the image, the declinations at which outlines cross it. Once they are sorted, the column is inside the outlines from
// the first to the second, from the third to the fourth, and so on.
using Crossings = std::array<std::vector<float>, Width>;

// Adds the crossings of one edge of an outline. `from` and `to` are the ends of the edge: right ascension and declination, in degrees.
void AddEdge(Crossings& crossings, Vector2 from, Vector2 to)
{
    constexpr float columnsPerDegree = Width / 360.0f;
    to.x = from.x + std::remainder(to.x - from.x, 360.0f);    // the shorter way around the sky
    if (from.x > to.x)
        std::swap(from, to);
    for (int x = static_cast<int>(std::ceil(from.x * columnsPerDegree)); x < to.x * columnsPerDegree; ++x)
    {
        const float share = (x / columnsPerDegree - from.x) / (to.x - from.x);
        crossings[(x % Width + Width) % Width].push_back(glm::mix(from.y, to.y, share));
    }
}

// Makes the area inside the outlines brighter.
void Fill(Brightness& sky, Crossings& crossings, float light)
{
    for (int x = 0; x < Width; ++x)
    {
        std::vector<float>& declinations = crossings[x];
        std::ranges::sort(declinations);
        for (size_t pair = 0; pair + 1 < declinations.size(); pair += 2)
            for (int y = 0; y < Height; ++y)
            {
                const float declination = 90 - (y + 0.5f) * 180 / Height;
                if (declination > declinations[pair] && declination < declinations[pair + 1])
                    At(sky, x, y) += light;
            }
    }
}

// Blurs the image with three box blurs, which come close to a Gaussian blur. Towards the poles, the same angle covers more columns, so the
// boxes are wider there.
void Blur(Brightness& sky, float degrees)
{
    const auto mean = [&](auto reachOf, auto place)
    {
        Brightness soft(sky.size());
        for (int y = 0; y < Height; ++y)
        {
            const int reach = reachOf(y);
            for (int x = 0; x < Width; ++x)
            {
                float sum = 0;
                for (int step = -reach; step <= reach; ++step)
                    sum += place(x, y, step);
                At(soft, x, y) = sum / static_cast<float>(2 * reach + 1);
            }
        }
        sky = std::move(soft);
    };
    const int rows = static_cast<int>(std::lround(degrees * Height / 180));
    for (int run = 0; run < 3; ++run)
    {
        mean([&](int y) { return std::min(120, static_cast<int>(rows / std::sin((y + 0.5f) * glm::pi<float>() / Height))); },
             [&](int x, int y, int step) { return At(sky, x + step, y); });
        mean([&](int) { return rows; }, [&](int x, int y, int step) { return At(sky, x, std::clamp(y + step, 0, Height - 1)); });
    }
}

Brightness FillOutlines(const std::string& outlines)
{
    std::map<int, Crossings> levels;
    std::istringstream lines(outlines);
    for (std::string line; std::getline(lines, line);)
    {
        std::istringstream numbers(line);
        int level = 0;
        numbers >> level;
        std::vector<Vector2> outline;
        for (Vector2 point; numbers >> point.x >> point.y;)
            outline.push_back(point);
        for (size_t index = 0; index < outline.size(); ++index)
            AddEdge(levels[level], outline[index], outline[(index + 1) % outline.size()]);
    }

    Brightness sky(static_cast<size_t>(Width) * Height);
    for (auto& [level, crossings] : levels)
        Fill(sky, crossings, 1 / 5.0f);

    // Mixes a slight blur with a strong one, so that a faint glow surrounds bright areas.
    Brightness haze = sky;
    Blur(sky, 0.7f);
    Blur(haze, 4);
    for (size_t index = 0; index < sky.size(); ++index)
        sky[index] = sky[index] * 0.6f + haze[index] * 0.5f;
    return sky;
}

// Returns the brightness in a direction, interpolated between four pixels.
float Sample(Brightness& sky, Vector3 direction)
{
    const float x = std::atan2(direction.x, -direction.z) / glm::two_pi<float>() * Width - 0.5f;
    const float y = std::clamp((0.5f - std::asin(direction.y) / glm::pi<float>()) * Height - 0.5f, 0.0f, Height - 1.001f);
    const int left = static_cast<int>(std::floor(x)), top = static_cast<int>(y);
    return glm::mix(glm::mix(At(sky, left, top), At(sky, left + 1, top), x - left),
                    glm::mix(At(sky, left, top + 1), At(sky, left + 1, top + 1), x - left), y - top);
}

// Returns a pseudo-random number from 0 to 1, which depends only on the point of the noise grid.
float Chance(glm::ivec3 place)
{
    uint32_t mixed = static_cast<uint32_t>(place.x) * 73856093u ^ static_cast<uint32_t>(place.y) * 19349663u ^
                     static_cast<uint32_t>(place.z) * 83492791u;
    mixed = (mixed ^ mixed >> 15) * 2246822519u;
    mixed = (mixed ^ mixed >> 13) * 3266489917u;
    return static_cast<float>(mixed >> 8) / (1 << 24);
}

// Returns value noise from 0 to 1: random numbers on a grid of integer coordinates, with smooth transitions between them.
float Noise(Vector3 place)
{
    const Vector3 cell = glm::floor(place), inside = glm::smoothstep(0.0f, 1.0f, place - cell);
    float sum = 0;
    for (int index = 0; index < 8; ++index)
    {
        const glm::ivec3 step(index & 1, index >> 1 & 1, index >> 2);
        const Vector3 share = glm::mix(1.0f - inside, inside, Vector3(step));
        sum += Chance(glm::ivec3(cell) + step) * share.x * share.y * share.z;
    }
    return sum;
}

// Returns fractal noise, centred on 0, for a direction in the sky. A higher frequency gives a finer pattern.
float Clouds(Vector3 direction, float frequency)
{
    float sum = 0;
    for (float size = 1; size > 0.05f; size /= 2)
        sum += (Noise(direction * (frequency / size) + 50.0f) - 0.5f) * size;
    return sum;
}

// A band of dust that darkens what lies behind it.
struct DarkCloud
{
    float darkness = 0;             // 0 to 1
    float halfWidth = 0;            // degrees
    std::vector<Vector2> points;    // centre line of the band, in galactic longitude and latitude

    // Returns the distance to the centre line, in degrees.
    float DistanceTo(Vector2 place) const
    {
        float least = 360;
        for (size_t index = 0; index + 1 < points.size(); ++index)
        {
            const Vector2 from(std::remainder(points[index].x - place.x, 360.0f), points[index].y - place.y);
            const Vector2 along(std::remainder(points[index + 1].x - points[index].x, 360.0f), points[index + 1].y - points[index].y);
            const float share = std::clamp(-glm::dot(from, along) / glm::dot(along, along), 0.0f, 1.0f);
            least = std::min(least, glm::length(from + along * share));
        }
        return least;
    }
};

std::vector<DarkCloud> ReadDarkClouds(const std::string& text)
{
    std::vector<DarkCloud> clouds;
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);)
    {
        std::istringstream numbers(line);
        DarkCloud& cloud = clouds.emplace_back();
        numbers >> cloud.darkness >> cloud.halfWidth;
        for (Vector2 point; numbers >> point.x >> point.y;)
            cloud.points.push_back(point);
    }
    return clouds;
}
}

std::string MilkyWay::Draw(const std::string& outlines, const std::string& darkClouds)
{
    Brightness sky = FillOutlines(outlines);
    const std::vector<DarkCloud> clouds = ReadDarkClouds(darkClouds);
    std::string bytes;
    for (int y = 0; y < Galaxy::MapSize.y; ++y)
        for (int x = 0; x < Galaxy::MapSize.x; ++x)
        {
            const Vector2 place(x * 360.0f / Galaxy::MapSize.x, (0.5f - (y + 0.5f) / Galaxy::MapSize.y) * 2 * Galaxy::MapReach);
            const float longitude = glm::radians(place.x), latitude = glm::radians(place.y);
            const Vector3 direction =
                (Galaxy::Centre * std::cos(longitude) + Galaxy::Longitude90 * std::sin(longitude)) * std::cos(latitude) +
                Galaxy::North * std::sin(latitude);

            // Distort the coordinates and the edges, so that the dark clouds look neither straight nor smooth.
            const Vector2 distorted = place + Vector2(Clouds(direction, 6), Clouds(-direction, 6)) * 4.0f;
            const float edge = Clouds(direction, 18) * 1.6f + 1.5f;    // where a cloud ends, in half-widths from its centre line
            float light = Sample(sky, direction) * (1 + Clouds(direction, 14) * 0.9f);
            for (const DarkCloud& cloud : clouds)
                light *= 1 - cloud.darkness * glm::smoothstep(0.0f, 1.6f, edge - cloud.DistanceTo(distorted) / cloud.halfWidth);
            light *= 1 - glm::smoothstep(Galaxy::MapReach - 6, Galaxy::MapReach, std::abs(place.y));
            bytes += static_cast<char>(std::lround(std::clamp(light, 0.0f, 1.0f) * 255));
        }
    return bytes;
}
