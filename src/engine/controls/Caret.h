#pragma once

#include "engine/widget/Widget.h"

/// A plain bar where the next letter goes.
class Caret : public Widget {
public:
    void FillGeometry(DrawList& list) override;
};
