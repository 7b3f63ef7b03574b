#include "engine/widget/Bounds.h"

Rect Bounds::Moved(const Affine& matrix, const Rect& rect)
{
    const Vec2 first = matrix * rect.min;
    return Rect { first, first }
        .With(matrix * rect.max)
        .With(matrix * Vec2 { rect.min.x, rect.max.y })
        .With(matrix * Vec2 { rect.max.x, rect.min.y });
}

Bounds::Sides Bounds::SidesOf(const Widget& widget, const Node& seenFrom)
{
    const Affine matrix = seenFrom.Matrix().Inverse() * widget.GetNode().Matrix();
    const Rect box = widget.LocalBox();
    const Vec2 middle = box.Center();
    return { matrix * Vec2 { box.min.x, middle.y }, matrix * Vec2 { middle.x, box.max.y },
        matrix * Vec2 { box.max.x, middle.y }, matrix * Vec2 { middle.x, box.min.y } };
}

Rect Bounds::Of(const Widget& widget, const Node& seenFrom)
{
    return Moved(seenFrom.Matrix().Inverse() * widget.GetNode().Matrix(), widget.LocalBox());
}

std::optional<Rect> Bounds::Below(const Node& root, const Node& seenFrom, bool withInactive)
{
    std::optional<Rect> bounds;
    const Affine toLocal = seenFrom.Matrix().Inverse();
    const_cast<Node&>(root).Walk(
        [&](Node& node) {
            if (const Maybe<Widget> widget = node.Get<Widget>(); widget && (withInactive || widget->Enabled())) {
                const Rect box = Moved(toLocal * node.Matrix(), widget->LocalBox());
                bounds = bounds ? bounds->With(box.min).With(box.max) : box;
            }
        },
        withInactive);
    return bounds;
}
