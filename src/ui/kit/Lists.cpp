#include "ui/kit/Lists.h"

#include "engine/input/TouchArea.h"
#include "engine/widget/Grid.h"
#include "ui/lists/RowRing.h"
#include "ui/lists/ScrollAxis.h"

namespace {

constexpr std::string_view kRecyclingTag = "recycling";

/// The rows of one grid or table. What the layout put there stays hidden, so that every copy starts clean.
class RowPool : public Component {
public:
    /// False when the layout has no row to copy.
    bool Prepare()
    {
        if (!_model) {
            _model = GetNode().Child(0).Get();
            for (size_t i = 0; i < GetNode().ChildCount(); ++i) {
                GetNode().Child(i)->SetActive(false);
            }
        }
        return static_cast<bool>(_model);
    }

    Node& Show(size_t place, int index, const Callback<View, int>& fill)
    {
        while (_rows.size() <= place) {
            _rows.push_back(_model->Copy(&GetNode()));
        }
        Node& row = *_rows[place];
        row.SetName(ToText(index));
        row.SetActive(true);
        Guarded("List row", [&] { fill(row, index); });
        return row;
    }

    void Hide(size_t from, size_t to = SIZE_MAX)
    {
        for (size_t place = from; place < std::min(to, _rows.size()); ++place) {
            _rows[place]->SetName({});
            _rows[place]->SetActive(false);
        }
    }

private:
    Ref<Node> _model;
    std::vector<Ref<Node>> _rows;
};

/// Takes over a grid in a scroll view, and keeps only the lines that are in view.
class RecycledRows : public Component {
public:
    void Fill(Grid& grid, ScrollView& view, int count, Callback<View, int> fill)
    {
        grid.SetEnabled(false);
        _view = view;
        _axis = ScrollAxis::Of(view).value_or(ScrollAxis());
        _cell = grid.CellSize();
        _perLine = std::max(grid.PerLine(), 1);
        const bool shrinks = count < std::exchange(_count, count);
        _fill = std::move(fill);
        SpanAllLines();
        if (shrinks) {
            GetNode().Get<RowPool>()->Hide(0); // rows beyond the new end would count as content
        }
    }

    void Redraw()
    {
        constexpr int kSpareLines = 2;
        const int lines = ToInt(std::ceil(_axis.Along(_view->Window().Size()) / Pitch())) + kSpareLines;
        _ring.Reset(lines, FirstInView(), [this](size_t place, int line) { ShowLine(place, line); });
    }

    void OnLateFrame() override
    {
        if (_view && _ring.Count() > 0) {
            _ring.MoveTo(FirstInView(), [this](size_t place, int line) { ShowLine(place, line); });
        }
    }

private:
    float Pitch() const { return std::max(_axis.Along(_cell), 1.f); }

    /// An empty box of the whole list's size tells the scroll view how far it reaches.
    void SpanAllLines()
    {
        if (!_span) {
            _span = Node::Make("span", &GetNode()).Add<Box>();
            _span->SetPivot(Pivot::TopLeft);
            _span->GetNode().SetPosition(_cell * Vec2 { -0.5f, 0.5f });
        }
        const auto lines = static_cast<float>((_count + _perLine - 1) / _perLine);
        _span->SetSize(_axis.Make(lines, static_cast<float>(_perLine)) * _cell);
    }

    int FirstInView() const
    {
        const Rect window = _view->Window();
        const Vec2 corner = GetNode().ToLocal(_view->GetNode().ToWorld({ window.min.x, window.max.y }));
        const float way = _axis.vertical ? -corner.y : corner.x;
        return std::isfinite(way) ? std::max(ToInt(std::floor(way / Pitch())), 0)
                                  : 0; // its screen may have no size yet
    }

    void ShowLine(size_t place, int line)
    {
        RowPool& pool = *GetNode().Get<RowPool>();
        for (int i = 0; i < _perLine; ++i) {
            const size_t slot = place * static_cast<size_t>(_perLine) + static_cast<size_t>(i);
            if (const int index = line * _perLine + i; index < _count) {
                const Vec2 cell = _axis.Make(static_cast<float>(line), static_cast<float>(i));
                pool.Show(slot, index, _fill).SetPosition(cell * _cell * Vec2 { 1, -1 });
            } else {
                pool.Hide(slot, slot + 1);
            }
        }
    }

    Ref<ScrollView> _view;
    Ref<Box> _span;
    ScrollAxis _axis;
    Vec2 _cell;
    int _perLine = 1;
    int _count = 0;
    Callback<View, int> _fill;
    RowRing _ring;
};

Maybe<Layout> RowsOf(const View& list)
{
    const Maybe<Layout> rows = list ? list.GetNode().GetBelow<Layout>() : nullptr;
    if (list && (!rows || !rows->GetNode().GetOrAdd<RowPool>().Prepare())) {
        Log::Error("{0} has no grid with a row in it", list.GetNode().Path());
        return nullptr;
    }
    return rows;
}

/// The list's own, not one that it lies in further above.
Maybe<ScrollView> ScrollViewOf(const Layout& rows) { return rows.GetNode().Parent()->Get<ScrollView>(); }

/// Whether it is the grid of a <LongRows>.
bool FillsLater(const Layout& rows)
{
    return rows.GetNode().Tag() == kRecyclingTag && rows.GetNode().Get<Grid>() && ScrollViewOf(rows);
}

/// What an empty list shows. It lies beside the rows, perhaps in a frame inside the named one.
Maybe<Node> SleeperOf(const View& list, const Node& holder)
{
    Maybe<Node> none = list.GetNode().Find("FR_None");
    for (const Node* frame = &holder; !none && frame != &list.GetNode(); frame = frame->Parent().Get()) {
        none = frame->Find("FR_None");
    }
    return none;
}

/// After its length has changed.
void KeepInWindow(ScrollView& view)
{
    view.InvalidateBounds();
    const ScrollAxis axis = ScrollAxis::Of(view).value_or(ScrollAxis());
    if (axis.Along(view.ContentBounds().Size()) <= axis.Along(view.Window().Size())) {
        view.ResetPosition();
    } else if (!view.Held() && !view.Moving()) {
        view.RestrictWithinBounds(true, !axis.vertical, axis.vertical);
    }
}

}

void Kit::FillRows(View list, int count, Callback<View, int> fill)
{
    const Maybe<Layout> rows = RowsOf(list);
    if (rows && FillsLater(*rows)) {
        Log::Error("{0} fills its rows later: call Kit::FillLong", list.GetNode().Path());
    } else if (rows) {
        FillLongRows(list, count, std::move(fill));
    }
}

void Kit::FillLongRows(View list, int count, Callback<View, int> fill)
{
    const Maybe<Layout> rows = RowsOf(list);
    if (!rows) {
        return;
    }
    count = std::max(count, 0);
    Node& holder = rows->GetNode();
    const Maybe<ScrollView> view = ScrollViewOf(*rows);
    if (const Maybe<Node> none = SleeperOf(list, holder)) {
        none->SetActive(count == 0);
    }
    if (const Maybe<TouchArea> area = view ? view->GetNode().Get<TouchArea>() : nullptr) {
        area->SetEnabled(count > 0); // what shows in place of the rows may hold a button
    }
    if (FillsLater(*rows)) {
        RecycledRows& recycled = holder.GetOrAdd<RecycledRows>();
        recycled.Fill(*rows.As<Grid>(), *view, count, std::move(fill));
        KeepInWindow(*view);
        recycled.Redraw();
        return;
    }
    constexpr int kMost = 500; // whatever a server sends: a list that may be longer is a <LongRows>
    count = std::min(count, kMost);
    RowPool& pool = *holder.Get<RowPool>();
    for (int index = 0; index < count; ++index) {
        pool.Show(static_cast<size_t>(index), index, fill);
    }
    pool.Hide(static_cast<size_t>(count));
    rows->Reposition();
    if (view && holder.ActiveInTree()) {
        KeepInWindow(*view);
    }
}

void Kit::ScrollTo(View list, int index)
{
    const Maybe<Layout> rows = RowsOf(list);
    const Maybe<ScrollView> view = rows ? ScrollViewOf(*rows) : nullptr;
    if (!view) {
        return;
    }
    view->ResetPosition();
    if (const Maybe<Grid> grid = rows.As<Grid>(); grid && index > 0) {
        const ScrollAxis axis = ScrollAxis::Of(*view).value_or(ScrollAxis());
        const float way = static_cast<float>(index / std::max(grid->PerLine(), 1)) * axis.Along(grid->CellSize());
        view->MoveRelative(axis.Make(axis.vertical ? way : -way, 0));
        KeepInWindow(*view);
    }
}
