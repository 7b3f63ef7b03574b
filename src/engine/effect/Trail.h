#pragma once

#include "engine/render/Camera.h"

#include <deque>

/// What a moving node leaves behind: a band that narrows, or a row of pictures that shrink.
class Trail : public Drawable {
public:
    /// Forgets the way so far, as after a jump.
    void Clear() { _points.clear(); }
    void SetTime(float seconds) { _time = seconds; }
    size_t PointCount() const { return _points.size(); }

    void Draw(DrawList& list) override;
    void Describe(Settings& settings) override;
    void OnDisable() override;
    void OnLateFrame() override;

private:
    struct Point {
        Vec2 position;
        float age;
    };
    void DrawBand(DrawList& list, float edge, Color color) const;
    void DrawDots(DrawList& list) const;

    float _time = 0.5f; // how long a point stays
    float _width = 1;
    float _endWidth = 0;
    float _spacing = 0.3f;
    float _outline = 0; // plum edge on both sides of a band
    std::string _picture; // empty: a band in the drawable's colour
    bool _unscaledTime = false;
    std::deque<Point> _points; // the newest first
};
