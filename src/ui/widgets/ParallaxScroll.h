#pragma once

#include "engine/controls/ScrollView.h"

/// A background that follows a scroll view by a part of its way, so that it seems far off. It always covers the view:
/// at its edge it stays, or with `loop` jumps by half its width, where its picture repeats.
class ParallaxScroll : public Component {
public:
    void Describe(Settings& settings) override;
    void OnEnable() override;
    void OnFrame() override;

private:
    float ViewPosition() const;

    Ref<ScrollView> _scrollView; // else the nearest above
    float Scale = 0.5f;
    bool isVertical = false;
    bool loop = false;
    float _lastPos = 0;
};
