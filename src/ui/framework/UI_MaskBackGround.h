#pragma once

#include "core/EventManager.h"
#include "engine/object/Node.h"

class DepthGroup;
class TouchArea;
class TweenAlpha;
class UIBasicPanel;

/// The one dimming layer behind the topmost screen that asks for it. A touch there may close that screen.
class UI_MaskBackGround : public Component {
public:
    void SetTarget(UIBasicPanel& target, bool close);
    void Hide();

    void OnCreate() override;

    /// Set by a new login; the next tick lets go of the screen behind which it lies.
    static inline bool relogined = false;

private:
    void Show();
    void HandleClick();
    void CloseTarget();
    void Ticking();
    void SetDepth(int depth);

    Ref<DepthGroup> _panel;
    Ref<TouchArea> _area;
    Ref<TweenAlpha> _alpha;
    Ref<UIBasicPanel> _target;
    bool _close_target = false;
    int clicked_times = 0;
};
