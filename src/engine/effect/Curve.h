#pragma once

#include "base/Geometry.h"

#include <string>
#include <string_view>
#include <vector>

/// How a value goes from one key to the next.
enum class Ease : uint8_t { Smooth, Linear, Hold, Overshoot };

/// A value over time: keys with straight or eased stretches between them, the first and last held beyond.
class Curve {
public:
    struct Key {
        float time;
        float value;
        Ease ease = Ease::Linear;
    };

    Curve() = default;
    explicit Curve(std::vector<Key> keys)
        : _keys(std::move(keys))
    {
    }
    /// From (time, value) pairs.
    explicit Curve(const std::vector<Vec2>& points);

    float At(float time) const;
    bool Empty() const { return _keys.empty(); }
    const std::vector<Key>& Keys() const { return _keys; }

private:
    std::vector<Key> _keys;
};

/// `t` from 0 to 1 on its way through an ease.
float Eased(Ease ease, float t);
