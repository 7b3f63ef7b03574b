/*
 * Keeps a list of the running touch areas and tells for each whether a point in the world lies
 * inside it, within a finger's reach, or outside. `Covers` looks at the box alone; `PassesCheck`
 * asks the optional check separately.
 */
#include "engine/input/TouchArea.h"

#include "engine/widget/Bounds.h"
#include "engine/widget/DepthGroup.h"

namespace {

std::vector<TouchArea*> areas;

}

const std::vector<TouchArea*>& TouchArea::All() { return areas; }

void TouchArea::OnEnable()
{
    _place = areas.size();
    areas.push_back(this);
}

void TouchArea::OnDisable()
{
    // The last area fills the gap, so removal needs no search but changes the order: taking A from
    // A, B, C leaves C, B. `_place` must move along with it.
    areas.back()->_place = _place;
    areas[_place] = areas.back();
    areas.pop_back();
}

void TouchArea::Describe(Settings& settings)
{
    settings("center", _center);
    settings("size", _size);
    settings("listening", _listening);
}

Rect TouchArea::Box() const
{
    if (_size.x > 0 && _size.y > 0) {
        return Rect::Around(_center, _size);
    }
    if (const Maybe<Widget> widget = GetNode().Get<Widget>()) {
        return widget->LocalBox();
    }
    if (const Maybe<DepthGroup> group = GetNode().Get<DepthGroup>(); group && group->Clips()) {
        return group->ClipBox();
    }
    return Bounds::Below(GetNode(), GetNode()).value_or(Rect());
}

void TouchArea::SetHitCheck(const Tracked* owner, std::function<bool(Vec2)> check)
{
    _check = std::move(check);
    // The check may use its owner, so once that is gone it is no longer called and every point
    // passes.
    _checkOwner = owner->GetLife();
}

bool TouchArea::PassesCheck(Vec2 world) const { return !_check || !_checkOwner.Alive() || _check(world); }

TouchArea::Cover TouchArea::Covers(Vec2 world) const
{
    const Affine& matrix = GetNode().Matrix();
    // Such a matrix has no usable inverse.
    if (std::abs(matrix.Determinant()) < 1e-8f) {
        return Cover::None; // shrunk to nothing
    }
    const Rect box = Box();
    const Vec2 local = matrix.Inverse() * world;
    if (box.Empty()) {
        return Cover::None;
    }
    if (box.Contains(local)) {
        return Cover::Inside;
    }
    const Vec2 scale = matrix.Scale();
    // Dividing by the scale turns the finger size into local units: at scale 0.5, 80 becomes 160,
    // and a box 100 wide gains 30 on either side.
    const Vec2 finger { kFingerSize / std::abs(scale.x), kFingerSize / std::abs(scale.y) };
    const Vec2 size { std::max(box.Size().x, finger.x), std::max(box.Size().y, finger.y) };
    // Reach is only for areas without a size of their own; a set size is taken literally.
    return _size == Vec2 {} && Rect::Around(box.Center(), size).Contains(local) ? Cover::InReach : Cover::None;
}
