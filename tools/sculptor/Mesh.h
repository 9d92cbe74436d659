#pragma once

#include "tools/sculptor/Shape.h"

// A triangle mesh. Seen from outside, the vertices of each triangle are in clockwise order.
struct Mesh
{
    std::vector<Vector3> points;
    std::vector<uint32_t> indices;    // indices into `points`, three per triangle
    std::vector<int> paints;          // for each triangle, the number of the paint that colours it, or -1 for none
};

// A paint is a surface without a mesh. It only colours the part of another surface, the base, that lies inside the paint's shapes
// (Surface::paints). In the functions below, `base` and `paint` are the distance fields of these two surfaces.

// Returns the field's surface as a mesh. `cell` is the cell size of the sampling grid, in metres.
Mesh ExtractSurface(const DistanceField& field, float cell);

// Splits the triangles along the outline of a paint. Inside the outline, sets Mesh::paints to `number`.
void Paint(Mesh& mesh, const DistanceField& base, const DistanceField& paint, int number);

// Adds points to the outlines of paints where they are too angular.
void RoundPaints(Mesh& mesh, const DistanceField& base, const std::vector<const DistanceField*>& paints);

// Removes as many triangles as possible without moving the surface by more than `tolerance` metres.
void Simplify(Mesh& mesh, const DistanceField& field, float tolerance);

// Splits all edges for which isUneven returns true. Each edge is split only once. isUneven may also move the new point, `middle`.
void Refine(Mesh& mesh, const DistanceField& field, const std::function<bool(uint32_t from, uint32_t to, Vector3& middle)>& isUneven);
