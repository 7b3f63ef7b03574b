/*
 * Measures progress by the animator's own time, so a faster animation ends the wait sooner;
 * without an animator it ends at once.
 */
#include "screens/events/dice/WaitAnimation.h"

#include "engine/effect/Animator.h"
#include "services/AudioManager.h"

WaitAnimation::WaitAnimation(Ref<Animator> animator, float frameRate)
    : _animator(animator)
    , _framerate(frameRate)
    , _StartTime(animator ? animator->NormalizedTime() : 0)
{
}

bool WaitAnimation::MoveNext()
{
    constexpr int kStepSound = 431039;
    if (!_animator || _animator->NormalizedTime() > _StartTime + _framerate) {
        return false;
    }
    // _count starts at 0, so the first call ticks at once. Stopping first lets the sound begin
    // anew.
    if (_animator->NormalizedTime() - _StartTime >= static_cast<float>(_count) * kTick) {
        ++_count;
        AudioManager::Instance().stop(kStepSound);
        AudioManager::Instance().play(kStepSound);
    }
    return true;
}
