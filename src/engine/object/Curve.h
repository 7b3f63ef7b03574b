#pragma once

#include <initializer_list>
#include <span>
#include <vector>

/// A number that runs through keys over time: smooth between two keys, constant before the first and after the last.
class Curve {
public:
    struct Key {
        float time = 0;
        float value = 0;
        float in = 0; // slope on the way in
        float out = 0; // slope on the way out
    };

    Curve() = default;
    Curve(std::initializer_list<Key> keys);
    static Curve Linear(float startTime, float startValue, float endTime, float endValue);
    /// Four numbers a key, as settings hold them: time, value, slope in, slope out.
    static Curve FromNumbers(std::span<const float> numbers);

    float Evaluate(float time) const;
    void AddKey(const Key& key);
    const std::vector<Key>& Keys() const { return _keys; }
    bool Empty() const { return _keys.empty(); }
    float EndTime() const { return _keys.empty() ? 0 : _keys.back().time; }

private:
    std::vector<Key> _keys; // by time
};
