#pragma once

#include "tools/sculptor/Shape.h"

// Triangles over shared points, outwards by the right-hand rule: clockwise in the game's axes.
struct Mesh
{
    std::vector<Vector3> points;
    std::vector<uint32_t> corners;    // three a triangle
    std::vector<int> paints;          // one a triangle: which paint covers it, -1 for none
};

// The surface of a field, caught in cells of this size.
Mesh ExtractSurface(const DistanceField& field, float cell);

// Cuts the triangles where a paint begins, and says which of them it covers.
void Paint(Mesh& mesh, const DistanceField& base, const DistanceField& paint, int number);

// Bends the outlines of paints where the cells have caught them too roughly.
void RoundPaints(Mesh& mesh, const DistanceField& base, const std::vector<const DistanceField*>& paints);

// Leaves out what does not show: as few triangles as keep the form within the tolerance.
void Simplify(Mesh& mesh, const DistanceField& field, float tolerance);

// Halves each edge that has something to show in its middle, as often as the judge says so. It may also move the middle.
void Refine(Mesh& mesh, const DistanceField& field, const std::function<bool(uint32_t from, uint32_t to, Vector3& middle)>& isUneven);
