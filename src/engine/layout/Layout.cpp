/*
 * Collects a node's children, sorts them by the chosen rule and hands them to `Arrange`, which
 * places them. `RepositionSoon` only marks the layout as due, and the next frame does the work, so
 * many requests in one frame cost a single pass; `Reposition` does it at once.
 */
#include "engine/layout/Layout.h"

#include "engine/controls/ScrollView.h"

#include <algorithm>

namespace {

constexpr std::string_view kSortings[] = { "none", "name", "x", "y", "custom" };

bool IsDigit(char c) { return c >= '0' && c <= '9'; }

/// Numbers inside the names count by value.
bool NameIsBefore(std::string_view a, std::string_view b)
{
    while (!a.empty() && !b.empty()) {
        // Numbers are compared only where both names have a digit; otherwise a single character
        // decides.
        if (!IsDigit(a.front()) || !IsDigit(b.front())) {
            if (a.front() != b.front()) {
                return a.front() < b.front();
            }
            a.remove_prefix(1);
            b.remove_prefix(1);
            continue;
        }
        const auto takeNumber = [](std::string_view& text) {
            // Without leading zeros, equal values have equal text. A number of zeros alone becomes
            // empty, which sorts before all others.
            text.remove_prefix(std::min(text.find_first_not_of('0'), text.size()));
            const size_t length
                = static_cast<size_t>(std::find_if_not(text.begin(), text.end(), IsDigit) - text.begin());
            const std::string_view number = text.substr(0, length);
            text.remove_prefix(length);
            return number;
        };
        const std::string_view x = takeNumber(a);
        const std::string_view y = takeNumber(b);
        if (x != y) {
            // More digits mean a larger value, so "item9" comes before "item10" with no conversion
            // that could overflow.
            return x.size() != y.size() ? x.size() < y.size() : x < y;
        }
    }
    // One name has run out: the shorter rest goes first, "a" before "a1". "a01" and "a1" count as
    // equal.
    return a.size() < b.size();
}

}

void Layout::Describe(Settings& settings)
{
    settings("sorting", _sorting, kSortings);
    settings("hidesInactive", _hidesInactive);
    settings("pivot", _pivot, kPivotNames);
}

void Layout::SetCompare(Compare compare)
{
    // Only stores the rule; the children move at the next reposition.
    _compare = std::move(compare);
    _sorting = Sorting::Custom;
}

void Layout::OnFirstFrame()
{
    if (_due) {
        Reposition();
    }
}

void Layout::OnFrame()
{
    if (_due) {
        Reposition();
    }
}

void Layout::RepositionSoon() { _due = true; }

void Layout::Reposition()
{
    // Cleared first, so that a request made while arranging or by a handler survives until the
    // next frame.
    _due = false;
    Arrange(SortedChildren());
    if (const Maybe<ScrollView> view = GetNode().GetAbove<ScrollView>()) {
        // The view is told after the children have their places, and the handlers come last, when
        // both are done.
        view->OnArranged();
    }
    onReposition();
}

std::vector<Node*> Layout::SortedChildren() const
{
    std::vector<Node*> children;
    for (size_t i = 0; i < GetNode().ChildCount(); ++i) {
        if (Node* child = GetNode().Child(i).Get(); child->Active() || !_hidesInactive) {
            children.push_back(child);
        }
    }
    const auto sort = [&](auto&& isBefore) {
        // Stable, so children that compare equal keep their order in the node.
        std::stable_sort(
            children.begin(), children.end(), [&](const Node* a, const Node* b) { return isBefore(*a, *b); });
    };
    switch (_sorting) {
    case Sorting::None:
        break;
    case Sorting::Name:
        sort([](const Node& a, const Node& b) { return NameIsBefore(a.Name(), b.Name()); });
        break;
    case Sorting::X:
        sort([](const Node& a, const Node& b) { return a.Position().x < b.Position().x; });
        break;
    case Sorting::Y:
        // The other way round than x: the largest y comes first.
        sort([](const Node& a, const Node& b) { return a.Position().y > b.Position().y; });
        break;
    case Sorting::Custom:
        // Without a function the children stay in the node's order.
        if (_compare) {
            sort(_compare);
        }
        break;
    }
    return children;
}
