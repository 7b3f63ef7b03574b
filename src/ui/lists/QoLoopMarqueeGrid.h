#pragma once

#include "engine/object/Node.h"

#include <vector>

/// Lines that wander upward without end: what has left at the top comes in again at the bottom with the next text.
class QoLoopMarqueeGrid : public Component {
public:
    /// Fills the line with the element of that number.
    using CellDelegate = Callback<int, Node&>;

    /// The template is the child "TV_Prefab".
    void Init(CellDelegate onCellUpdate);
    /// Lines that wander already go on; they change their text when they come in again.
    void SetCount(int count);

    void OnFrame() override;

private:
    void Show(Node& cell, int index);

    CellDelegate _onCellUpdate;
    Ref<Node> _template;
    std::vector<Ref<Node>> _cells; // from the top down
    int _count = 0;
    int _last = -1; // what the lowest line shows
};
