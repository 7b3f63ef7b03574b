#pragma once

#include "engine/widget/Grid.h"
#include "ui/framework/BaseHandle.h"
#include "ui/lists/ScrollAxis.h"

class TableContainer;

/// Scrolls a list so that a row begins the view, at once or in a short glide.
class AutoScrollJump : public Component {
public:
    struct Setup {
        Ref<::ScrollView> ScrollView;
        Ref<Grid> _uiGrid; // whose cells are the rows; else the rows are measured
        float speed = 2; // lists a second
        bool HasEffect = false; // glides

        void Describe(Settings& settings);
    };
    static AutoScrollJump& ILAddComponent(Node& node, const Setup& setup);

    /// When the frame ends. The last request counts.
    void AutoScroll(int index);
    /// Counts the buttons of a tab bar as rows.
    void AutoScrollToggle(int index, TableContainer& container);
    /// 0 at the start, 1 at the end; `inverted` for vertical lists.
    float GetScrollPercent(bool inverted) const;

    void OnLateFrame() override;

private:
    Routine Jump(std::vector<Ref<Node>> rows, int index);
    float OffsetOf(const std::vector<Ref<Node>>& rows, int index) const;
    void Show(float amount);
    bool IsVertical() const { return _setup.ScrollView->GetMovement() == ScrollView::Movement::Vertical; }

    Setup _setup;
    RoutineHandle _request;
    float _target = 0;
    float _curPercent = 0;
};

using AutoScrollJumpHandle = HandleOf<AutoScrollJump>;
