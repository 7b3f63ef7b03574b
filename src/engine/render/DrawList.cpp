/*
 * Collects triangles as vertices, indices and commands, where a command is a run of indices with
 * the same texture, blend and clip. Quads go through `AddTriangles`, whole lists through `Append`;
 * both shift the indices to their new place and leave it to `AddCommand` to extend the last
 * command or start another. The clip set at that moment goes into the command, so `SetClip` has to
 * come before what it should cut.
 */
#include "engine/render/DrawList.h"

uint32_t PackColor(Color color)
{
    // Rounds to the nearest step: 0.5 gives 128. Red 1, green 0.5, blue 0 and alpha 1 pack to
    // 0xFF0080FF.
    const auto byte = [](float value) { return static_cast<uint32_t>(std::clamp(value, 0.f, 1.f) * 255 + 0.5f); };
    return byte(color.r) | byte(color.g) << 8 | byte(color.b) << 16 | byte(color.a) << 24;
}

void DrawList::Clear()
{
    _vertices.clear();
    _indices.clear();
    _commands.clear();
    _clip = {};
}

/// Nothing is drawn where `uv` reaches above or below the texture: there the picture is blank.
void DrawList::AddQuad(TextureId texture, const Vec2 (&corners)[4], const Rect& uv, uint32_t color, Blend blend)
{
    const float top = std::clamp(uv.min.y, 0.f, 1.f);
    const float bottom = std::clamp(uv.max.y, 0.f, 1.f);
    if (top != uv.min.y || bottom != uv.max.y) {
        const auto at = [&](Vec2 from, Vec2 to, float v) {
            return from + (to - from) * ((v - uv.min.y) / (uv.max.y - uv.min.y));
        };
        // For `uv` from -0.4 to 1.6 the quad is cut at 0.2 and 0.7 of its height. The cuts run
        // along the left and right edges, so turned quads work too. The inner call gets 0 to 1 and
        // doesn't cut again. If both ends clamp to the same value, nothing of the texture is in
        // reach.
        if (top != bottom) {
            AddQuad(texture,
                { at(corners[0], corners[3], top), at(corners[1], corners[2], top), at(corners[1], corners[2], bottom),
                    at(corners[0], corners[3], bottom) },
                { { uv.min.x, top }, { uv.max.x, bottom } }, color, blend);
        }
        return;
    }
    const Vertex vertices[] = {
        { corners[0], uv.min, color },
        { corners[1], { uv.max.x, uv.min.y }, color },
        { corners[2], uv.max, color },
        { corners[3], { uv.min.x, uv.max.y }, color },
    };
    static constexpr uint32_t kIndices[] = { 0, 1, 2, 0, 2, 3 };
    AddTriangles(texture, vertices, kIndices, blend);
}

void DrawList::AddTriangles(
    TextureId texture, std::span<const Vertex> vertices, std::span<const uint32_t> indices, Blend blend)
{
    if (indices.empty()) {
        return;
    }
    const auto firstVertex = static_cast<uint32_t>(_vertices.size());
    const auto firstIndex = static_cast<uint32_t>(_indices.size());
    _vertices.insert(_vertices.end(), vertices.begin(), vertices.end());
    _indices.insert(_indices.end(), indices.begin(), indices.end());
    // The caller's indices count from its own first vertex: with 8 vertices already here, 0
    // becomes 8.
    for (size_t i = firstIndex; i < _indices.size(); i++) {
        _indices[i] += firstVertex;
    }
    AddCommand({ texture, blend, _clip, firstIndex, static_cast<uint32_t>(indices.size()) });
}

void DrawList::Append(const DrawList& other)
{
    const auto firstVertex = static_cast<uint32_t>(_vertices.size());
    const auto firstIndex = static_cast<uint32_t>(_indices.size());
    _vertices.insert(_vertices.end(), other._vertices.begin(), other._vertices.end());
    _indices.insert(_indices.end(), other._indices.begin(), other._indices.end());
    for (size_t i = firstIndex; i < _indices.size(); i++) {
        _indices[i] += firstVertex;
    }
    for (DrawCommand command : other._commands) {
        command.firstIndex += firstIndex;
        command.clip = command.clip.Empty() ? _clip : command.clip;
        AddCommand(command);
    }
}

void DrawList::AddCommand(const DrawCommand& command)
{
    if (!_commands.empty()) {
        DrawCommand& last = _commands.back();
        // Extending works only because both callers have just put the new indices at the end,
        // right behind those of the last command.
        if (last.texture == command.texture && last.blend == command.blend && last.clip == command.clip) {
            last.indexCount += command.indexCount;
            return;
        }
    }
    _commands.push_back(command);
}
