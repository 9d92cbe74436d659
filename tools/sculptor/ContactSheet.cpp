#include "tools/sculptor/ContactSheet.h"

#include <png.h>

namespace
{
constexpr int supersampling = 2;    // samples per pixel in each direction
constexpr int shadowSize = 512;     // width and height of the shadow map

// A point on a surface: a vertex, or a sample inside a triangle, with values interpolated between the triangle's vertices.
struct Point
{
    Vector3 place{0}, normal{0}, colour{0};
    float glow = 0;
};

// Calls draw(x, y, depth, shares) for each sample that a triangle covers. `shares` holds the sample's barycentric coordinates: the weights
// of the three corners.
template <class Draw>
void FillTriangle(const std::array<Vector3, 3>& corners, int width, int height, Draw draw)
{
    const auto side = [](Vector3 from, Vector3 to, Vector2 at)
    { return (to.x - from.x) * (at.y - from.y) - (to.y - from.y) * (at.x - from.x); };
    const float area = side(corners[0], corners[1], Vector2(corners[2]));
    if (area == 0)
        return;
    const Vector3 least = glm::min(glm::min(corners[0], corners[1]), corners[2]),
                  most = glm::max(glm::max(corners[0], corners[1]), corners[2]);
    for (int y = std::max(0, static_cast<int>(least.y)); y <= std::min(height - 1, static_cast<int>(most.y)); ++y)
        for (int x = std::max(0, static_cast<int>(least.x)); x <= std::min(width - 1, static_cast<int>(most.x)); ++x)
        {
            const Vector2 at(static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f);
            const Vector3 shares =
                Vector3(side(corners[1], corners[2], at), side(corners[2], corners[0], at), side(corners[0], corners[1], at)) / area;
            if (glm::compMin(shares) >= 0)
                draw(x, y, corners[0].z * shares.x + corners[1].z * shares.y + corners[2].z * shares.z, shares);
        }
}

// Returns the light that a surface receives from the sky. `up` is the y component of its normal.
Vector3 Sky(float up)
{
    return glm::mix(Vector3(0.34f, 0.26f, 0.46f), Vector3(0.42f, 0.55f, 0.90f), up * 0.5f + 0.5f);
}

// A model, rotated as requested, and the ground below it.
struct Scene
{
    std::vector<Point> points;
    std::vector<uint32_t> indices;    // three per triangle; the last two triangles are the ground
    float middle;                     // height of the model's centre
    float extent;
};

Scene Place(const ModelData& model, float turn, float margin)
{
    const Vector3 middle = (model.Minimum + model.Maximum) * 0.5f;
    Scene scene{.indices{model.Indices.begin(), model.Indices.end()},
                .middle = middle.y,
                .extent = glm::length(model.Maximum - model.Minimum) * 0.95f * margin};

    const glm::mat3 turned = glm::mat3_cast(glm::angleAxis(glm::radians(180 + turn), Vector3(0, 1, 0)));
    for (const VertexData& vertex : model.Vertices)
    {
        Point& point =
            scene.points.emplace_back(turned * (vertex.Position - Vector3(middle.x, 0, middle.z)), turned * Vector3(vertex.Normal));
        for (int channel = 0; channel < 3; ++channel)
            point.colour[channel] = static_cast<float>(vertex.Colour[channel]) / 255;
        point.glow = static_cast<float>(vertex.Colour[3]) / 255;
    }

    const auto ground = static_cast<uint32_t>(scene.points.size());
    const float wide = scene.extent * 2.6f, level = std::min(model.Minimum.y, 0.0f);
    for (const Vector2& corner : {Vector2(-1, -1), Vector2(-1, 1), Vector2(1, 1), Vector2(1, -1)})
        scene.points.push_back({{corner.x * wide, level, corner.y * wide}, {0, 1, 0}, Vector3(124, 194, 138) / 255.0f});
    scene.indices.insert(scene.indices.end(), {ground, ground + 1, ground + 2, ground, ground + 2, ground + 3});
    return scene;
}

// The moonlight, which comes from the upper left behind the camera, and the shadows that the model casts.
class Moonlight
{
public:
    explicit Moonlight(const Scene& scene) : _middle(scene.middle), _extent(scene.extent)
    {
        for (size_t corner = 0; corner + 6 < scene.indices.size(); corner += 3)
        {
            const auto inMap = [&](size_t index) { return InMap(scene.points[scene.indices[corner + index]].place); };
            FillTriangle({inMap(0), inMap(1), inMap(2)}, shadowSize, shadowSize,
                         [&](int x, int y, float depth, Vector3)
                         {
                             float& nearest = _nearest[y * shadowSize + x];
                             nearest = std::min(nearest, depth);
                         });
        }
    }

    // Returns the moonlight that a point receives.
    Vector3 On(const Point& point) const
    {
        const float wrapped = std::max((glm::dot(point.normal, _from) + 0.35f) / 1.35f, 0.0f);
        return Vector3(1.0f, 0.98f, 0.92f) * wrapped * (0.25f + 0.75f * ShareAt(point.place + point.normal * _extent * 0.01f)) * 0.85f;
    }

private:
    // Returns a point's position in the shadow map, with its depth as z.
    Vector3 InMap(Vector3 place) const
    {
        const Vector3 seen = _turned * (place - Vector3(0, _middle, 0)) / _extent;
        return Vector3((Vector2(seen) * 0.7f + 0.5f) * static_cast<float>(shadowSize), -seen.z);
    }

    // Returns how much moonlight reaches a point, from 0 to 1. The edges of shadows are soft.
    float ShareAt(Vector3 place) const
    {
        const Vector3 at = InMap(place);
        float sum = 0;
        for (int dy = -2; dy <= 2; ++dy)
            for (int dx = -2; dx <= 2; ++dx)
            {
                const int x = static_cast<int>(at.x) + dx, y = static_cast<int>(at.y) + dy;
                const bool isOutside = x < 0 || y < 0 || x >= shadowSize || y >= shadowSize;
                sum += isOutside || _nearest[y * shadowSize + x] > at.z - 0.012f ? 1 : 0;
            }
        return sum / 25;
    }

    Vector3 _from = glm::normalize(Vector3(-0.55f, 0.85f, -0.65f));
    glm::mat3 _turned = glm::transpose(glm::mat3_cast(glm::rotation(Vector3(0, 0, 1), _from)));
    float _middle, _extent;
    std::vector<float> _nearest = std::vector<float>(shadowSize * shadowSize, 1e6f);    // the shadow map: depth of the nearest surface
};

// A square image of a scene, `side` samples wide and high.
class Canvas
{
public:
    explicit Canvas(int side) : colours(static_cast<size_t>(side) * side), _side(side), _depths(colours.size(), 1e6f)
    {
        for (int y = 0; y < side; ++y)
            for (int x = 0; x < side; ++x)
                colours[static_cast<size_t>(y) * side + x] =
                    glm::mix(Vector3(0.13f, 0.15f, 0.36f), Vector3(0.5f, 0.38f, 0.56f), static_cast<float>(y) / static_cast<float>(side));
    }

    void Paint(const Scene& scene, float pitch)
    {
        const Moonlight moonlight(scene);
        const glm::mat3 tilted = glm::mat3_cast(glm::angleAxis(glm::radians(-pitch), Vector3(1, 0, 0)));
        const Vector3 toViewer = glm::normalize(glm::transpose(tilted) * Vector3(0, 0, -1));
        const std::vector<Vector3> seen = Project(scene, tilted);
        for (size_t corner = 0; corner < scene.indices.size(); corner += 3)
        {
            const uint32_t* numbers = &scene.indices[corner];
            const std::array corners{seen[numbers[0]], seen[numbers[1]], seen[numbers[2]]};
            if (!FacesCamera(corners))
                continue;
            FillTriangle(corners, _side, _side,
                         [&](int x, int y, float, Vector3 flat)
                         {
                             const Vector3 nearness = flat / Vector3(corners[0].z, corners[1].z, corners[2].z);
                             const float depth = 1 / (nearness.x + nearness.y + nearness.z);
                             const size_t at = static_cast<size_t>(y) * _side + x;
                             if (depth >= _depths[at])
                                 return;
                             _depths[at] = depth;
                             colours[at] = Lit(Mix(scene.points, numbers, nearness * depth), moonlight, toViewer);
                         });
        }
    }

    std::vector<Vector3> colours;

private:
    // Returns where each point appears in the image, with its distance from the camera as z.
    std::vector<Vector3> Project(const Scene& scene, const glm::mat3& tilted) const
    {
        const float distance = scene.extent * 3, side = static_cast<float>(_side);
        std::vector<Vector3> seen;
        for (const Point& point : scene.points)
        {
            const Vector3 place = tilted * (point.place - Vector3(0, scene.middle, 0)) + Vector3(0, 0, distance);
            const float scale = distance / place.z / scene.extent * side;
            seen.emplace_back(place.x * scale + side * 0.5f, side * 0.5f - place.y * scale, place.z);
        }
        return seen;
    }

    // Returns true if a triangle is in front of the camera and faces it, which means that its corners are in clockwise order.
    static bool FacesCamera(const std::array<Vector3, 3>& corners)
    {
        const Vector3 first = corners[1] - corners[0], second = corners[2] - corners[0];
        return std::ranges::all_of(corners, [](Vector3 corner) { return corner.z >= 0.1f; }) && first.x * second.y - first.y * second.x > 0;
    }

    static Point Mix(const std::vector<Point>& points, const uint32_t* numbers, Vector3 shares)
    {
        Point mixed;
        for (int index = 0; index < 3; ++index)
        {
            const Point& from = points[numbers[index]];
            mixed.place += from.place * shares[index];
            mixed.normal += from.normal * shares[index];
            mixed.colour += from.colour * shares[index];
            mixed.glow += from.glow * shares[index];
        }
        mixed.normal = glm::normalize(mixed.normal);
        return mixed;
    }

    static Vector3 Lit(const Point& point, const Moonlight& moonlight, Vector3 toViewer)
    {
        const float rim = std::pow(1 - std::max(glm::dot(point.normal, toViewer), 0.0f), 3.0f);
        const Vector3 paint = point.colour * point.colour, light = moonlight.On(point) + Sky(point.normal.y) * 0.55f;
        const Vector3 colour = glm::mix(paint * light + Vector3(0.25f, 0.33f, 0.75f) * rim * 0.18f, paint * 1.3f, point.glow);
        return glm::sqrt(glm::clamp(colour, 0.0f, 1.0f));
    }

    int _side;
    std::vector<float> _depths;
};
}

ContactSheet::ContactSheet(int columns, int count, int size)
    : _columns(columns),
      _size(size),
      _width(columns * size),
      _height((count + columns - 1) / columns * size),
      _pixels(static_cast<size_t>(_width) * _height * 3)
{
}

void ContactSheet::Add(const ModelData& model, float turn, float pitch, float margin)
{
    Canvas canvas(_size * supersampling);
    canvas.Paint(Place(model, turn, margin), pitch);

    const int left = _next % _columns * _size, top = _next / _columns * _size;
    ++_next;
    for (int y = 0; y < _size; ++y)
        for (int x = 0; x < _size; ++x)
        {
            Vector3 sum{0};
            for (int dy = 0; dy < supersampling; ++dy)
                for (int dx = 0; dx < supersampling; ++dx)
                    sum += canvas.colours[static_cast<size_t>(y * supersampling + dy) * _size * supersampling + x * supersampling + dx];
            uint8_t* pixel = &_pixels[(static_cast<size_t>(top + y) * _width + left + x) * 3];
            for (int channel = 0; channel < 3; ++channel)
                pixel[channel] = static_cast<uint8_t>(sum[channel] * 255 / (supersampling * supersampling));
        }
}

void ContactSheet::Write(const std::string& path) const
{
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = _width;
    image.height = _height;
    image.format = PNG_FORMAT_RGB;
    if (!png_image_write_to_file(&image, path.c_str(), 0, _pixels.data(), 0, nullptr))
        throw std::runtime_error("cannot write " + path + ": " + image.message);
}
