/*
 * Turns a first contact into a timed series of strikes on all parts in reach. OnTriggerEnter
 * starts the routine, which strikes, changes the pose and brakes, while OnFixedStep holds the
 * braked velocity. The handle _clawing ties them together: while it runs, new contacts are
 * ignored, and a rebound stops it.
 */
#include "battle/weapons/animals/ZongXiongWeapon.h"

#include "battle/Shorthand.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "engine/object/StepSeconds.h"

namespace {

// Only living ropes of the same group are compared, and a tie counts as weakest: with 5, 5 and 9
// Hp, both ropes with 5 qualify.
bool IsWeakestRope(const ATKAndDamage& rope)
{
    return std::ranges::none_of(Battle().GetSameGroupList(rope), [&](const Ref<ATKAndDamage>& other) {
        return other && other->Kind() == ObjType::Rope && other->Hp > 0 && other->Hp < rope.Hp;
    });
}

}

void ZongXiongWeapon::OnFixedStep()
{
    Weapon::OnFixedStep();
    if (_clawing.Running()) {
        // Set again in each step, or the physics could change the speed between two strikes.
        SetVelocity(targetV);
    }
}

void ZongXiongWeapon::OnTriggerEnter(const Contact& contact)
{
    if (_clawing.Running() || IsHidden()) {
        return;
    }
    Weapon::OnTriggerEnter(contact);
    const Maybe<ATKAndDamage> part = contact.other ? PartOf(*contact.other) : nullptr;
    if (!part || !TakesContacts() || BeRebounding() || IsRebound(part->GetNode())) {
        return;
    }
    _clawing = Start(DelayTakeDamage());
    if (part->Hp > 0 && !IsHidden()) {
        TakeDamage(*part); // besides the first strike
    }
}

Routine ZongXiongWeapon::DelayTakeDamage()
{
    constexpr float kBrake = 0.6f, kSpacing = 0.2f;
    static constexpr std::string_view kPoses[] = { "state1", "state2", "state2", "state3" };
    for (const std::string_view pose : kPoses) {
        Strike();
        ShowPose(pose);
        // Each round brakes what is left of the speed: 10 falls to 6, 3.6, 2.16 and about 1.3.
        targetV = Velocity() * kBrake;
        co_await StepSeconds(kSpacing);
    }
    // The fifth strike, after the last pose has had its time.
    Strike();
    Hide();
}

void ZongXiongWeapon::Strike()
{
    if (IsHidden()) {
        return; // a piglet has swallowed it
    }
    // A mirrored weapon has a negative x scale, which must not make the reach negative: radius 0.5
    // at scale -2 reaches 1.
    const float reach = GetNode().Get<Circle>()->Radius() * std::abs(GetNode().Scale().x);
    for (const Ref<ATKAndDamage>& part : PartsWithin(GetNode().WorldPosition(), reach)) {
        if (part && part->Hp > 0) {
            TakeDamage(*part);
        }
    }
}

void ZongXiongWeapon::ShowPose(std::string_view pose)
{
    for (const std::string_view each : { "icon", "state1", "state2", "state3" }) {
        ShowChild(each, each == pose);
    }
}

void ZongXiongWeapon::ResetStateWhenRebound()
{
    Weapon::ResetStateWhenRebound();
    // Otherwise the old routine would go on striking and block contacts after the rebound.
    _clawing.Stop();
}

float ZongXiongWeapon::Get伤害增幅(ATKAndDamage& enemyATK)
{
    const bool picks = enemyATK.Kind() == ObjType::Rope && IsStarredHero(Species::Bear) && IsWeakestRope(enemyATK);
    if (picks) {
        Flash(kStarHitEffect);
    }
    return (picks ? StarValue(Species::Bear, 0) : 0) + Weapon::Get伤害增幅(enemyATK);
}
