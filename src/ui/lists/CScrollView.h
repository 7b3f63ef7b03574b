#pragma once

#include "ui/framework/BaseHandle.h"
#include "ui/lists/RowRing.h"
#include "ui/lists/ScrollAxis.h"

#include <span>
#include <vector>

/// A list of any length in lines of `Limit` cells. It has only as many lines as its scroll view shows, and three more;
/// a line that has left the view comes in again at the other end.
class CScrollView : public Component {
public:
    enum class Aligns { Default, Center };
    struct Setup {
        Ref<Node> Prefab; // the template cell; else the first child
        Vec2 Size; // of a cell
        Aligns Align = Aligns::Default; // where a short list stands
        int Limit = 0;
        Vec2 Offset; // of the list's centre
        Vec2 Center; // in the parent's coordinates
        bool Revert = false; // begins at the end and runs backward

        void Describe(Settings& settings);
    };
    static CScrollView& ILAddComponent(Node& node, const Setup& setup);

    /// Fills the cell with the element of that number.
    using OnItemUpdateDelegate = Callback<int, Node&>;
    /// Shown in the next frame. Without `onItemUpdate` the last one goes on.
    void SetTotalCount(int totalCount, OnItemUpdateDelegate onItemUpdate = {}, bool resetPosition = false);
    int TotalCount() const { return _totalCount; }
    /// Fills all cells again in the next frame.
    void Refresh() { _toRefresh = true; }
    void ResetPosition() { _toReset = true; }
    /// Scrolls so that the element's line begins the view; the last ones end it.
    void Jump(int index);

    /// The cells that show that line, while it is in view.
    std::span<const Ref<Node>> GetItemsByLine(int lineNum) const;

    void OnFrame() override;

private:
    /// Makes the cells, once. False while the view or the template doesn't allow it.
    bool Initizalize();
    int LineCount() const { return (_totalCount + _setup.Limit - 1) / _setup.Limit; }
    int FirstLine() const { return _setup.Revert ? LineCount() - _ring.Count() : 0; } // when it isn't scrolled
    float Pitch() const { return _axis.Along(_setup.Size); }
    float Extent() const;
    Vec2 StartPosition() const;
    void Rewind();
    void ScrollTo(int line);
    int WantedLine() const;
    void PlaceLine(int line);
    void FillLine(int line);

    Setup _setup;
    Ref<ScrollView> _view;
    ScrollAxis _axis;
    OnItemUpdateDelegate _onItemUpdate;
    int _totalCount = 0;
    RowRing _ring;
    std::vector<Ref<Node>> _cells; // those of one line follow each other
    Vec2 _start; // where the first cell of the first line stands
    bool _toRefresh = false;
    bool _toReset = true;
    int _toLine = -1; // a jump
};

using CScrollViewHandle = HandleOf<CScrollView>;
