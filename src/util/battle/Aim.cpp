/*
 * Finds the direction in which to fire so that a projectile under gravity meets its target.
 * `GetBeastWeaponAttackDir` retries `GetAttackDir` with growing speed; that one calls
 * `calculateNoneLinearTrajectory`, which refines a guessed hit point with `formulaProjectile`. In
 * all of them a zero vector means that there is no solution, so callers must test for it before
 * using the result.
 */
#include "util/battle/Aim.h"

#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace {

/// What counts as the origin, and so as no solution.
bool IsNone(Vec2 point) { return point.LengthSquared() < 9.9999994e-11f; }

/// On the moon things fall upward.
bool OnMoon() { return GameConfige::HasSpecialType(SpecialGameType::月亮); }

float GravityOf(const Body& body) { return Physics::Gravity().y * body.GravityScale() * (OnMoon() ? -1.f : 1.f); }

}

// Returns the launch angle in radians as x and the flight time as y, for a target X to the side
// and Y above. X must not be 0.
Vec2 Util::formulaProjectile(float X, float Y, float V, float G, bool needHighAttack)
{
    if (G == 0) {
        return { std::atan(Y / X), std::hypot(X, Y) / V };
    }
    const float square = V * V;
    const float reach = square * square - G * (G * X * X - 2 * Y * square);
    // Too slow to get there at any angle.
    if (reach < 0) {
        return {};
    }
    const float a1 = std::atan((std::sqrt(reach) - square) / (X * G));
    const float a2 = std::atan((-square - std::sqrt(reach)) / (X * G));
    // Two arcs reach the target. V = 10, G = -10, X = 5, Y = 0 gives 15 and 75 degrees, the
    // smaller being the flat shot. With G = 10, as on the moon, they are -15 and -75, so the
    // larger is the flat one, and `needHighAttack` changes nothing there.
    const float angle = needHighAttack || OnMoon() ? std::max(a1, a2) : std::min(a1, a2);
    return { angle, X / (std::cos(angle) * V) };
}

Vec2 Util::calculateLinearTrajectory(
    float gunVelocity, Vec2 gunPosition, float aircraftVelocity, Vec2 aircraftPosition, Vec2 aircraftDirection)
{
    if (aircraftVelocity == 0) {
        return aircraftPosition;
    }
    const Vec2 way = gunPosition - aircraftPosition;
    const float ratio = gunVelocity / aircraftVelocity;
    const float a = 1 - ratio * ratio;
    const float b = 2 * Vec2::Dot(way, aircraftDirection.Normalized());
    const float root = b * b - 4 * a * way.LengthSquared();
    if (root < 0) {
        return {};
    }
    // The distance that the target covers before the shot meets it. With a gun twice as fast and 3
    // away at a right angle to the target's way, a = -3, b = 0 and the roots are ±1.73; the larger
    // lies ahead of the target.
    const float s = std::max((b + std::sqrt(root)) / (2 * a), (b - std::sqrt(root)) / (2 * a));
    return aircraftPosition + aircraftDirection * s;
}

Vec2 Util::calculateNoneLinearTrajectory(float gunVelocity, Vec2 gunPosition, float aircraftVelocity,
    Vec2 aircraftPosition, Vec2 aircraftDirection, Vec2 hitPoint, float G, float accuracy, float diff,
    bool needHighAttack)
{
    while (!IsNone(hitPoint)) {
        const Vec2 way = hitPoint - gunPosition;
        // The formula works with a distance to the right; `way.x` brings the side back in the
        // result.
        const float distance = std::abs(way.x);
        const Vec2 shot = formulaProjectile(distance, way.y, gunVelocity, G, needHighAttack);
        if (shot == Vec2()) {
            return {};
        }
        // Where the target will be after that flight time. If this is close enough to the guess,
        // the guess was right; otherwise it becomes the next guess.
        const Vec2 next = formulaTarget(aircraftVelocity, aircraftPosition, aircraftDirection, shot.y);
        const float miss = Vec2::Distance(next, hitPoint);
        if (miss < accuracy) {
            // A point on the line of fire, not the hit itself: 10 away at 45 degrees it lies 10
            // above the gun.
            return gunPosition + Vec2 { way.x, distance * std::tan(shot.x) };
        }
        // The miss has to shrink each round, which is what ends the loop. Written as a negation,
        // it also stops on NaN.
        if (!(miss < diff)) { // it doesn't come any nearer
            return {};
        }
        hitPoint = next;
        diff = miss;
    }
    return {};
}

Vec2 Util::GetAttackDir(float weaponWpeed, const Body& body, Vec2 starPos, Vec2 target, bool needHighAttack)
{
    // The target stands still: speed 0 and no direction. The infinite `diff` lets the first miss
    // count as progress.
    const Vec2 aim = calculateNoneLinearTrajectory(weaponWpeed, starPos, 0, target, {}, target, GravityOf(body),
        GameDefines::BATTLE_TARGET_ACCURACY, std::numeric_limits<float>::infinity(), needHighAttack);
    return IsNone(aim) ? Vec2() : (aim - starPos).Normalized();
}

Vec2 Util::GetBeastWeaponAttackDir(
    float& weaponWpeed, const Body& body, Vec2 starPos, Vec2 target, bool needHighAttack, int counter)
{
    constexpr int kTries = 20;
    for (;; ++counter) {
        const Vec2 direction = GetAttackDir(weaponWpeed, body, starPos, target, needHighAttack);
        if (!IsNone(direction)) {
            return direction;
        }
        if (counter >= kTries) {
            return { 1, 1 };
        }
        // Raises the caller's own variable, so the shot must be fired with the speed left there.
        // From counter 0 that is at most 20 raises, about 6.7 times the speed, before the fixed
        // diagonal, which isn't of length 1, is returned.
        weaponWpeed *= 1.1f;
    }
}

Util::EulerAngles Util::GetLookAtEuler(const Node& originalObj, Vec2 targetPoint)
{
    // Within the plane one looks to either side, and up or down from there.
    const Vec2 way = targetPoint - originalObj.WorldPosition();
    if (IsNone(way)) {
        return {};
    }
    const float pitch = std::atan2(-way.y, std::abs(way.x)) * kDegrees;
    // Pitch is kept from 0 to 360 and grows downward: a target up and to the right at 45 degrees
    // gives 315 and 90, one straight above 270 and 0.
    return { pitch < 0 ? pitch + 360 : pitch, way.x > 0 ? 90.f : way.x < 0 ? 270.f : 0.f, 0 };
}

Vec2 Util::XZPlaneAngleAdd(Vec2 dir1, Vec2 dir2)
{
    // Angles count from straight up, so adding (0, 1) changes nothing, and (-1, 0) added to itself
    // points down. The result has length 1 whatever the lengths put in.
    const float angle = std::atan2(-dir1.x, dir1.y) + std::atan2(-dir2.x, dir2.y);
    return { -std::sin(angle), std::cos(angle) };
}
