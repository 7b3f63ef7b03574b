/*
 * Keeps keys sorted by time and reads values between them as a cubic Hermite curve. Keys come in
 * through AddKey, which holds the order that the search in Evaluate depends on.
 */
#include "engine/object/Curve.h"

#include <algorithm>

Curve::Curve(std::initializer_list<Key> keys)
{
    for (const Key& key : keys) {
        AddKey(key);
    }
}

Curve Curve::Linear(float startTime, float startValue, float endTime, float endValue)
{
    const float slope = endTime > startTime ? (endValue - startValue) / (endTime - startTime) : 0;
    return { { startTime, startValue, slope, slope }, { endTime, endValue, slope, slope } };
}

Curve Curve::FromNumbers(std::span<const float> numbers)
{
    Curve curve;
    // An incomplete last group is dropped: ten numbers give two keys.
    for (size_t i = 0; i + 3 < numbers.size(); i += 4) {
        curve.AddKey({ numbers[i], numbers[i + 1], numbers[i + 2], numbers[i + 3] });
    }
    return curve;
}

void Curve::AddKey(const Key& key)
{
    const auto later = [](float time, const Key& other) { return time < other.time; };
    // A key of equal time goes behind those already there.
    _keys.insert(std::upper_bound(_keys.begin(), _keys.end(), key.time, later), key);
}

float Curve::Evaluate(float time) const
{
    if (_keys.empty()) {
        return 0;
    }
    if (time <= _keys.front().time) {
        return _keys.front().value;
    }
    const auto end = std::find_if(_keys.begin(), _keys.end(), [=](const Key& key) { return key.time > time; });
    if (end == _keys.end()) {
        return _keys.back().value;
    }
    // The time lies after the first key, so a key before `end` exists. Among keys of equal time
    // `a` is the last, which keeps `span` above zero.
    const Key& a = end[-1];
    const Key& b = *end;
    const float span = b.time - a.time;
    const float t = (time - a.time) / span;
    const float t2 = t * t;
    const float t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * span * a.out + (3 * t2 - 2 * t3) * b.value
        + (t3 - t2) * span * b.in;
}
