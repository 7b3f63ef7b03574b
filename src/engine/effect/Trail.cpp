/*
 * Keeps the recent way of a moving node as a queue of points, the newest first, and draws it as a
 * band or as a row of pictures. The late frame ages the points, drops the oldest from the back and
 * lets the front one follow the node. Drawing changes nothing in the queue: a picture's name leads
 * to the dots, and otherwise two points or more make a band.
 */
#include "engine/effect/Trail.h"

#include "engine/effect/Sharpness.h"
#include "engine/object/Clock.h"
#include "engine/render/Pictures.h"

namespace {

const Color kPlum = Color::Hex(0x3B2245);

}

void Trail::OnDisable()
{
    Drawable::OnDisable();
    // Else a node enabled again elsewhere would draw a band from its old place.
    Clear();
}

void Trail::OnLateFrame()
{
    const Vec2 here = GetNode().WorldPosition();
    if (_points.size() == 1 && _points[0].position == here) {
        return; // at rest, and the way here has faded
    }
    const float delta = _unscaledTime ? Clock::UnscaledDelta() : Clock::Delta();
    for (Point& point : _points) {
        point.age += delta;
    }
    // All points age by the same step, so the back is always the oldest and the search can stop at
    // the first that stays.
    while (!_points.empty() && _points.back().age >= _time) {
        _points.pop_back();
    }
    // the newest point travels along until it is far enough from the one before
    if (_points.size() < 2 || Vec2::Distance(_points[1].position, here) >= _spacing) {
        // The former front stays where the node stood a frame ago: with a spacing of 0.3 and the
        // point before at x = 0, a node at 0.2 and then at 0.35 leaves a fixed point at 0.2.
        _points.push_front({ here, 0 });
    } else {
        _points.front() = { here, 0 };
    }
}

void Trail::Draw(DrawList& list)
{
    if (!_picture.empty()) {
        DrawDots(list);
    } else if (_points.size() > 1) {
        // The wider plum band comes first, so that the coloured one covers its middle.
        if (_outline > 0) {
            DrawBand(list, _outline, kPlum.WithAlpha(_color.a));
        }
        DrawBand(list, 0, _color);
    }
}

void Trail::DrawBand(DrawList& list, float edge, Color color) const
{
    std::vector<Vertex> vertices;
    std::vector<uint32_t> indices;
    const uint32_t packed = PackColor(color);
    for (size_t i = 0; i < _points.size(); ++i) {
        const Point& point = _points[i];
        // From the older neighbour to the newer one; at both ends the point stands in for the
        // neighbour it lacks.
        const Vec2 along = (_points[i > 0 ? i - 1 : i].position - _points[std::min(i + 1, _points.size() - 1)].position)
                               .Normalized();
        const float share = std::min(point.age / _time, 1.f);
        // Half the width at this age: from 1 to 0 within 0.5 seconds, a point aged 0.25 gets 0.25
        // to each side.
        const Vec2 side = Vec2 { -along.y, along.x } * ((_width + (_endWidth - _width) * share) / 2 + edge);
        vertices.push_back({ point.position + side, {}, packed });
        vertices.push_back({ point.position - side, {}, packed });
        if (i > 0) {
            // Each point has two vertices, so the second point (i = 1) gives the triangles 0, 1, 2
            // and 1, 3, 2.
            const auto at = static_cast<uint32_t>(2 * i);
            indices.insert(indices.end(), { at - 2, at - 1, at, at - 1, at + 1, at });
        }
    }
    list.AddTriangles(0, vertices, indices);
}

void Trail::DrawDots(DrawList& list) const
{
    const Picture picture = Pictures::Instance().Get(_picture, WidthForMany(GetNode(), _width));
    // Runs from the oldest to the newest, so newer pictures lie on top.
    for (size_t i = _points.size(); i-- > 1;) { // the first lies under what leaves the trail
        const float share = std::min(_points[i].age / _time, 1.f);
        const float half = (_width + (_endWidth - _width) * share) / 2;
        const Vec2 at = _points[i].position;
        // An upright square, whatever the picture's own shape.
        const Vec2 corners[] = { at + Vec2 { -half, half }, at + Vec2 { half, half }, at + Vec2 { half, -half },
            at + Vec2 { -half, -half } };
        list.AddQuad(picture.texture, corners, picture.uv, PackColor(_color));
    }
}

void Trail::Describe(Settings& settings)
{
    Drawable::Describe(settings);
    settings("time", _time);
    settings("width", _width);
    settings("end", _endWidth);
    settings("spacing", _spacing);
    settings("outline", _outline);
    settings("picture", _picture);
    settings("unscaled", _unscaledTime);
}
