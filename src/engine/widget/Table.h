#pragma once

#include "engine/layout/Layout.h"

/// Children in rows and columns that are as large as what they hold.
class Table : public Layout {
public:
    int Columns() const { return _columns; }
    /// Space on each side of a cell.
    Vec2 Padding() const { return _padding; }

    void Describe(Settings& settings) override;

protected:
    void Arrange(const std::vector<Node*>& children) override;

private:
    int _columns = 1;
    Vec2 _padding;
    Pivot _cellPivot = Pivot::TopLeft; // where a child stands in its cell
    bool _upward = false;
};
