#pragma once

#include "engine/widget/Widget.h"

/// Makes its node's widget as large as it must be to leave no part of the display uncovered.
class Cover : public Component {
public:
    void Describe(Settings& settings) override { settings("keepsShape", _keepsShape); }
    void OnEnable() override { Fit(); }
    void OnFrame() override;

private:
    void Fit();

    bool _keepsShape = true;
    uint32_t _fittedFor = 0; // version of the display
};
