#pragma once

#include "engine/widget/Widget.h"

/// Holds its node at a side, a corner or the middle of a container: a widget, a clipping depth group, or the display.
class Anchor : public Component {
public:
    Pivot Side() const { return _side; }
    void SetSide(Pivot side);
    Vec2 Offset() const { return _offset; }
    void SetOffset(Vec2 offset); // design pixels, y upward
    /// On: it places its node once and again only when the display or a setting changes. Off: in every frame.
    void SetRunsOnlyOnce(bool once);
    void Place();

    void Describe(Settings& settings) override;
    void OnSettings() override { _placedFor = 0; }
    void OnEnable() override { Place(); }
    void OnLateFrame() override; // late: its container has followed the display by then

private:
    Rect ContainerBox() const; // in the world

    Pivot _side = Pivot::Center;
    Ref<Node> _container; // none: what the game names as the default, else the whole display
    Vec2 _offset;
    bool _once = true;
    uint32_t _placedFor = 0; // version of the display; 0: place again
};
