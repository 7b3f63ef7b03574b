#pragma once

#include "engine/widget/Label.h"

/// A label whose white letters run from one colour at the top to another at the bottom. The outline keeps its own.
class GradientLabel : public Label {
public:
    void SetGradient(Color top, Color bottom);
    Color Top() const { return _top; }
    Color Bottom() const { return _bottom; }

    void FillGeometry(DrawList& list) override;

private:
    Color _top;
    Color _bottom;
};
