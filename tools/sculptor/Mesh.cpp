#include "tools/sculptor/Mesh.h"

#include <meshoptimizer.h>

namespace
{
// Moves a point onto the field's surface, but no further than `most` metres. Returns its new position.
Vector3 Pull(const DistanceField& field, Vector3 point, float most)
{
    const Vector3 start = point;
    for (int step = 0; step < 4; ++step)
    {
        const Vector3 slope = field.Gradient(point, std::min(most * 0.02f, 0.01f));    // sampling distance, small enough for fine details
        const float steepness = glm::dot(slope, slope);
        if (steepness < 1e-6f)
            break;
        point -= slope * (field.Distance(point) / steepness);
    }
    const Vector3 offset = point - start;
    const float length = glm::length(offset);
    return length > most ? start + offset * (most / length) : point;
}

// Moves a point along the surface of `base` to the outline of the area that `paint` covers. `reach` is the length of the shortest edge that
// ends at the point; the point moves by less than half of it. Returns false, and doesn't move the point, if the direction to the outline is
// unclear.
bool PullToOutline(const DistanceField& base, const DistanceField& paint, Vector3& point, float reach)
{
    const float step = reach * 0.02f;
    const Vector3 up = glm::normalize(base.Gradient(point, step)), slope = paint.Gradient(point, step);
    const Vector3 along = slope - up * glm::dot(up, slope);
    const float steepness = glm::dot(along, along);
    if (steepness < 0.05f)
        return false;
    point = Pull(base, point - along * (paint.Distance(point) / steepness), reach * 0.4f);
    return true;
}
}

Mesh ExtractSurface(const DistanceField& field, float cell)
{
    const auto [least, most] = field.Bounds();
    constexpr int margin = 3;    // cells around the bounding box, because blended shapes bulge out of it
    const Vector3 origin = least - cell * (margin + 0.01f);
    const glm::ivec3 size = glm::ivec3((most - origin) / cell) + margin + 2;
    const auto at = [&](int x, int y, int z) { return (static_cast<size_t>(z) * size.y + y) * size.x + x; };

    std::vector<float> distances(at(0, 0, size.z));
    for (int z = 0; z < size.z; ++z)
        for (int y = 0; y < size.y; ++y)
            for (int x = 0; x < size.x;)
            {
                const float distance = field.Distance(origin + Vector3(x, y, z) * cell);
                // Away from the surface, only the sign of the distance matters, so the next points in the row share this distance.
                const int skipped = 1 + static_cast<int>(std::abs(distance) / cell * 0.4f);
                for (const int end = std::min(x + skipped, size.x); x < end; ++x)
                    distances[at(x, y, z)] = distance;
            }

    // Add a point to each cell that the surface passes through.
    Mesh mesh;
    std::vector<uint32_t> pointOf(distances.size());
    for (int z = 0; z + 1 < size.z; ++z)
        for (int y = 0; y + 1 < size.y; ++y)
            for (int x = 0; x + 1 < size.x; ++x)
            {
                Vector3 sum{0};
                int count = 0;
                const auto cross = [&](glm::ivec3 from, int axis)
                {
                    glm::ivec3 to = from;
                    to[axis] = 1;
                    const float before = distances[at(x + from.x, y + from.y, z + from.z)];
                    const float after = distances[at(x + to.x, y + to.y, z + to.z)];
                    if ((before < 0) == (after < 0))
                        return;
                    sum += glm::mix(Vector3(from), Vector3(to), before / (before - after));
                    ++count;
                };
                for (int first = 0; first < 2; ++first)
                    for (int second = 0; second < 2; ++second)
                    {
                        cross({0, first, second}, 0);
                        cross({first, 0, second}, 1);
                        cross({first, second, 0}, 2);
                    }
                if (count == 0)
                    continue;
                pointOf[at(x, y, z)] = static_cast<uint32_t>(mesh.points.size());
                const Vector3 corner = Vector3(x, y, z);
                mesh.points.push_back(Pull(field, origin + (corner + sum / static_cast<float>(count)) * cell, cell * 0.7f));
            }

    // Four cells share each grid edge that the surface crosses. Two triangles join the points of these cells.
    const auto join = [&](uint32_t a, uint32_t b, uint32_t c, uint32_t d, bool isTurned)
    {
        if (isTurned)
            std::swap(b, d);
        const bool isShorter = glm::distance(mesh.points[a], mesh.points[c]) < glm::distance(mesh.points[b], mesh.points[d]);
        if (isShorter)
            mesh.indices.insert(mesh.indices.end(), {a, b, c, a, c, d});
        else
            mesh.indices.insert(mesh.indices.end(), {b, c, d, b, d, a});
    };
    for (int z = 1; z + 1 < size.z; ++z)
        for (int y = 1; y + 1 < size.y; ++y)
            for (int x = 1; x + 1 < size.x; ++x)
            {
                const bool isInside = distances[at(x, y, z)] < 0;
                const auto cell = [&](int dx, int dy, int dz) { return pointOf[at(x - dx, y - dy, z - dz)]; };
                if (isInside != (distances[at(x + 1, y, z)] < 0))
                    join(cell(0, 0, 0), cell(0, 1, 0), cell(0, 1, 1), cell(0, 0, 1), !isInside);
                if (isInside != (distances[at(x, y + 1, z)] < 0))
                    join(cell(0, 0, 0), cell(0, 0, 1), cell(1, 0, 1), cell(1, 0, 0), !isInside);
                if (isInside != (distances[at(x, y, z + 1)] < 0))
                    join(cell(0, 0, 0), cell(1, 0, 0), cell(1, 1, 0), cell(0, 1, 0), !isInside);
            }
    mesh.paints.assign(mesh.indices.size() / 3, -1);
    return mesh;
}

void Paint(Mesh& mesh, const DistanceField& base, const DistanceField& paint, int number)
{
    std::vector<float> sides;
    sides.reserve(mesh.points.size());
    for (const Vector3& point : mesh.points)
        sides.push_back(paint.Distance(point));

    // Move points that are close to the paint's outline onto it. Otherwise, splitting the triangles along the outline would leave very thin
    // ones.
    std::vector<float> reach(mesh.points.size(), 1e6f);
    for (size_t corner = 0; corner < mesh.indices.size(); ++corner)
    {
        const uint32_t from = mesh.indices[corner], to = mesh.indices[corner % 3 == 2 ? corner - 2 : corner + 1];
        const float length = glm::distance(mesh.points[from], mesh.points[to]);
        reach[from] = std::min(reach[from], length);
        reach[to] = std::min(reach[to], length);
    }
    for (size_t index = 0; index < mesh.points.size(); ++index)
    {
        Vector3& point = mesh.points[index];
        if (std::abs(sides[index]) > reach[index] * 0.3f)
            continue;
        if (PullToOutline(base, paint, point, reach[index]))
            sides[index] = 0;
    }

    std::map<std::pair<uint32_t, uint32_t>, uint32_t> cuts;
    const auto cut = [&](uint32_t from, uint32_t to)
    {
        const auto [place, isNew] = cuts.try_emplace(std::minmax(from, to), static_cast<uint32_t>(mesh.points.size()));
        if (isNew)
        {
            Vector3 start = mesh.points[from], end = mesh.points[to];
            float before = sides[from], after = sides[to];
            for (int step = 0; step < 5; ++step)
            {
                const Vector3 middle = glm::mix(start, end, std::clamp(before / (before - after), 0.1f, 0.9f));
                const float side = paint.Distance(middle);
                ((side < 0) == (before < 0) ? start : end) = middle;
                ((side < 0) == (before < 0) ? before : after) = side;
            }
            const Vector3 point = std::abs(before) < std::abs(after) ? start : end;
            mesh.points.push_back(Pull(base, point, glm::distance(mesh.points[from], mesh.points[to]) * 0.3f));
            sides.push_back(0);
        }
        return place->second;
    };

    Mesh painted;
    const auto add = [&](const std::vector<uint32_t>& polygon, int cover)
    {
        for (size_t corner = 2; corner < polygon.size(); ++corner)
        {
            painted.indices.insert(painted.indices.end(), {polygon[0], polygon[corner - 1], polygon[corner]});
            painted.paints.push_back(cover);
        }
    };
    for (size_t triangle = 0; triangle < mesh.paints.size(); ++triangle)
    {
        std::vector<uint32_t> inside, outside;
        bool isInside = false, isOutside = false;
        for (int corner = 0; corner < 3; ++corner)
        {
            const uint32_t from = mesh.indices[triangle * 3 + corner], to = mesh.indices[triangle * 3 + (corner + 1) % 3];
            isInside |= sides[from] < 0;
            isOutside |= sides[from] > 0;
            if (sides[from] <= 0)
                inside.push_back(from);
            if (sides[from] >= 0)
                outside.push_back(from);
            if (sides[from] * sides[to] < 0)
            {
                const uint32_t between = cut(from, to);
                inside.push_back(between);
                outside.push_back(between);
            }
        }
        if (!isInside && !isOutside)
        {
            const uint32_t* indices = &mesh.indices[triangle * 3];
            isInside = paint.Distance((mesh.points[indices[0]] + mesh.points[indices[1]] + mesh.points[indices[2]]) / 3.0f) < 0;
            isOutside = !isInside;
        }
        if (isInside)
            add(inside, number);
        if (isOutside)
            add(outside, mesh.paints[triangle]);
    }
    mesh.indices = std::move(painted.indices);
    mesh.paints = std::move(painted.paints);
}

namespace
{
using Edge = std::pair<uint32_t, uint32_t>;

// Returns the edges between triangles of different paints. Each edge maps to the higher of the two paint numbers: that paint was applied
// later, so the edge is part of its outline.
std::map<Edge, int> OutlinesOfPaints(const Mesh& mesh)
{
    std::map<Edge, int> paintOf, outlines;
    for (size_t corner = 0; corner < mesh.indices.size(); ++corner)
    {
        const std::pair edge = std::minmax(mesh.indices[corner], mesh.indices[corner % 3 == 2 ? corner - 2 : corner + 1]);
        const int paint = mesh.paints[corner / 3];
        const auto [side, isNew] = paintOf.try_emplace(edge, paint);
        if (!isNew && side->second != paint)
            outlines[edge] = std::max(side->second, paint);
    }
    return outlines;
}

// Returns, for each edge, the opposite corners of the triangles on both sides.
std::map<Edge, std::vector<uint32_t>> TipsAt(const Mesh& mesh, const std::map<Edge, int>& edges)
{
    std::map<Edge, std::vector<uint32_t>> tips;
    for (size_t corner = 0; corner < mesh.indices.size(); ++corner)
    {
        const size_t first = corner / 3 * 3;
        const Edge edge = std::minmax(mesh.indices[corner], mesh.indices[first + (corner + 1) % 3]);
        if (edges.contains(edge))
            tips[edge].push_back(mesh.indices[first + (corner + 2) % 3]);
    }
    return tips;
}

// Returns true if a triangle can be split from `tip` to `middle`, a point near the middle of the opposite edge. Neither half may fold over
// or almost vanish.
bool CanSplit(Vector3 from, Vector3 to, Vector3 tip, Vector3 middle)
{
    constexpr float least = 0.1f;    // minimum area of each half, relative to the whole triangle
    const Vector3 whole = glm::cross(to - from, tip - from);
    const float size = glm::dot(whole, whole) * least;
    return glm::dot(glm::cross(middle - from, tip - from), whole) > size && glm::dot(glm::cross(to - middle, tip - middle), whole) > size;
}

// Returns the points at which the outlines of paints bend: without such a point, the outline would move by more than the tolerance.
std::vector<uint32_t> BendsOfPaints(const Mesh& mesh, float tolerance)
{
    std::map<uint32_t, std::vector<uint32_t>> neighbours;    // each point's neighbours along the outlines
    for (const auto& [edge, paint] : OutlinesOfPaints(mesh))
    {
        neighbours[edge.first].push_back(edge.second);
        neighbours[edge.second].push_back(edge.first);
    }

    std::vector<uint32_t> bends;
    std::unordered_set<uint32_t> straight;
    for (const auto& [point, others] : neighbours)
    {
        const bool isBetweenTwo = others.size() == 2 && !straight.contains(others[0]) && !straight.contains(others[1]);
        const Vector3 middle = isBetweenTwo ? (mesh.points[others[0]] + mesh.points[others[1]]) * 0.5f : Vector3(0);
        if (isBetweenTwo && glm::distance(mesh.points[point], middle) < tolerance)
            straight.insert(point);
        else
            bends.push_back(point);
    }
    return bends;
}

// Returns the mesh with as few triangles as the tolerance allows. Keeps the points in `toKeep`.
Mesh Simplified(const Mesh& mesh, float tolerance, const std::set<uint32_t>& toKeep)
{
    // A point on the outline of a paint becomes two vertices, one for each side. A point to keep gets two more vertices at its position,
    // because meshoptimizer doesn't remove a point with three or more vertices.
    std::map<std::pair<uint32_t, int>, uint32_t> numbers;
    std::vector<std::pair<uint32_t, int>> vertices;
    std::vector<Vector3> places;
    std::vector<uint32_t> indices;
    for (size_t corner = 0; corner < mesh.indices.size(); ++corner)
    {
        const std::pair vertex{mesh.indices[corner], mesh.paints[corner / 3]};
        const auto [number, isNew] = numbers.try_emplace(vertex, static_cast<uint32_t>(vertices.size()));
        if (isNew)
        {
            vertices.push_back(vertex);
            places.push_back(mesh.points[vertex.first]);
        }
        indices.push_back(number->second);
    }
    for (const uint32_t point : toKeep)
        places.insert(places.end(), 2, mesh.points[point]);

    const float extent = meshopt_simplifyScale(&places[0].x, places.size(), sizeof(Vector3));
    std::vector<uint32_t> simple(indices.size());
    simple.resize(meshopt_simplify(simple.data(), indices.data(), indices.size(), &places[0].x, places.size(), sizeof(Vector3), 0,
                                   tolerance / extent, 0, nullptr));

    Mesh result;
    std::unordered_map<uint32_t, uint32_t> kept;
    for (size_t corner = 0; corner < simple.size(); ++corner)
    {
        const auto [point, paint] = vertices[simple[corner]];
        const auto [number, isNew] = kept.try_emplace(point, static_cast<uint32_t>(result.points.size()));
        if (isNew)
            result.points.push_back(mesh.points[point]);
        result.indices.push_back(number->second);
        if (corner % 3 == 0)
            result.paints.push_back(paint);
    }
    return result;
}

// Returns the points of `mesh` that are near a triangle flipped by simplification. Such a triangle faces inwards and overlaps its
// neighbours.
std::vector<uint32_t> PointsAtFolds(const Mesh& simple, const Mesh& mesh, const DistanceField& field)
{
    constexpr float smallest = 0.05f;    // square metres; overlaps of smaller triangles don't flicker visibly
    std::vector<uint32_t> points;
    for (size_t corner = 0; corner < simple.indices.size(); corner += 3)
    {
        const Vector3 one = simple.points[simple.indices[corner]], other = simple.points[simple.indices[corner + 1]],
                      third = simple.points[simple.indices[corner + 2]], middle = (one + other + third) / 3.0f;
        const Vector3 facing = glm::cross(other - one, third - one) / 2.0f;
        const float reach = std::max({glm::distance(one, middle), glm::distance(other, middle), glm::distance(third, middle)});
        if (glm::length(facing) > smallest && glm::dot(facing, field.Gradient(middle, reach * 0.01f)) < 0)
            for (uint32_t point = 0; point < mesh.points.size(); ++point)
                if (glm::distance(mesh.points[point], middle) <= reach)
                    points.push_back(point);
    }
    return points;
}
}

void Simplify(Mesh& mesh, const DistanceField& field, float tolerance)
{
    constexpr int mostRounds = 4;
    if (mesh.indices.empty())
        return;
    const std::vector<uint32_t> bends = BendsOfPaints(mesh, tolerance);
    std::set<uint32_t> toKeep(bends.begin(), bends.end());
    Mesh simple;
    for (int round = 0; round < mostRounds; ++round)
    {
        simple = Simplified(mesh, tolerance, toKeep);
        const size_t before = toKeep.size();
        const std::vector<uint32_t> folds = PointsAtFolds(simple, mesh, field);
        toKeep.insert(folds.begin(), folds.end());
        if (toKeep.size() == before)
            break;
    }
    mesh = std::move(simple);
}

void Refine(Mesh& mesh, const DistanceField& field, const std::function<bool(uint32_t from, uint32_t to, Vector3& middle)>& isUneven)
{
    constexpr uint32_t whole = std::numeric_limits<uint32_t>::max();
    std::map<std::pair<uint32_t, uint32_t>, uint32_t> middles;
    const auto halve = [&](uint32_t from, uint32_t to)
    {
        const auto [place, isNew] = middles.try_emplace(std::minmax(from, to), whole);
        if (isNew)
        {
            const float length = glm::distance(mesh.points[from], mesh.points[to]);
            Vector3 middle = Pull(field, (mesh.points[from] + mesh.points[to]) * 0.5f, length * 0.2f);
            if (isUneven(from, to, middle))
            {
                place->second = static_cast<uint32_t>(mesh.points.size());
                mesh.points.push_back(middle);
            }
        }
        return place->second;
    };

    std::vector<uint32_t> indices;
    std::vector<int> paints;
    for (size_t triangle = 0; triangle < mesh.paints.size(); ++triangle)
    {
        const auto add = [&](uint32_t a, uint32_t b, uint32_t c)
        {
            indices.insert(indices.end(), {a, b, c});
            paints.push_back(mesh.paints[triangle]);
        };
        const uint32_t* old = &mesh.indices[triangle * 3];
        std::array<uint32_t, 3> corner{old[0], old[1], old[2]}, middle{halve(old[0], old[1]), halve(old[1], old[2]), halve(old[2], old[0])};
        const auto halved = 3 - std::ranges::count(middle, whole);
        // Rotate the order of the corners so that the unsplit edges come last.
        while ((halved == 2 && middle[2] != whole) || (halved == 1 && middle[0] == whole))
        {
            std::ranges::rotate(corner, corner.begin() + 1);
            std::ranges::rotate(middle, middle.begin() + 1);
        }
        const auto [a, b, c] = corner;
        if (halved == 0)
            add(a, b, c);
        else if (halved == 1)
        {
            add(a, middle[0], c);
            add(middle[0], b, c);
        }
        else if (halved == 2)
        {
            add(middle[0], b, middle[1]);
            add(a, middle[0], middle[1]);
            add(a, middle[1], c);
        }
        else
        {
            add(a, middle[0], middle[2]);
            add(middle[0], b, middle[1]);
            add(middle[1], c, middle[2]);
            add(middle[0], middle[1], middle[2]);
        }
    }
    mesh.indices = std::move(indices);
    mesh.paints = std::move(paints);
}

void RoundPaints(Mesh& mesh, const DistanceField& base, const std::vector<const DistanceField*>& paints)
{
    // An edge gets an extra point if it misses the outline by more than this many metres. This only happens in large triangles, such as
    // those of the ground.
    constexpr float tolerance = 0.006f;
    for (int round = 0; round < 3; ++round)
    {
        const auto outlines = OutlinesOfPaints(mesh);
        const auto tips = TipsAt(mesh, outlines);
        Refine(mesh, base,
               [&](uint32_t from, uint32_t to, Vector3& middle)
               {
                   const auto outline = outlines.find(std::minmax(from, to));
                   const Vector3 straight = middle;
                   return outline != outlines.end() &&
                          PullToOutline(base, *paints[outline->second], middle, glm::distance(mesh.points[from], mesh.points[to])) &&
                          glm::distance(middle, straight) > tolerance &&
                          std::ranges::all_of(tips.at(outline->first), [&](uint32_t tip)
                                              { return CanSplit(mesh.points[from], mesh.points[to], mesh.points[tip], middle); });
               });
    }
}
