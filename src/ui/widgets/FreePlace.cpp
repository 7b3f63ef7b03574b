/*
 * Tries the shifts that bring the box just beside, above or below each taken one, in all
 * combinations, and keeps the shortest that is free. The result is empty if none fits.
 */
#include "ui/widgets/FreePlace.h"

std::optional<Rect> FreePlace(const Rect& box, const std::vector<Rect>& taken, const Rect& within)
{
    constexpr float kApart = 0.1f; // boxes that touch would meet by a rounding error
    const auto isFree = [&](const Rect& place) {
        return std::ranges::none_of(taken, [&](const Rect& other) { return place.Overlaps(other); });
    };
    // A free box is returned even if it reaches out of the frame.
    if (isFree(box)) {
        return box;
    }
    std::vector<float> aside { 0 }, up { 0 };
    for (const Rect& other : taken) {
        // A box from 0 to 10 and another from 6 to 20 give -4.1 and 20.1.
        aside.insert(aside.end(), { other.min.x - box.max.x - kApart, other.max.x - box.min.x + kApart });
        up.insert(up.end(), { other.max.y - box.min.y + kApart, other.min.y - box.max.y - kApart });
    }
    // For a box larger than the frame least exceeds most, so no shift is left, not even 0.
    const Vec2 least = within.min - box.min, most = within.max - box.max;
    std::erase_if(aside, [&](float x) { return x < least.x || x > most.x; });
    std::erase_if(up, [&](float y) { return y < least.y || y > most.y; });
    // The break below relies on this order.
    std::ranges::stable_sort(up, {}, [](float y) { return std::abs(y); });
    std::optional<Rect> nearest;
    float shortest = std::numeric_limits<float>::max();
    for (const float x : aside) {
        for (const float y : up) {
            const Vec2 way { x, y };
            if (way.Length() >= shortest) {
                break; // so are all that follow
            }
            const Rect place { box.min + way, box.max + way };
            if (isFree(place)) {
                nearest = place;
                shortest = way.Length();
            }
        }
    }
    return nearest;
}
