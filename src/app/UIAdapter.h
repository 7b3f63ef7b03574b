#pragma once

#include "engine/object/Node.h"

/// Tells the interface which size the screens were designed for, so that all of it stays in view on every display.
class UIAdapter : public Component {
public:
    int ManualWidth = 1280;
    int ManualHeight = 720;

    void AdaptiveUI() const;
    /// 720 by the height that the interface shows: below 1 on tall displays.
    static float adapted_rate();

    void Describe(Settings& settings) override;
    void OnCreate() override { AdaptiveUI(); }
};
