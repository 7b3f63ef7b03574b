/*
 * Draws a picture along a line of points as a row of textured quads. OnLateFrame compares the
 * children's positions with those of the last fill and asks for new geometry when they differ.
 * FillGeometry then stores the positions, which ends the difference, and cuts each stretch into
 * pieces.
 */
#include "engine/widget/Strip.h"

#include "engine/render/Pictures.h"

std::vector<Vec2> Strip::Bones() const
{
    std::vector<Vec2> bones;
    for (size_t i = 0; i < GetNode().ChildCount(); ++i) {
        bones.push_back(GetNode().Child(i)->Position());
    }
    return bones;
}

void Strip::OnLateFrame()
{
    if (GetNode().ChildCount() > 1 && Bones() != _points) {
        MarkChanged();
    }
}

void Strip::FillGeometry(DrawList& list)
{
    if (GetNode().ChildCount() > 1) {
        _points = Bones();
    }
    if (_points.size() < 2) {
        const Rect box = LocalBox();
        _points = { { box.Center().x, box.max.y }, { box.Center().x, box.min.y } };
    }
    // The picture stands upright: its length is the strip's. Each stretch between two bones is cut where the picture
    // begins again.
    const Picture& picture = Pictures::Instance().Get(_picture, _thickness, IsGrey());
    // Keeps the picture's proportions: 32 by 64 at thickness 16 repeats every 32. The minimum of 1
    // keeps the loop below advancing.
    const float repeat = std::max(picture.size.y * _thickness / picture.size.x, 1.f);
    const uint32_t color = PackColor(Tint());
    // Half the thickness, square to the line between a point's neighbours; an end point stands in
    // for its missing one. Stretches that meet share this edge, so a bend leaves no gap.
    const auto across = [this](size_t i) {
        const Vec2 before = _points[i > 0 ? i - 1 : i];
        const Vec2 after = _points[std::min(i + 1, _points.size() - 1)];
        const Vec2 along = (after - before).Normalized();
        return Vec2 { -along.y, along.x } * (_thickness / 2);
    };
    float run = 0; // within the picture
    for (size_t i = 0; i + 1 < _points.size(); ++i) {
        const float length = Vec2::Distance(_points[i], _points[i + 1]);
        // The tolerance drops slivers, and two bones in one place skip the loop, so nothing is
        // divided by a zero length.
        for (float from = 0; from < length - 0.01f;) {
            const float to = std::min(from + repeat - run, length);
            const auto edge = [&](float at, float side) {
                const float t = at / length;
                return Vec2::Lerp(_points[i], _points[i + 1], t) + Vec2::Lerp(across(i), across(i + 1), t) * side;
            };
            const float texture = picture.uv.max.y - picture.uv.min.y;
            const Rect uv { { picture.uv.min.x, picture.uv.min.y + texture * run / repeat },
                { picture.uv.max.x, picture.uv.min.y + texture * (run + to - from) / repeat } };
            const Vec2 corners[] = { edge(from, 1), edge(from, -1), edge(to, -1), edge(to, 1) };
            list.AddQuad(picture.texture, corners, uv, color);
            run += to - from;
            // What is left of the picture carries over to the next stretch. With repeat 32, run 20
            // and length 50, the cuts fall at 12, 44 and 50, and run ends at 6.
            run = run > repeat - 0.01f ? 0 : run;
            from = to;
        }
    }
}

void Strip::Describe(Settings& settings)
{
    Widget::Describe(settings);
    settings("picture", _picture);
    settings("thickness", _thickness);
    settings("points", _points);
}
