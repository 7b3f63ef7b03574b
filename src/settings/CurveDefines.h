#pragma once

#include "engine/object/Curve.h"

/// How things that are drawn or moved by hand run over time.
namespace CurveDefines {

/// Size of a damage number by its weight: the damage in fifths of what the strongest animal of the battle does by
/// nature.
inline const Curve Damage_FontSizeCurve = { { 0, 0.7f }, { 30, 0.9f }, { 120, 1.25f }, { 400, 1.6f } };
/// Sets off at once and arrives softly: the camera keeps up with a shot and closes in on a fall in slow motion.
inline const Curve EaseInCurve = { { 0, 0, 1.5f, 1.5f }, { 1, 1 } };
/// Brightness of a bomb over its burning fuse: it blinks ever faster.
inline const Curve YeZhuWeaponLightCurve
    = { { 0, 0 }, { 0.25f, 1 }, { 0.5f, 0 }, { 0.65f, 1 }, { 0.78f, 0 }, { 0.87f, 1 }, { 0.94f, 0 }, { 1, 1 } };
/// Length of the aiming track by the strength of the pull.
inline const Curve WeaponTrackCurve = { { 0, 0.4f, 0, 0.9f }, { 1, 1, 0.3f, 0 } };
/// A hit balloon gives way, comes back too far and rests.
inline const Curve BalloonBeAttackedCurve = { { 0, 0, 0, 6 }, { 0.3f, 1 }, { 0.65f, -0.35f }, { 1, 0 } };
/// What brings a boomerang back, over seconds, and how much of the lift it gets by the height at which it turns.
inline const Curve HuiXuanBiao_forceCurveX = { { 0, 0 }, { 0.2f, 1 }, { 1.2f, 1 }, { 1.6f, 0 } };
inline const Curve HuiXuanBiao_forceCurveY = { { 0, 0 }, { 0.2f, 1 }, { 0.8f, 0.4f }, { 1.6f, 0 } };
inline const Curve HuiXuanBiao_foreCOEBaseDeltaY = { { -2, 1.4f }, { 0, 1 }, { 3, 0.5f } };
/// Height of the shaking camera over a second.
inline const Curve ShakeCameraCurve
    = { { 0, 0, 0, 20 }, { 0.08f, 1 }, { 0.2f, -0.7f }, { 0.34f, 0.45f }, { 0.5f, -0.25f }, { 0.7f, 0.1f }, { 1, 0 } };

inline constexpr float EYE_MOVE_RANGE_COE = 0.5f;

}
