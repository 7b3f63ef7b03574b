/*
 * Moves and sizes the lit window of the night mask, once per late frame. ChooseTarget picks a
 * point on the field, SetNightModeTarget turns it into the mask's space and starts a glide when
 * the kind of target changes, and UpdateNightMode places the hole between the glide's two ends.
 * The target must be chosen first, as it can reset the timer.
 */
#include "screens/battle/displays/NightSpotlight.h"

#include "battle/Shorthand.h"
#include "battle/ai/AttackManage.h"
#include "battle/camera/CameraManager.h"
#include "battle/camera/CameraViews.h"
#include "engine/object/Clock.h"
#include "engine/object/Layers.h"
#include "engine/render/Camera.h"
#include "engine/widget/HoleMask.h"
#include "settings/GameConfige.h"
#include "util/Shortcuts.h"

void NightSpotlight::UpdateNightMode()
{
    constexpr float kNearest = 500, kFarthest = 200; // half the window's width
    if (!GameConfige::HasSpecialType(SpecialGameType::黑夜) || !_opAreaMask || !GameManager::Instance()
        || !Battle().READY) {
        return;
    }
    ChooseTarget();
    night_mode_timer += Clock::Delta();
    const Vec2 night_mode_currentPos
        = Util::LerpEaseInV3(night_mode_lastTargetPos, night_mode_targetPos, std::min(night_mode_timer, 1.f));
    // The window shrinks as the view widens: a far share of 0.5 gives 350, a window 700 wide.
    const float half
        = std::lerp(kNearest, kFarthest, std::clamp(CameraViews::FarShare(Camera::Main()->HalfHeight()), 0.f, 1.f));
    _opAreaMask->SetActive(true);
    const auto corner = [&](float out) { // on whole pixels, or a seam shows
        return Vec2 { std::round(night_mode_currentPos.x + out), std::round(night_mode_currentPos.y + out) };
    };
    _opAreaMask->Get<HoleMask>()->SetHole({ corner(-half), corner(half) });
}

void NightSpotlight::ChooseTarget()
{
    constexpr Vec2 kToMiddle { 0, -2 }; // of a formation, from where it hangs
    const GameManager& battle = Battle();
    // A weapon on the hidden layer doesn't count, and the light then rests on the formation nearer
    // to the camera.
    if (const Maybe<Node> weapon = battle.CurrentWeapon(); weapon && weapon->Layer() != Layers::Number("CannotSee")) {
        const Ref<Node>& attacker = AttackManage::Instance().AnimalAttacker;
        SetNightModeTarget((attacker ? *attacker : *weapon).WorldPosition(), Lit::Shot);
        return;
    }
    const Vec2 eye = Camera::Main()->GetNode().WorldPosition();
    const Vec2 left = battle._leftRoot->WorldPosition(), right = battle._rightRoot->WorldPosition();
    const bool isLeft = Vec2::Distance(eye, left) < Vec2::Distance(eye, right);
    SetNightModeTarget((isLeft ? left : right) + kToMiddle, isLeft ? Lit::LeftSide : Lit::RightSide);
}

void NightSpotlight::SetNightModeTarget(Vec2 onField, Lit kind)
{
    const Vec2 target = _opAreaMask->ToLocal(CameraManager::Instance().GetWorldPosToWguiWorldPos(onField));
    if (kind != night_mode_lastState) {
        // The old target becomes the start, so it is taken before the last line overwrites it. The
        // very first time start and end are the same, or the light would glide in from the origin.
        night_mode_lastTargetPos = night_mode_lastState == Lit::Nothing ? target : night_mode_targetPos;
        night_mode_lastState = kind;
        night_mode_timer = 0;
    }
    night_mode_targetPos = target;
}
