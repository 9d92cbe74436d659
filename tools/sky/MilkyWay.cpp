#include "tools/sky/MilkyWay.h"

#include <sstream>

namespace
{
using Brightness = std::vector<float>;    // by row and column

float& At(Brightness& sky, int x, int y)
{
    return sky[static_cast<size_t>(y) * MilkyWay::Width + (x + MilkyWay::Width) % MilkyWay::Width];
}

// Where the outlines of a level cross each column, from the south pole up: what lies between two crossings is inside.
using Crossings = std::array<std::vector<float>, MilkyWay::Width>;

void Cross(Crossings& crossings, Vector2 from, Vector2 to)
{
    constexpr float columnsPerDegree = MilkyWay::Width / 360.0f;
    to.x = from.x + std::remainder(to.x - from.x, 360.0f);    // the short way round
    if (from.x > to.x)
        std::swap(from, to);
    for (int x = static_cast<int>(std::ceil(from.x * columnsPerDegree)); x < to.x * columnsPerDegree; ++x)
    {
        const float share = (x / columnsPerDegree - from.x) / (to.x - from.x);
        crossings[(x % MilkyWay::Width + MilkyWay::Width) % MilkyWay::Width].push_back(glm::mix(from.y, to.y, share));
    }
}

void Fill(Brightness& sky, Crossings& crossings, float light)
{
    for (int x = 0; x < MilkyWay::Width; ++x)
    {
        std::vector<float>& heights = crossings[x];
        std::ranges::sort(heights);
        for (size_t pair = 0; pair + 1 < heights.size(); pair += 2)
            for (int y = 0; y < MilkyWay::Height; ++y)
            {
                const float declination = 90 - (y + 0.5f) * 180 / MilkyWay::Height;
                if (declination > heights[pair] && declination < heights[pair + 1])
                    At(sky, x, y) += light;
            }
    }
}

// Three runs of a plain mean are as soft as a bell. Towards the poles a degree is more columns wide.
void Soften(Brightness& sky, float degrees)
{
    const auto mean = [&](auto reachOf, auto place)
    {
        Brightness soft(sky.size());
        for (int y = 0; y < MilkyWay::Height; ++y)
        {
            const int reach = reachOf(y);
            for (int x = 0; x < MilkyWay::Width; ++x)
            {
                float sum = 0;
                for (int step = -reach; step <= reach; ++step)
                    sum += place(x, y, step);
                At(soft, x, y) = sum / static_cast<float>(2 * reach + 1);
            }
        }
        sky = std::move(soft);
    };
    const int rows = static_cast<int>(std::lround(degrees * MilkyWay::Height / 180));
    for (int run = 0; run < 3; ++run)
    {
        mean([&](int y) { return std::min(120, static_cast<int>(rows / std::sin((y + 0.5f) * glm::pi<float>() / MilkyWay::Height))); },
             [&](int x, int y, int step) { return At(sky, x + step, y); });
        mean([&](int) { return rows; }, [&](int x, int y, int step) { return At(sky, x, std::clamp(y + step, 0, MilkyWay::Height - 1)); });
    }
}
}

std::string MilkyWay::Draw(const std::string& outlines)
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
            Cross(levels[level], outline[index], outline[(index + 1) % outline.size()]);
    }

    Brightness sky(static_cast<size_t>(Width) * Height);
    for (auto& [level, crossings] : levels)
        Fill(sky, crossings, 1 / 5.0f);

    // Its light fades out softly around what stands out.
    Brightness haze = sky;
    Soften(sky, 0.9f);
    Soften(haze, 4);

    std::string bytes;
    for (size_t index = 0; index < sky.size(); ++index)
        bytes += static_cast<char>(std::lround(std::clamp(sky[index] * 0.5f + haze[index] * 0.6f, 0.0f, 1.0f) * 255));
    return bytes;
}
