#pragma once

#include "engine/widget/Widget.h"

#include <string>

/// A picture laid along bones, which are its child nodes: ropes, arms, tails. It bends as they move and repeats along
/// its length. Without bones it follows the points of its settings, or hangs down the middle of its box.
class Strip : public Widget {
public:
    void FillGeometry(DrawList& list) override;
    void Describe(Settings& settings) override;
    void OnLateFrame() override;

private:
    std::vector<Vec2> Bones() const;

    std::string _picture = "field-rope";
    float _thickness = 16;
    std::vector<Vec2> _points; // local; where the bones were when it was filled, or fixed ones without bones
};
