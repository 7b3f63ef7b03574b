#pragma once

#include <cstddef>

/// Which rows of a long list a few row objects show. Row r stands at place r % `Count`, so each step of scrolling gives
/// one object another row and leaves the rest alone.
class RowRing {
public:
    int Count() const { return _count; }
    int First() const { return _first; }
    size_t Place(int row) const { return static_cast<size_t>((row % _count + _count) % _count); }

    /// Shows the rows from `first` on, all anew.
    template <class F> void Reset(int count, int first, F&& show)
    {
        _count = count;
        _first = first;
        for (int row = first; row < first + count; ++row) {
            show(Place(row), row);
        }
    }
    /// Calls `show(place, row)` for the rows that weren't there yet. Whether there were any.
    template <class F> bool MoveTo(int first, F&& show)
    {
        const int before = _first;
        _first = first;
        for (int row = first; row < first + _count; ++row) {
            if (row < before || row >= before + _count) {
                show(Place(row), row);
            }
        }
        return first != before;
    }

private:
    int _count = 0;
    int _first = 0;
};
