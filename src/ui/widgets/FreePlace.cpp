#include "ui/widgets/FreePlace.h"

std::optional<Rect> FreePlace(const Rect& box, const std::vector<Rect>& taken, const Rect& within)
{
    constexpr float kApart = 0.1f; // boxes that touch would meet by a rounding error
    const auto isFree = [&](const Rect& place) {
        return std::ranges::none_of(taken, [&](const Rect& other) { return place.Overlaps(other); });
    };
    if (isFree(box)) {
        return box;
    }
    std::vector<float> aside { 0 }, up { 0 };
    for (const Rect& other : taken) {
        aside.insert(aside.end(), { other.min.x - box.max.x - kApart, other.max.x - box.min.x + kApart });
        up.insert(up.end(), { other.max.y - box.min.y + kApart, other.min.y - box.max.y - kApart });
    }
    std::optional<Rect> nearest;
    float shortest = std::numeric_limits<float>::max();
    for (const float x : aside) {
        for (const float y : up) {
            const Vec2 way { x, y };
            const Rect place { box.min + way, box.max + way };
            if (way.Length() < shortest && place.Cut(within) == place && isFree(place)) {
                nearest = place;
                shortest = way.Length();
            }
        }
    }
    return nearest;
}
