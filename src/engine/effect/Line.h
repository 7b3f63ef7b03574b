#pragma once

#include "engine/render/Camera.h"

/// A line through points, in a plain colour with an outline or with a picture repeated along it.
class Line : public Drawable {
public:
    const std::vector<Vec2>& Points() const { return _points; }
    void SetPoints(std::vector<Vec2> points) { _points = std::move(points); }
    void SetPoint(size_t index, Vec2 point);
    void SetWidth(float start, float end) { _width = { start, end }; }
    /// Whether the points are in the node's space or in the world's.
    void SetLocal(bool local) { _local = local; }

    void Draw(DrawList& list) override;
    void Describe(Settings& settings) override;

private:
    std::vector<Vec2> _points;
    Vec2 _width { 0.2f, 0.2f };
    float _outline = 0;
    bool _local = true;
    std::string _picture; // drawn upright: its height lies along the line
};
