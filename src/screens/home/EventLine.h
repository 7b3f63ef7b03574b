#pragma once

#include "ui/kit/View.h"

/// The washing line at the top right of the home screen. The tags that are shown hang on it from the right, the
/// layout's last one first. From the eighth on they fold away behind a switch.
class EventLine final : public Component {
public:
    static constexpr size_t kMany = 10; // tags beside which a lesson's tag has no room

    size_t Count() const { return Tags().size(); }
    void Unfold(bool open);
    /// Tags and their dots come and go from many sides.
    void OnLateFrame() override;

private:
    std::vector<Node*> Tags() const;
    void Hang();
    void FitBesideHead(float width) const;

    std::vector<Node*> _hung;
    uint32_t _hungFor = 0; // version of the display
    bool _open = false;
};
