#pragma once

#include "engine/layout/Layout.h"

/// Children in cells of one size.
class Grid : public Layout {
public:
    enum class Flow { Across, Down }; // a line runs to the right, or downward

    Vec2 CellSize() const { return _cell; }
    /// Cells in a line before the next one begins; 0: all in one.
    int PerLine() const { return _perLine; }
    void SetPerLine(int count) { _perLine = count; }

    void Describe(Settings& settings) override;

protected:
    void Arrange(const std::vector<Node*>& children) override;

private:
    Vec2 _cell { 100, 100 };
    Flow _flow = Flow::Across;
    int _perLine = 0;
};
