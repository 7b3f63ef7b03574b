#pragma once

#include "engine/object/Curve.h"
#include "engine/object/Handlers.h"
#include "engine/object/Node.h"

/// Pans and zooms a panel until a target on it stands enlarged in the middle of the screen, as far as the panel's edges
/// allow, and back. Targets are named by their number.
class CameraScaleCtrl : public Component {
public:
    void LookAt(Node& target);
    void ResetView();
    const Ref<Node>& Target() const { return mTarget; }

    void Describe(Settings& settings) override;
    void OnFrame() override;

    static inline Handlers<int> OnLookAt, OnResetView; // with the target's number

    Ref<Node> mUIPanel;
    Ref<Node> mAniPanel; // grows along, but stays where it is
    Vec2 mPanelSize, mDefaultSize { 1, 1 }, mDefaultLocalPosition;
    std::vector<float> mLookAnim { 0, 1, 0, 0, 0.5f, 2, 0, 0 }; // a `Curve` from the usual zoom to the near one

private:
    void SetTarget(Node* target);
    Vec2 PlaceFor(const Node& target) const;
    void Show(float share);

    Curve _curve;
    Ref<Node> mTarget;
    bool mLooking = false, _isLookAt = false;
    double mStartTime = 0;
    Vec2 mStartPosition, mEndPosition; // in the world
    float mStartSize = 1, mEndSize = 1;
};
