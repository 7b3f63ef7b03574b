#pragma once

#include "engine/render/DrawList.h"

/// Copies triangles that renderers take as they are: texture coordinates inside the texture, and no piece wider or
/// higher than a limit, unless it is a plain box.
class TriangleCutter {
public:
    /// With a `pixel`, the edges of plain boxes move to whole steps of it: the software renderer rounds a box's place
    /// and its size each for itself, which would leave seams between neighbours.
    void Cut(std::span<const Vertex> vertices, std::span<const uint32_t> indices, float largestPiece, float pixel = 0);

    std::span<const Vertex> Vertices() const { return _vertices; }
    std::span<const uint32_t> Indices() const { return _indices; }

private:
    void AddTriangle(const Vertex& a, const Vertex& b, const Vertex& c);
    /// Cut into tiles, which the software renderer draws faster and cleaner than slanted triangles.
    void AddQuad(const Vertex& a, const Vertex& b, const Vertex& c, const Vertex& d);

    float _largestPiece = 0;
    float _pixel = 0;
    std::vector<Vertex> _vertices;
    std::vector<uint32_t> _indices;
};
