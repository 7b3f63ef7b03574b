#pragma once

#include "ui/kit/View.h"

struct HomeTag;

/// The washing line at the top right of the home screen. The tags that are shown hang on it from the right, the
/// layout's last one first. Folded it keeps seven; unfolded, many hang on two lines.
class EventLine final : public Component {
public:
    static constexpr size_t kMostOnOneLine = 10;

    size_t Count() const { return Tags().size(); }
    void Unfold(bool open);
    /// Those that features hang up by themselves (`HomeTags`), with their red dots.
    void ShowOwnTags();
    /// Tags and their dots come and go from many sides.
    void OnLateFrame() override;

private:
    View Make(const HomeTag& tag) const;
    std::vector<Node*> Tags() const;
    void Hang();

    std::vector<Node*> _hung;
    bool _open = false;
};
