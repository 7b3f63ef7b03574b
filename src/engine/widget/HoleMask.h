#pragma once

#include "engine/widget/Widget.h"

/// Covers its box except for a hole, which may move every frame: it dims all but what a lesson points at.
class HoleMask : public Widget {
public:
    /// In local coordinates. An empty one: no hole.
    const Rect& Hole() const { return _hole; }
    void SetHole(const Rect& hole);

    void FillGeometry(DrawList& list) override;
    void Describe(Settings& settings) override;

private:
    Rect _hole;
    float _corner = 22;
};
