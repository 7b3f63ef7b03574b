/*
 * Keeps a widget's size, pivot, depth and colour and derives its box, corners and final alpha from
 * them. The setters compare first and do nothing for an equal value. A new size, pivot or colour
 * marks the content as changed, a new place only as moved, while a new depth or being enabled or
 * disabled makes the group gather its widgets again. The group itself is sought when needed and
 * kept until the tree version differs.
 */
#include "engine/widget/Widget.h"

#include "engine/widget/DepthGroup.h"
#include "engine/widget/Veil.h"

Vec2 PivotSide(Pivot pivot)
{
    // The enum runs row by row from the top left, so the remainder is the column and the quotient
    // the row, with y upwards: BottomLeft is 6 and gives (-1, -1).
    const int place = static_cast<int>(pivot);
    return { static_cast<float>(place % 3 - 1), static_cast<float>(1 - place / 3) };
}

void Widget::SetSize(Vec2 size)
{
    if (!(size == _size)) {
        _size = size;
        MarkChanged();
    }
}

void Widget::SetPivot(Pivot pivot)
{
    if (pivot != _pivot) {
        _pivot = pivot;
        MarkChanged();
    }
}

void Widget::SetDepth(int depth)
{
    if (depth == _depth) {
        return;
    }
    _depth = depth;
    if (const Maybe<DepthGroup> group = Group()) {
        group->_gather = true;
    }
}

void Widget::SetColor(Color color)
{
    if (color == _color) {
        return;
    }
    const bool fades = color.a != _color.a;
    _color = color;
    MarkChanged();
    // A new alpha also counts for the widgets below, a new hue doesn't.
    if (fades) {
        DepthGroup::FadeBelow(GetNode());
    }
}

bool Widget::IsGrey() const { return _color.r == 0 && _color.g == _color.b && (_color.g == 0 || _color.g == 1); }

float Widget::FinalAlpha() const { return _color.a * DepthGroup::AlphaAbove(*this) * Recedes::OpacityAt(GetNode()); }

// TopLeft with size (100, 40) has the side (-1, 1), so the centre moves to (50, -20) and the
// origin becomes the upper left corner.
Rect Widget::LocalBox() const { return Rect::Around(-(PivotSide(_pivot) * _size) * 0.5f, _size); }

void Widget::WorldCorners(Vec2 (&corners)[4]) const
{
    const Rect box = LocalBox();
    const Affine& matrix = GetNode().Matrix();
    corners[0] = matrix * box.min;
    corners[1] = matrix * Vec2 { box.min.x, box.max.y };
    corners[2] = matrix * box.max;
    corners[3] = matrix * Vec2 { box.max.x, box.min.y };
}

bool Widget::Covers(Vec2 world) const { return LocalBox().Contains(GetNode().ToLocal(world)); }

Maybe<DepthGroup> Widget::Group() const
{
    // A missing group isn't remembered: without one above, each call searches again.
    if (!_group || _groupVersion != DepthGroup::TreeVersion()) {
        _group = GetNode().GetAbove<DepthGroup>().Get();
        _groupVersion = DepthGroup::TreeVersion();
    }
    return _group.Get();
}

void Widget::MarkChanged()
{
    _changed = true;
    MarkMoved();
}

void Widget::MarkMoved()
{
    _moved = true;
    // The group last known will do: after a change of the tree the true one finds the mark when it gathers.
    if (const Maybe<DepthGroup> group = _group ? Maybe<DepthGroup>(*_group) : Group()) {
        group->_changed = true;
    }
}

void Widget::Describe(Settings& settings)
{
    settings("size", _size);
    settings("pivot", _pivot, kPivotNames);
    settings("depth", _depth);
    settings("color", _color);
}

void Widget::OnCreate()
{
    if (GetNode().ChildCount() > 0) {
        DepthGroup::NoteNewParent(); // it may stand between older widgets and their group now
    }
}

void Widget::OnEnable()
{
    if (const Maybe<DepthGroup> group = Group()) {
        group->_gather = true;
    }
}

void Widget::OnDisable() { OnEnable(); }
void Widget::OnMoved() { MarkMoved(); }
