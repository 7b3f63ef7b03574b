#pragma once

#include "engine/input/Touch.h"
#include "engine/object/Node.h"

/// A touch on a link in the label beside it opens the link in the device's browser.
class ClickLabelUrl : public Component, public Touchable {
public:
    void OnClick(Touch& touch) override;
};
