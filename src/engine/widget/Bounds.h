#pragma once

#include "engine/widget/Widget.h"

#include <optional>

/// Where widgets are, as seen from another node.
namespace Bounds {

/// The middles of a widget's sides.
struct Sides {
    Vec2 left;
    Vec2 top;
    Vec2 right;
    Vec2 bottom;
};

Rect Of(const Widget& widget, const Node& seenFrom);
/// Round all widgets on and below `root`; nothing when there are none.
std::optional<Rect> Below(const Node& root, const Node& seenFrom, bool withInactive = false);
/// The box of `rect` after a change of coordinates.
Rect Moved(const Affine& matrix, const Rect& rect);

}
