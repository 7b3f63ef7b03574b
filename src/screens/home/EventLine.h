#pragma once

#include "ui/kit/View.h"

/// The washing line at the top right of the home screen. The tags that are shown hang on it from the right, the
/// layout's last one first. It has room for a few; a switch beside them opens a paper board with the others.
class EventLine final : public Component {
public:
    static constexpr size_t kMany = 10; // tags from which a lesson's tag makes room

    size_t Count() const { return Tags().size(); }
    void Unfold(bool open);
    /// What lies round the open board.
    View Surroundings() const { return View(GetNode())["FR_Board/SP_Mask"]; }
    /// Tags and their dots come and go from many sides.
    void OnLateFrame() override;

private:
    std::vector<Node*> Tags() const;
    void Hang();
    void SpreadBoard();

    std::vector<Node*> _hung;
    uint32_t _hungFor = 0; // version of the display
    bool _open = false;
};
