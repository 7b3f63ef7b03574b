#pragma once

#include "screens/events/wish/PanelWinBase.h"

#include <deque>

class QoLoopMarqueeGrid;

/// Who has won something great wanders past.
class NoticeWin : public PanelWinBase {
public:
    void OnCreate() override;
    /// The latest eleven stay.
    void Add(std::string_view name, std::string_view text);

private:
    struct Notice {
        std::string name;
        std::string text;
    };
    std::deque<Notice> _notices;
    Ref<QoLoopMarqueeGrid> _marqueeGrid;
};
