#pragma once

#include "ui/kit/View.h"

/// The button "More" at home and its board with the doors that are needed less often. Its red dot tells of theirs.
class HomeDrawer final : public Component {
public:
    void Bind(View board, View screen);
    void Open() const;
    /// A lesson that points at one of its doors opens it again.
    void Shut();
    void OnLateFrame() override;

private:
    /// A door of the home screen that has no room there on narrow displays.
    struct Mover {
        View door, place;
        size_t index; // in its place
    };

    void Fit();
    void FollowLesson();

    View _board;
    std::vector<Mover> _movers;
    uint32_t _fittedFor = 0; // version of the display
    int _lesson = 0; // the step that was looked at
};
