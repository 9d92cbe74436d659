#pragma once

#include "engine/Std.h"

// A rounded shape of a model, defined as a signed distance field: the distance from any point to the surface, negative inside.
struct Shape
{
    enum class Kind
    {
        Ball,      // first: centre; second: radius along each axis
        Limb,      // first, second: the two ends; radii: one for each end
        Box,       // first: centre; second: half the size
        Ring,      // a horizontal ring; first: centre; radii.x: radius of the ring; radii.y: half its thickness
        Turned,    // a solid of revolution about the y axis, like a vase; first: centre; outline: radius and height of each point
        Plate,     // a flat shape that stands upright; first: centre; outline: x and y of each point; radii.x: half the depth
        Pad,       // seen from above, a rectangle with round corners; first: centre; second: half the size
    };

    enum class Use
    {
        Add,
        Cut,     // removes the parts of earlier shapes that are inside this one
        Keep,    // removes the parts of earlier shapes that are outside this one
    };

    Kind kind = Kind::Ball;
    Use use = Use::Add;
    Vector3 first{0}, second{0};
    Vector2 radii{0};
    float corner = 0;                // radius of the rounded edges, in metres
    int sides = 0;                   // number of flat sides of a Turned shape; 0 for a round one
    std::vector<Vector2> outline;    // a closed polygon
    float blend = 0;                 // metres over which the shape blends into the shapes before it; 0 leaves a sharp edge
    bool isOwn = false;              // true to give the shape its own mesh: a coat then has no hole where a sleeve moves away from it
    std::vector<int> bones;          // indices of the bones that move the shape; if there are several, it bends at the joints between them

    // Applies a transform after all earlier ones. It may rotate, move, mirror and uniformly scale the shape.
    void Place(const glm::mat4x3& place);

    // Prepares the functions below. Call this after setting all fields, and again after Place().
    void Finish();

    float Distance(Vector3 point) const;

    const Vector3& Centre() const { return _centre; }    // centre of the bounding box and of the bounding sphere

    const Vector3& HalfSize() const { return _halfSize; }    // half the size of the bounding box

    float Reach() const { return _reach; }    // radius of the bounding sphere

    float Thinnest() const { return _thinnest; }    // size of the finest feature, in metres

private:
    float LocalDistance(Vector3 point) const;

    glm::mat4x3 _place{1}, _inverse{1};
    float _scale = 1;
    Vector3 _centre{0}, _halfSize{0};
    float _reach = 0, _thinnest = 0;
};

glm::mat4x3 Combine(const glm::mat4x3& outer, const glm::mat4x3& inner);

// A list of shapes, which are combined in this order into a single surface.
class DistanceField
{
public:
    std::vector<Shape> shapes;

    float Distance(Vector3 point) const;
    Vector3 Gradient(Vector3 point, float step) const;       // the vector points outwards; the field is sampled at a distance of `step`
    std::pair<Vector3, Vector3> Bounds() const;              // minimum and maximum corners of the bounding box
    const std::vector<int>& BonesAt(Vector3 point) const;    // the bones of the nearest shape
};
