/*
 * Draws pictures as quads in world coordinates: a single one, one with an end that doesn't
 * stretch, and a ribbon along a chain of nodes. Each `Draw` asks its `NamedPicture` for a picture
 * sharp enough for the width it has in the world, and draws nothing without one. `Camera::Add`
 * calls them and turns the result into pixels.
 */
#include "engine/render/Drawables.h"

#include "engine/render/Pictures.h"

namespace {

/// `box` in the node's units.
void AddPicture(
    DrawList& list, const Picture& picture, const Affine& matrix, const Rect& box, const Rect& uv, Color color)
{
    // The list wants the picture's upper left corner first, and y points up here, so that is min x
    // with max y.
    const Vec2 corners[4] = { matrix * Vec2 { box.min.x, box.max.y }, matrix * box.max,
        matrix * Vec2 { box.max.x, box.min.y }, matrix * box.min };
    list.AddQuad(picture.texture, corners, uv, PackColor(color));
}

/// The part of a picture from `from` to `to` across (0 to 1).
Rect Across(const Rect& uv, float from, float to)
{
    const float width = uv.Size().x;
    return { { uv.min.x + width * from, uv.min.y }, { uv.min.x + width * to, uv.max.y } };
}

/// A smooth curve through the points; `t` counts them.
Vec2 CurveAt(const std::vector<Vec2>& points, float t)
{
    const size_t last = points.size() - 1;
    // Needs at least two points. At the last point `i` stays one short and `u` is 1, so the curve
    // ends exactly there.
    const size_t i = std::min(static_cast<size_t>(t), last - 1);
    const float u = t - static_cast<float>(i);
    const Vec2 b = points[i];
    const Vec2 c = points[i + 1];
    // An end has no neighbour beyond it, so the next point is mirrored through it.
    const Vec2 a = i > 0 ? points[i - 1] : b * 2 - c;
    const Vec2 d = i + 1 < last ? points[i + 2] : c * 2 - b;
    // A Catmull-Rom spline: `u` of 0 gives `b` and 1 gives `c`, with a direction at each that
    // follows from the points on both sides.
    return b + ((c - a) + ((a * 2 - b * 5 + c * 4 - d) + (b * 3 - a - c * 3 + d) * u) * u) * (u / 2);
}

}

Maybe<const Picture> NamedPicture::Get(float width)
{
    if (name.empty()) {
        return nullptr;
    }
    Pictures& pictures = Pictures::Instance();
    constexpr float kMostStretch = 1.5f;
    // Looks again when the name or the pictures changed, or when the width outgrew the last one by
    // half: found for 2 units, a picture serves up to 3. Getting smaller never causes a new
    // search.
    if (!_found || _version != pictures.Version() || _foundName != name || width > _foundWidth * kMostStretch) {
        _foundWidth = width;
        _found = &pictures.Get(name, width * Camera::Sharpness());
        _foundName = name;
        _version = pictures.Version();
    }
    return _found;
}

void PicturedDrawable::Describe(Settings& settings)
{
    Drawable::Describe(settings);
    settings("picture", _picture.name);
}

// --- one picture

void PictureDrawable::Describe(Settings& settings)
{
    PicturedDrawable::Describe(settings);
    settings("at", _at);
    settings("size", _size);
    settings("rigid", _rigid);
}

void PictureDrawable::Draw(DrawList& list)
{
    const Affine& matrix = GetNode().Matrix();
    const Vec2 scale = matrix.Scale();
    const float width = _size.x * std::abs(_rigid ? scale.y : scale.x);
    if (const Maybe<const Picture> picture = _picture.Get(width)) {
        Vec2 size = _size;
        // A rigid picture follows the vertical scale in both directions. With a width of 2 and a
        // scale of 4 by 1 it becomes 0.5 here, and the matrix makes that 2 again.
        if (_rigid && scale.x != 0) {
            size.x *= std::abs(scale.y / scale.x);
        }
        AddPicture(list, *picture, matrix, Rect::Around(_at, size), picture->uv, _color);
    }
}

// --- a stretched picture

void MeshDrawable::Describe(Settings& settings)
{
    PicturedDrawable::Describe(settings);
    settings("at", _at);
    settings("size", _size);
    settings("end", _end);
}

void MeshDrawable::Draw(DrawList& list)
{
    const Affine& matrix = GetNode().Matrix();
    const Vec2 scale = matrix.Scale();
    const Maybe<const Picture> picture = _picture.Get(_size.x * std::abs(scale.y));
    if (!picture || _size.x <= 0 || scale.x == 0) {
        return;
    }
    const Rect box = Rect::Around(_at, _size);
    // The end keeps its proportions while the rest takes up the stretch. With a width of 4, an end
    // of 1 and a scale of 2 by 1, the end gets 0.5 of the box, which is 1 in the world; the first
    // 3/4 of the picture fill the other 3.5. In a box too narrow for it, the end takes the whole
    // width.
    const float end = std::min(_end * std::abs(scale.y / scale.x), _size.x);
    const float seam = 1 - _end / _size.x;
    const Vec2 split { box.max.x - end, box.min.y };
    AddPicture(list, *picture, matrix, { box.min, { split.x, box.max.y } }, Across(picture->uv, 0, seam), _color);
    AddPicture(list, *picture, matrix, { split, box.max }, Across(picture->uv, seam, 1), _color);
}

// --- along a chain

void RibbonDrawable::Describe(Settings& settings)
{
    PicturedDrawable::Describe(settings);
    settings("bones", _bones);
    settings("length", _length);
    settings("width", _width);
    settings("repeat", _repeat);
}

void RibbonDrawable::Draw(DrawList& list)
{
    const float scale = std::abs(GetNode().WorldScale().x);
    const Maybe<const Picture> picture = _picture.Get(_width * scale);
    if (!picture || !_bones) {
        return;
    }
    std::vector<Vec2> points;
    float length = 0;
    // Follows the first child of each node. The last one adds a tip at `_length` along its own y
    // axis, so there are always the two points that `CurveAt` needs.
    for (Maybe<Node> bone = _bones.Get(); bone; bone = bone->Child(0)) {
        points.push_back(bone->WorldPosition());
        if (bone->ChildCount() == 0) {
            points.push_back(bone->ToWorld({ 0, _length }));
        }
    }
    for (size_t i = 1; i < points.size(); ++i) {
        length += Vec2::Distance(points[i - 1], points[i]);
    }
    // A whole number of pictures, so that none is cut off: a length of 7 with a repeat of 2 gives
    // 4 of them, in 3 pieces each. The lower limit keeps a repeat of 0 from dividing by zero.
    const int repeats = std::max(1, ToInt(std::round(length / std::max(_repeat * scale, 1e-3f))));
    const int pieces = std::max(2, 12 / repeats); // of one picture
    // Steps are spread evenly over the points, not over the length, so a longer bone gets longer
    // pieces.
    const auto at = [&, steps = static_cast<float>(pieces * repeats)](
                        float step) { return CurveAt(points, step / steps * static_cast<float>(points.size() - 1)); };
    const auto side = [&](float step) {
        // The direction is taken from half a step on either side. It must not go below 0, which
        // `CurveAt` can't turn into an index; past the end the last curve simply runs on.
        const Vec2 along = (at(step + 0.5f) - at(std::max(step - 0.5f, 0.f))).Normalized();
        return Vec2 { along.y, -along.x } * (_width * scale / 2);
    };
    Vec2 before = at(0);
    Vec2 beforeSide = side(0);
    for (int i = 0; i < pieces * repeats; ++i) {
        const float step = static_cast<float>(i + 1);
        const Vec2 next = at(step);
        const Vec2 nextSide = side(step);
        // Starts over with each picture: with 3 pieces, `i` of 4 shows the part from 1/3 to 2/3.
        const float top = static_cast<float>(i % pieces) / static_cast<float>(pieces);
        const float bottom = static_cast<float>(i % pieces + 1) / static_cast<float>(pieces);
        const Rect& uv = picture->uv;
        const Rect part { { uv.min.x, uv.min.y + uv.Size().y * top }, { uv.max.x, uv.min.y + uv.Size().y * bottom } };
        list.AddQuad(picture->texture, { before + beforeSide, before - beforeSide, next - nextSide, next + nextSide },
            part, PackColor(_color));
        // The next piece begins with the very edge this one ended on, so no gap opens in a bend.
        before = next;
        beforeSide = nextSide;
    }
}

void InstallDrawables()
{
    auto& table = ComponentTable::Instance();
    table.Add<Camera>("Camera");
    table.Add<PictureDrawable>("Picture");
    table.Add<MeshDrawable>("Mesh");
    table.Add<RibbonDrawable>("Ribbon");
}
