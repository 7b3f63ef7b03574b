/*
 * Animates a panel's scale and world position from where they are now to a close view of a target,
 * or back to the default. `LookAt` and `ResetView` both go through `SetTarget`, which records the
 * start and end of the move; `OnFrame` then turns elapsed time into a share from 0 to 1 for
 * `Show`. The curve sets the duration, both zooms and the easing.
 */
#include "ui/motion/CameraScaleCtrl.h"

#include "base/Numbers.h"
#include "engine/object/Clock.h"
#include "util/Shortcuts.h"

void CameraScaleCtrl::LookAt(Node& target)
{
    // Done before the handlers are called, so that they find the new target in `Target()`.
    SetTarget(&target);
    _isLookAt = true;
    OnLookAt(NumberOr(target.Name()));
}

void CameraScaleCtrl::ResetView()
{
    _isLookAt = false;
    // The name has to be read before `SetTarget` clears the target.
    if (mTarget) {
        OnResetView(NumberOr(mTarget->Name()));
    }
    SetTarget(nullptr);
}

void CameraScaleCtrl::SetTarget(Node* target)
{
    _curve = Curve::FromNumbers(mLookAnim);
    if (Ref<Node>(target) == mTarget || !mUIPanel || _curve.Empty() || mDefaultSize.x == 0 || mDefaultSize.y == 0) {
        return;
    }
    mTarget = target;
    mLooking = true;
    mStartTime = Clock::Now();
    mStartPosition = mUIPanel->WorldPosition();
    // The present zoom, as the mean of both axes, so a move that interrupts another starts without
    // a jump. The default size is a divisor, hence the test for zero above.
    mStartSize = (mUIPanel->Scale().x / mDefaultSize.x + mUIPanel->Scale().y / mDefaultSize.y) / 2;
    mEndSize = (target ? _curve.Keys().back() : _curve.Keys().front()).value;
    const Maybe<Node> parent = mUIPanel->Parent();
    // `PlaceFor` reads the start position and both sizes, which must be set by now.
    mEndPosition = target ? PlaceFor(*target) : parent ? parent->ToWorld(mDefaultLocalPosition) : mDefaultLocalPosition;
}

Vec2 CameraScaleCtrl::PlaceFor(const Node& target) const
{
    if (mStartSize == 0 || mEndSize == 0) {
        return mStartPosition;
    }
    const Vec2 reach = mPanelSize * 0.5f - Util::GetScreenSize(mEndSize); // negative when the view is the larger
    // With a limit of 300, a place of 450 becomes 300. `std::clamp` would not allow the crossed
    // bounds of a negative limit; this form then gives `-limit` for every place.
    const auto keepInside = [](float place, float limit) { return std::max(std::min(place, limit), -limit); };
    const Vec2 point { keepInside(target.Position().x, reach.x), keepInside(target.Position().y, reach.y) };
    const Vec2 world = target.Parent() ? target.Parent()->ToWorld(point) : point;
    // The point's distance from the panel grows with the zoom. If it is 100 to the right at zoom
    // 1, then at zoom 2 the panel must stand 200 left of the root for the point to be in the
    // middle.
    return Util::GetGameRootPosition() - (world - mStartPosition) * (mEndSize / mStartSize);
}

void CameraScaleCtrl::Show(float share)
{
    for (const Ref<Node>& panel : { mUIPanel, mAniPanel }) {
        if (panel) {
            panel->SetScale(mDefaultSize * std::lerp(mStartSize, mEndSize, share));
        }
    }
    mUIPanel->SetWorldPosition(mStartPosition + (mEndPosition - mStartPosition) * share);
}

/// The curve is read from its end to its start, for either way.
void CameraScaleCtrl::OnFrame()
{
    if (!mLooking || !mUIPanel) {
        return;
    }
    const Curve::Key first = _curve.Keys().front(), last = _curve.Keys().back();
    // With the default curve, 0.1 seconds into the move the curve is read at 0.4. The share is 0
    // at the last key and reaches 1 at the first; equal values there would divide by zero, so such
    // a curve goes straight to the end.
    const float time = last.time - static_cast<float>(Clock::Now() - mStartTime);
    if (time >= first.time && first.value != last.value) {
        Show((last.value - _curve.Evaluate(time)) / (last.value - first.value));
        return;
    }
    // Lands exactly on the end, whatever the last frame's time was.
    Show(1);
    mLooking = false;
    if (_isLookAt && Util::IsGuiding()) {
        Util::SendNewBeePassivityAniEnd();
    }
}

void CameraScaleCtrl::Describe(Settings& settings)
{
    settings("mUIPanel", mUIPanel);
    settings("mAniPanel", mAniPanel);
    settings("mPanelSize", mPanelSize);
    settings("mDefaultSize", mDefaultSize);
    settings("mDefaultLocalPosition", mDefaultLocalPosition);
    settings("mLookAnim", mLookAnim);
}
