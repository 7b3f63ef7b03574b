#pragma once

#include "engine/render/Pictures.h"

/// The ways in which a picture covers a box.
struct PictureMesh {
    PictureMesh(DrawList& target, const Picture& shown, const Rect& where, uint32_t tint)
        : list(target)
        , picture(shown)
        , box(where)
        , uv(shown.uv)
        , color(tint)
    {
    }

    void AddWhole() { AddPiece(box, uv); }
    /// Corners keep their size, or shrink evenly in a box too small for them.
    void AddSliced();
    /// At its own size, again and again from the upper left on.
    void AddTiled();
    /// From the left or the bottom on. A picture with corners keeps them, so that a bar stays round at both ends.
    void AddPart(float amount, bool vertical, bool inverted);
    /// Clockwise round the lower left corner, the middle of the lower edge or the middle of the box.
    void AddWedge(float amount, float turn, bool inverted);

    DrawList& list;
    const Picture& picture;
    Rect box;
    Rect uv; // min is the upper left corner
    uint32_t color;

private:
    void AddPiece(const Rect& where, const Rect& part)
    {
        const Vec2 corners[] = { { where.min.x, where.max.y }, where.max, { where.max.x, where.min.y }, where.min };
        list.AddQuad(picture.texture, corners, part, color);
    }
};
