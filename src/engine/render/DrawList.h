#pragma once

#include "base/Geometry.h"

#include <cstdint>
#include <span>
#include <vector>

/// A texture of the device; 0 is plain white.
using TextureId = uint32_t;

struct Vertex {
    Vec2 position;
    Vec2 uv;
    uint32_t color; // R, G, B, A from the lowest byte on
};

enum class Blend : uint8_t { Normal, Add };

struct DrawCommand {
    TextureId texture = 0;
    Blend blend = Blend::Normal;
    Rect clip; // empty: everything shows
    uint32_t firstIndex = 0;
    uint32_t indexCount = 0;
};

/// Triangles in drawing order. Neighbours with the same texture, blend and clip share one command.
class DrawList {
public:
    void Clear();
    void SetClip(const Rect& clip) { _clip = clip; }
    const Rect& Clip() const { return _clip; }

    /// Corners as on the picture: upper left (the one of `uv.min`), upper right, lower right, lower left.
    void AddQuad(
        TextureId texture, const Vec2 (&corners)[4], const Rect& uv, uint32_t color, Blend blend = Blend::Normal);
    void AddTriangles(TextureId texture, std::span<const Vertex> vertices, std::span<const uint32_t> indices,
        Blend blend = Blend::Normal);
    /// What has no clip of its own takes this list's.
    void Append(const DrawList& other);

    std::span<const Vertex> Vertices() const { return _vertices; }
    /// For moving or tinting what is there.
    std::span<Vertex> EditVertices() { return _vertices; }
    std::span<const uint32_t> Indices() const { return _indices; }
    std::span<const DrawCommand> Commands() const { return _commands; }

private:
    void AddCommand(const DrawCommand& command);

    std::vector<Vertex> _vertices;
    std::vector<uint32_t> _indices;
    std::vector<DrawCommand> _commands;
    Rect _clip;
};

uint32_t PackColor(Color color);
/// The same colour with its opacity multiplied.
inline uint32_t FadeColor(uint32_t color, float alpha)
{
    return (color & 0xFFFFFF) | static_cast<uint32_t>(static_cast<float>(color >> 24) * alpha + 0.5f) << 24;
}
