#pragma once

#include "ui/kit/Page.h"

class DataTreasureSkill;

/// The treasures under their skills. Arrows lead to what can be done out of sight.
class TreasureList final : public Page {
public:
    /// 0 when the list is empty.
    static int FirstType();

    void Fill(int chosenType);
    /// The next filling scrolls to the first treasure that can be activated or refined.
    void SeekNews() { _seeksNews = true; }
    void OnFrame() override;

private:
    void Initialize() override;

    enum Hint { kActivate, kRefine, kActivateSkill, kRaiseSkill, kNothing }; // the most urgent first
    /// A skill with more than three treasures has several.
    struct Line {
        const DataTreasureSkill* skill = nullptr;
        std::vector<int> types {};
    };

    static std::vector<Line> Lines();
    static Hint HintOf(const Line& line);
    void ShowLine(View row, const Line& line, int chosenType);
    void SetScrollViewPos(int line);
    /// The most urgent row out of sight on that side.
    std::pair<View, Hint> ArrowTarget(bool up) const;
    void UpdateArrow(View arrow, bool up);
    void OnClickArrow(bool up);

    std::vector<std::pair<View, Hint>> _hints; // of the rows that have one, from the top
    View _up, _down, _scroller;
    bool _seeksNews = false;
};
