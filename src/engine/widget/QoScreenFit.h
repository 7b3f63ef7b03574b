#pragma once

#include "engine/object/Node.h"

/// Keeps a widget in its first proportions, whatever stretches it: on displays wider than 16:9 its height follows its
/// width, on others its width follows its height.
class QoScreenFit : public Component {
public:
    void OnCreate() override;
    void OnLateFrame() override;

private:
    float _ratio = 0; // width by height; 0: there is nothing to keep
};
