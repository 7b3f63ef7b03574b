#pragma once

#include "engine/controls/ScrollView.h"

#include <optional>

/// The direction in which a list scrolls. Rows follow each other along it; the cells of a row lie across.
struct ScrollAxis {
    bool vertical = true;

    /// Nothing for a view that moves freely.
    static std::optional<ScrollAxis> Of(const ScrollView& view)
    {
        const Vec2 custom = view.CustomMovement();
        switch (view.GetMovement()) {
        case ScrollView::Movement::Horizontal:
            return ScrollAxis { false };
        case ScrollView::Movement::Vertical:
            return ScrollAxis { true };
        case ScrollView::Movement::Custom:
            return (custom.x == 0) != (custom.y == 0) ? std::optional(ScrollAxis { custom.x == 0 }) : std::nullopt;
        case ScrollView::Movement::Both:
            break;
        }
        return std::nullopt;
    }

    float Along(Vec2 v) const { return vertical ? v.y : v.x; }
    float Across(Vec2 v) const { return vertical ? v.x : v.y; }
    Vec2 Make(float along, float across) const { return vertical ? Vec2 { across, along } : Vec2 { along, across }; }
};
