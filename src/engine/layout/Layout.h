#pragma once

#include "engine/object/Handlers.h"
#include "engine/widget/Widget.h"

#include <functional>
#include <vector>

/// The base of what places its children in rows. It does so on its first frame and when asked.
class Layout : public Component {
public:
    /// None: tree order. By name compares numbers in names by value: "item9" stands before "item10".
    enum class Sorting { None, Name, X, Y, Custom };
    using Compare = std::function<bool(const Node& before, const Node& after)>;

    /// Now. Scroll views above measure their content again.
    void Reposition();
    /// Once, in its next frame step, however often it was asked for.
    void RepositionSoon();
    Handlers<> onReposition;

    void SetCompare(Compare compare);
    std::vector<Node*> SortedChildren() const;

    void Describe(Settings& settings) override;
    void OnFirstFrame() override;
    void OnFrame() override;

protected:
    virtual void Arrange(const std::vector<Node*>& children) = 0;

    Sorting _sorting = Sorting::None;
    bool _hidesInactive = true;
    Pivot _pivot = Pivot::TopLeft;

private:
    Compare _compare;
    bool _due = true;
};
