#pragma once

#include "engine/object/Handlers.h"
#include "engine/object/Node.h"

class ScrollView;

/// Makes the scroll view above stop only where a child of this node stands in its middle (pages, carousels).
class CenterOnChild : public Component {
public:
    void CenterOn(Node& child, bool instant = false);
    Handlers<Node&> onCenter; // a child is on its way to the middle
    Handlers<> onFinished; // and stands there

    void Describe(Settings& settings) override { settings("swipe", _swipe); }
    void OnEnable() override;
    void OnDisable() override;
    void OnFirstFrame() override;

private:
    void OnDragFinished();
    /// To the middle as it will be after `ahead`; children on the side of `passed` don't count.
    Node* Nearest(Vec2 ahead, Vec2 passed = {}) const;

    float _swipe = 30; // a quick pull as long as this turns to the neighbour; 0: never
    Ref<ScrollView> _view;
    Ref<Node> _centered;
};
