/*
 * Computes upright boxes around widgets as another node sees them. `Moved` carries a box through a
 * matrix, `Of` uses it for one widget, and `Below` joins the boxes of a whole subtree.
 */
#include "engine/widget/Bounds.h"

#include "engine/widget/DepthGroup.h"

Rect Bounds::Moved(const Affine& matrix, const Rect& rect)
{
    // All four corners count: turned by 45 degrees, two opposite corners of a square can share the
    // same x and would give no width. Starting from a real corner keeps the origin out of the box.
    const Vec2 first = matrix * rect.min;
    return Rect { first, first }
        .With(matrix * rect.max)
        .With(matrix * Vec2 { rect.min.x, rect.max.y })
        .With(matrix * Vec2 { rect.max.x, rect.min.y });
}

Rect Bounds::Of(const Widget& widget, const Node& seenFrom)
{
    // Read from right to left: from the widget to the world, then into `seenFrom`.
    return Moved(seenFrom.Matrix().Inverse() * widget.GetNode().Matrix(), widget.LocalBox());
}

std::optional<Rect> Bounds::Below(const Node& root, const Node& seenFrom, bool withInactive)
{
    std::optional<Rect> bounds;
    const Affine toLocal = seenFrom.Matrix().Inverse();
    // A lambda can't name itself, so it is handed to itself as `self`.
    const auto gather = [&](const auto& self, const Node& node) -> void {
        const auto add = [&](const Rect& local) {
            const Rect box = Moved(toLocal * node.Matrix(), local);
            bounds = bounds ? bounds->With(box.min).With(box.max) : box;
        };
        // Leaves out the whole branch, whereas a disabled widget below loses only its own box and
        // its children still count.
        if (!withInactive && !node.Active()) {
            return;
        }
        // The root's own clipping is passed over, so its content is measured in full.
        if (const Maybe<DepthGroup> group = node.Get<DepthGroup>(); group && group->Clips() && &node != &root) {
            add(group->ClipBox()); // no more of its content shows
            return;
        }
        if (const Maybe<Widget> widget = node.Get<Widget>(); widget && (withInactive || widget->Enabled())) {
            add(widget->LocalBox());
        }
        for (size_t i = 0; i < node.ChildCount(); ++i) {
            self(self, *node.Child(i));
        }
    };
    gather(gather, root);
    // Holds no value when nothing below contributed a box.
    return bounds;
}
