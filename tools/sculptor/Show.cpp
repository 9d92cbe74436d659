/*
 * Draws models in software and collects the pictures as tiles of one PNG. The constructor fixes
 * the size of the sheet, each Add() fills the next tile, and Write() saves them all. Add() turns
 * the vertices and puts a ground under them, draws depths as seen from the moon, then draws the
 * triangles for the viewer with a depth buffer, looking up the moon's depths for shadows. Both
 * passes share FillTriangle(). Finally it averages the samples into pixels.
 */
#include "tools/sculptor/Show.h"

#include <png.h>

namespace
{
constexpr int fine = 2;    // samples of each pixel's side
constexpr int shadowSize = 512;

// Serves both as a vertex and as the blend of three vertices at a sample. The place is turned
// about the vertical axis but not tilted.
struct Point
{
    Vector3 place{0}, normal{0}, colour{0};
    float glow = 0;
};

// Fills the triangle and calls draw(x, y, depth, the shares of its corners) for each sample that it covers.
template <class Draw>
void FillTriangle(const std::array<Vector3, 3>& corners, int width, int height, Draw draw)
{
    const auto side = [](Vector3 from, Vector3 to, Vector2 at)
    { return (to.x - from.x) * (at.y - from.y) - (to.y - from.y) * (at.x - from.x); };
    const float area = side(corners[0], corners[1], Vector2(corners[2]));
    // A triangle without area covers nothing and would divide by zero below.
    if (area == 0)
        return;
    const Vector3 least = glm::min(glm::min(corners[0], corners[1]), corners[2]),
                  most = glm::max(glm::max(corners[0], corners[1]), corners[2]);
    for (int y = std::max(0, static_cast<int>(least.y)); y <= std::min(height - 1, static_cast<int>(most.y)); ++y)
        for (int x = std::max(0, static_cast<int>(least.x)); x <= std::min(width - 1, static_cast<int>(most.x)); ++x)
        {
            const Vector2 at(static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f);
            // Dividing by the signed area makes the shares positive inside for either winding, and
            // they add up to 1. Samples on an edge count as covered, so neighbours leave no gap.
            const Vector3 shares =
                Vector3(side(corners[1], corners[2], at), side(corners[2], corners[0], at), side(corners[0], corners[1], at)) / area;
            if (glm::compMin(shares) >= 0)
                draw(x, y, corners[0].z * shares.x + corners[1].z * shares.y + corners[2].z * shares.z, shares);
        }
}

Vector3 Sky(float up)
{
    return glm::mix(Vector3(0.34f, 0.26f, 0.46f), Vector3(0.42f, 0.55f, 0.90f), up * 0.5f + 0.5f);
}
}

// Rounds the number of rows up: 10 models in 4 columns need (10 + 3) / 4 = 3 rows. Unused tiles
// stay black.
ContactSheet::ContactSheet(int columns, int count, int size)
    : _columns(columns),
      _size(size),
      _width(columns * size),
      _height((count + columns - 1) / columns * size),
      _pixels(static_cast<size_t>(_width) * _height * 3)
{
}

void ContactSheet::Add(const ModelData& model, float turn, float pitch, float room)
{
    const int side = _size * fine;
    const Vector3 middle = (model.Minimum + model.Maximum) * 0.5f;
    // The width of the view at the model's middle, so a larger room makes the model look smaller.
    const float extent = glm::length(model.Maximum - model.Minimum) * 0.95f * room;
    // The viewer looks along positive z, so the half turn brings the model's positive z side to
    // the front when turn is 0.
    const glm::mat3 turned = glm::mat3_cast(glm::angleAxis(glm::radians(180 + turn), Vector3(0, 1, 0)));
    // A positive pitch leans the top towards the viewer, which shows the model from above.
    const glm::mat3 tilted = glm::mat3_cast(glm::angleAxis(glm::radians(-pitch), Vector3(1, 0, 0)));
    const float distance = extent * 3;

    std::vector<Point> points;
    for (const VertexData& vertex : model.Vertices)
    {
        Point point{.place = vertex.Position, .normal = vertex.Normal, .glow = static_cast<float>(vertex.Colour[3]) / 255};
        for (int channel = 0; channel < 3; ++channel)
            point.colour[channel] = static_cast<float>(vertex.Colour[channel]) / 255;
        // The height stays as it is, because the ground below is placed by it.
        point.place = turned * (point.place - Vector3(middle.x, 0, middle.z));
        point.normal = turned * point.normal;
        points.push_back(point);
    }

    // The ground it stands on.
    const auto ground = static_cast<uint32_t>(points.size());
    std::vector<uint32_t> corners(model.Indices.begin(), model.Indices.end());
    const float wide = extent * 2.6f, level = std::min(model.Minimum.y, 0.0f);
    for (const Vector2& corner : {Vector2(-1, -1), Vector2(-1, 1), Vector2(1, 1), Vector2(1, -1)})
        points.push_back({{corner.x * wide, level, corner.y * wide}, {0, 1, 0}, Vector3(124, 194, 138) / 255.0f});
    corners.insert(corners.end(), {ground, ground + 1, ground + 2, ground, ground + 2, ground + 3});

    // One moonlight from the upper left behind the viewer.
    const Vector3 moon = glm::normalize(Vector3(-0.55f, 0.85f, -0.65f));
    const glm::mat3 fromMoon = glm::transpose(glm::mat3_cast(glm::rotation(Vector3(0, 0, 1), moon)));
    const auto inShadowMap = [&](Vector3 place)
    {
        const Vector3 seen = fromMoon * (place - Vector3(0, middle.y, 0)) / extent;
        // Maps places to the shadow map, with the middle at 256. The negated z makes smaller
        // depths lie closer to the moon.
        return Vector3((Vector2(seen) * 0.7f + 0.5f) * static_cast<float>(shadowSize), -seen.z);
    };
    std::vector<float> shadows(shadowSize * shadowSize, 1e6f);
    // The last six indices are the ground's two triangles; they receive shadows but cast none.
    for (size_t corner = 0; corner + 6 < corners.size(); corner += 3)
        FillTriangle({inShadowMap(points[corners[corner]].place), inShadowMap(points[corners[corner + 1]].place),
                      inShadowMap(points[corners[corner + 2]].place)},
                     shadowSize, shadowSize,
                     [&](int x, int y, float depth, Vector3)
                     {
                         float& nearest = shadows[y * shadowSize + x];
                         nearest = std::min(nearest, depth);
                     });
    const auto lit = [&](Vector3 place)
    {
        const Vector3 at = inShadowMap(place);
        float sum = 0;
        for (int dy = -2; dy <= 2; ++dy)
            for (int dx = -2; dx <= 2; ++dx)
            {
                const int x = static_cast<int>(at.x) + dx, y = static_cast<int>(at.y) + dy;
                const bool isOutside = x < 0 || y < 0 || x >= shadowSize || y >= shadowSize;
                // The margin of 0.012, a share of the extent, keeps a surface from shadowing
                // itself. Samples outside the map count as lit. If 10 of the 25 samples are lit,
                // the result is 0.4.
                sum += isOutside || shadows[y * shadowSize + x] > at.z - 0.012f ? 1 : 0;
            }
        return sum / 25;
    };

    std::vector<float> depths(static_cast<size_t>(side) * side, 1e6f);
    std::vector<Vector3> colours(depths.size());
    for (int y = 0; y < side; ++y)
        for (int x = 0; x < side; ++x)
            colours[static_cast<size_t>(y) * side + x] =
                glm::mix(Vector3(0.13f, 0.15f, 0.36f), Vector3(0.5f, 0.38f, 0.56f), static_cast<float>(y) / static_cast<float>(side));

    std::vector<Vector3> seen;
    for (const Point& point : points)
    {
        const Vector3 place = tilted * (point.place - Vector3(0, middle.y, 0)) + Vector3(0, 0, distance);
        // At the middle's depth, one extent fills the side of the tile; things further away shrink
        // in proportion.
        const float scale = distance / place.z / extent * static_cast<float>(side);
        seen.emplace_back(place.x * scale + static_cast<float>(side) * 0.5f, static_cast<float>(side) * 0.5f - place.y * scale, place.z);
    }
    for (size_t corner = 0; corner < corners.size(); corner += 3)
    {
        const uint32_t* numbers = &corners[corner];
        // Drops the whole triangle if a corner is too close to the viewer or behind, where the
        // projection breaks down.
        if (seen[numbers[0]].z < 0.1f || seen[numbers[1]].z < 0.1f || seen[numbers[2]].z < 0.1f)
            continue;
        // Clockwise ones face us.
        const Vector3 first = seen[numbers[1]] - seen[numbers[0]], second = seen[numbers[2]] - seen[numbers[0]];
        if (first.x * second.y - first.y * second.x <= 0)
            continue;
        FillTriangle({seen[numbers[0]], seen[numbers[1]], seen[numbers[2]]}, side, side,
                     [&](int x, int y, float, Vector3 flat)
                     {
                         // Shares measured on the picture are wrong in space, but 1 / depth does
                         // vary evenly across the picture. Halfway between depths 1 and 3, the
                         // nearness is 0.5 and 0.167, so the depth is 1.5 and the shares are 0.75
                         // and 0.25.
                         const Vector3 nearness = flat / Vector3(seen[numbers[0]].z, seen[numbers[1]].z, seen[numbers[2]].z);
                         const float depth = 1 / (nearness.x + nearness.y + nearness.z);
                         const Vector3 shares = nearness * depth;
                         const size_t at = static_cast<size_t>(y) * side + x;
                         if (depth >= depths[at])
                             return;
                         depths[at] = depth;
                         Point point;
                         for (int index = 0; index < 3; ++index)
                         {
                             const Point& from = points[numbers[index]];
                             point.place += from.place * shares[index];
                             point.normal += from.normal * shares[index];
                             point.colour += from.colour * shares[index];
                             point.glow += from.glow * shares[index];
                         }
                         point.normal = glm::normalize(point.normal);
                         const float facing = glm::dot(point.normal, moon);
                         // Lets light reach a little past the edge of the lit side: a facing of 0
                         // still gives 0.26, and -0.35 gives 0.
                         const float wrapped = std::max((facing + 0.35f) / 1.35f, 0.0f);
                         // The normals aren't tilted, so the direction to the viewer is tilted
                         // back to match them.
                         const Vector3 view = glm::normalize(glm::transpose(tilted) * Vector3(0, 0, -1));
                         const float rim = std::pow(1 - std::max(glm::dot(point.normal, view), 0.0f), 3.0f);
                         // Full shadow leaves a quarter of the moonlight. The lookup starts
                         // slightly off the surface, again to avoid self-shadowing.
                         const Vector3 light = Vector3(1.0f, 0.98f, 0.92f) * wrapped *
                                                   (0.25f + 0.75f * lit(point.place + point.normal * extent * 0.01f)) * 0.85f +
                                               Sky(point.normal.y) * 0.55f;
                         // Squaring the colour roughly undoes its display encoding, so that light
                         // adds up evenly; the square root below restores it.
                         Vector3 colour = point.colour * point.colour * light + Vector3(0.25f, 0.33f, 0.75f) * rim * 0.18f;
                         // A glow of 1 replaces all lighting with the point's own colour.
                         colour = glm::mix(colour, point.colour * point.colour * 1.3f, point.glow);
                         colours[at] = glm::sqrt(glm::clamp(colour, 0.0f, 1.0f));
                     });
    }

    // Tiles run left to right, then down: with 4 columns, number 5 is the second tile of the
    // second row. The sheet has no room for more calls than the constructor allowed for.
    const int left = _next % _columns * _size, top = _next / _columns * _size;
    ++_next;
    for (int y = 0; y < _size; ++y)
        for (int x = 0; x < _size; ++x)
        {
            Vector3 sum{0};
            for (int dy = 0; dy < fine; ++dy)
                for (int dx = 0; dx < fine; ++dx)
                    sum += colours[static_cast<size_t>(y * fine + dy) * side + x * fine + dx];
            uint8_t* pixel = &_pixels[(static_cast<size_t>(top + y) * _width + left + x) * 3];
            // Four samples of at most 1 add up to 4, and 4 * 255 / 4 = 255 still fits a byte.
            for (int channel = 0; channel < 3; ++channel)
                pixel[channel] = static_cast<uint8_t>(sum[channel] * 255 / (fine * fine));
        }
}

void ContactSheet::Write(const std::string& path) const
{
    // libpng expects the structure to be zeroed before the version is set.
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = _width;
    image.height = _height;
    image.format = PNG_FORMAT_RGB;
    // A row stride of 0 tells libpng that the rows follow each other without padding, as Add()
    // lays them out.
    if (!png_image_write_to_file(&image, path.c_str(), 0, _pixels.data(), 0, nullptr))
        throw std::runtime_error("cannot write " + path + ": " + image.message);
}
