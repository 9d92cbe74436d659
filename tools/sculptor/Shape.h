#pragma once

#include "engine/Std.h"

// One rounded shape of a model: how far a point is from its surface, below 0 inside.
struct Shape
{
    enum class Kind
    {
        Ball,      // first: centre, second: radii
        Limb,      // from first to second, with a radius at each end
        Box,       // first: centre, second: half size
        Ring,      // first: centre; lies flat; radii: of the ring, of its body
        Turned,    // first: centre; outline: radius and height, turned about the upright axis
        Plate,     // first: centre; outline: right and up, radii: half its depth
        Pad,       // first: centre, second: half size; nearly a rectangle seen from above
    };

    enum class Use
    {
        Add,
        Cut,     // takes itself away from what was before
        Keep,    // keeps what is inside it
    };

    Kind kind = Kind::Ball;
    Use use = Use::Add;
    Vector3 first{0}, second{0};
    Vector2 radii{0};
    float corner = 0;
    int sides = 0;                   // of a turned one; 0 is round
    std::vector<Vector2> outline;    // closed
    float blend = 0;                 // how softly it melts into what was before
    bool isOwn = false;              // doesn't melt: what it moves away from is whole beneath
    std::vector<int> bones;          // it hangs on these, each from its joint to the next one's

    // Puts it somewhere else in the model: turned, moved, mirrored or larger, never stretched.
    void Place(const glm::mat4x3& place);

    // To be called once all of the above is said.
    void Finish();

    float Distance(Vector3 point) const;

    const Vector3& Centre() const { return _centre; }    // of the box and of the ball that hold it whole

    const Vector3& HalfSize() const { return _halfSize; }

    float Reach() const { return _reach; }

    float Thinnest() const { return _thinnest; }    // its finest feature

private:
    float LocalDistance(Vector3 point) const;

    glm::mat4x3 _place{1}, _inverse{1};
    float _scale = 1;
    Vector3 _centre{0}, _halfSize{0};
    float _reach = 0, _thinnest = 0;
};

glm::mat4x3 Combine(const glm::mat4x3& outer, const glm::mat4x3& inner);

// Shapes that melt into each other, in their order.
class DistanceField
{
public:
    std::vector<Shape> shapes;

    float Distance(Vector3 point) const;
    Vector3 Gradient(Vector3 point, float step) const;    // points outwards
    std::pair<Vector3, Vector3> Bounds() const;
    const std::vector<int>& BonesAt(Vector3 point) const;    // of the shape that it lies in, or next to
};
