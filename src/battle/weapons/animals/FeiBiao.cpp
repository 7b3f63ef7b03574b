/*
 * Keeps the dart pointing along its flight, draws its chance of a double shot once, and lets it
 * slip through balloons, ropes and knots.
 */
#include "battle/weapons/animals/FeiBiao.h"

#include "battle/Shorthand.h"
#include "battle/bosses/BalloonStage.h"
#include "battle/field/AnimalATKAndDamage.h"

void FeiBiao::CopyWeapon(Weapon& target)
{
    Weapon::CopyWeapon(target);
    static_cast<FeiBiao&>(target).hasCheckShuangji = hasCheckShuangji;
}

void FeiBiao::OnFly1()
{
    Weapon::OnFly1();
    for (const Ref<Node>& balloon : Battle().Balloons().All()) {
        const Maybe<Node> skin = balloon ? balloon->Find("Balloon") : nullptr;
        if (const Maybe<Collider> collider = skin ? skin->Get<Collider>() : nullptr) {
            collider->SetTrigger(true);
        }
    }
    Wobble();
}

void FeiBiao::OnFixedStep()
{
    FaceAhead();
    // std::exchange sets the flag while reading it, so one airborne step draws and later ones do
    // not; CopyWeapon passes the flag on to copies.
    if (IsInAir() && !std::exchange(hasCheckShuangji, true)) {
        TryDoubleShot(Species::Cat);
    }
    Weapon::OnFixedStep();
}

void FeiBiao::OnCollisionEnter(const Contact& contact)
{
    Weapon::OnCollisionEnter(contact);
    PassThrough(contact, { ObjType::Rope, ObjType::Knot });
}

void FeiBiao::OnTriggerEnter(const Contact& contact)
{
    constexpr float kKick = 10;
    Weapon::OnTriggerEnter(contact);
    const Maybe<ATKAndDamage> part = contact.other ? PartOf(*contact.other) : nullptr;
    // The count rises only when the earlier tests pass. The second unhurt piece of rope gives one
    // upward kick; a third makes it 3 and gives none.
    if (part && part->Kind() == ObjType::Rope && !HasHurt(*part) && ++_inTriggerCounts == 2) {
        SetVelocity(Velocity() + Vec2 { 0, kKick * SpeedUnit() });
    }
}
