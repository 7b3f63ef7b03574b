/*
 * Runs the little hippo through three phases: timed flight, flapping on the spot, and the drop.
 * OnFixedStep counts byTimeTimer down and calls TouchDown when it runs out; that stops the body
 * and starts yieldPlay, which waits a second and then sets isLanding. The flag switches the rest:
 * OnFixedStep adds a downward pull, Face holds the body level, and the damage goes from a quarter
 * to full strength. A rebound refills the timer.
 */
#include "battle/weapons/animals/HeMaWeapon.h"

#include "battle/field/AnimalATKAndDamage.h"
#include "engine/object/Clock.h"
#include "engine/object/StepSeconds.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "engine/widget/Tween.h"
#include "services/AudioFile.h"
#include "services/AudioManager.h"
#include "services/ParticleManager.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"

void HeMaWeapon::InitWeaponData(
    int damageType, Maybe<Node> shotAnimal, Maybe<Node> animalReboundFrom, bool initParticle, bool playInitWeaponAudio)
{
    constexpr float kPeakFightSpeed = 0.92f;
    Weapon::InitWeaponData(damageType, shotAnimal, animalReboundFrom, initParticle, playInitWeaponAudio);
    SetWingTouches(false);
    if (GameConfige::stageID == GameDefines::PeakFightStageId) {
        _velocity *= kPeakFightSpeed;
    }
}

void HeMaWeapon::CopyWeapon(Weapon& target)
{
    Weapon::CopyWeapon(target);
    auto& hippo = static_cast<HeMaWeapon&>(target);
    hippo.byTimeTimer = byTimeTimer;
    hippo.isLanding = isLanding;
}

void HeMaWeapon::OnFly1()
{
    Weapon::OnFly1();
    Mirror(!IsLeftOfCenter());
    SetTimeFlown(0);
}

void HeMaWeapon::SetTimeFlown(float seconds)
{
    Weapon::SetTimeFlown(seconds);
    // The timer holds what is left, not what has passed, so SetTimeFlown(0) grants a full flight.
    byTimeTimer = GameDefines::HeMaWeaponFlyTime() - seconds;
}

void HeMaWeapon::OnFixedStep()
{
    constexpr float A = -20, MaxVelocity = 20; // it ends only when something throws it upward
    Weapon::OnFixedStep();
    if (IsRetired()) {
        return;
    }
    if (isLanding) {
        SetVelocity(Velocity() + Vec2 { 0, A * Clock::FixedStep() });
        isLanding = Velocity().y < MaxVelocity;
    }
    Face();
    // The outer test fails once the timer has run out, so one filling leads to one TouchDown.
    if (IsInAir() && byTimeTimer > 0) {
        byTimeTimer -= Clock::FixedStep();
        if (byTimeTimer <= 0) {
            TouchDown();
        }
    }
}

void HeMaWeapon::Face()
{
    Vec2 way = isLanding ? Vec2() : Velocity();
    if (const Maybe<AnimalATKAndDamage> shooter = weaponState == WeaponState::WaitForShot ? Attacker() : nullptr) {
        way = shooter->GetBodyTrans().WorldPosition() - GetNode().WorldPosition();
        Mirror(!IsLeftOfCenter());
    }
    // A leftward direction is negated, as Mirror already shows the side: {-3, 1} turns into {3,
    // -1}, which keeps the picture upright. With no sideways part, as in the drop, it lies level.
    FaceAlong(way.x > 0 ? way : way.x < 0 ? -way : Vec2 { 1, 0 });
}

void HeMaWeapon::Mirror(bool toLeft)
{
    const Vec2 scale = GetNode().Scale();
    // Flips only when the sign disagrees, so a repeated call changes nothing and the size stays.
    if ((scale.x < 0) != toLeft) {
        GetNode().SetScale({ -scale.x, scale.y });
    }
}

void HeMaWeapon::SetWingTouches(bool touches)
{
    if (const Maybe<Node> wing = GetNode().Find("offset/icon/wing_1")) {
        wing->Get<Collider>()->SetEnabled(touches);
    }
}

void HeMaWeapon::TouchDown()
{
    constexpr int kFeathers = 153;
    SetVelocity({});
    // A kinematic body is moved by neither gravity nor forces, so it hangs still until yieldPlay
    // makes it dynamic again.
    _Rigidbody2D()->SetType(Body::Type::Kinematic);
    for (const Ref<Tween>& flap : GetNode().AllBelow<Tween>()) {
        flap->PlayForward();
    }
    ParticleManager::Instance().CreateParticleEffect(GetNode(), kFeathers, true, false, true);
    SetWingTouches(true);
    Start(yieldPlay());
}

Routine HeMaWeapon::yieldPlay()
{
    constexpr int kDrop = 152;
    co_await StepSeconds(1);
    ShowChild("offset", false);
    SetWingTouches(false);
    ParticleManager& particles = ParticleManager::Instance();
    const Maybe<Node> drop
        = particles.GetParticleByID(particles.CreateParticleEffect(GetNode(), kDrop, true, true, true));
    if (const Maybe<Node> hippo = drop ? drop->Find("hippo") : nullptr) {
        hippo->SetScale({ GetNode().Scale().x < 0 ? -1.f : 1.f, 1 }); // it looks where it flew
    }
    _Rigidbody2D()->SetType(Body::Type::Dynamic);
    SetVelocity({});
    isLanding = true;
    // Forgets who was hit in flight; Get伤害增幅 grants the star bonus only while this list is empty.
    _damageList.clear();
    AudioManager::Instance().play(AudioFile::Coins_drop);
    // Colliders that overlap already would bring no new enter event, so each is reported by hand.
    // The radius is scaled by y because Mirror can make x negative.
    if (const Maybe<Circle> circle = IsHidden() ? nullptr : GetNode().Get<Circle>()) { // what it touches already
        for (const Ref<Collider>& touched :
            Physics::OverlapCircle(GetNode().WorldPosition(), circle->Radius() * GetNode().Scale().y)) {
            if (touched && Physics::LayersMeet(GetNode().Layer(), touched->GetNode().Layer())) {
                _OnTriggerEnter2D(*touched);
            }
        }
    }
}

void HeMaWeapon::ResetStateWhenRebound()
{
    SetTimeFlown(0);
    // Passing true when it faces right, and false when it faces left, turns it round either way.
    Mirror(GetNode().Scale().x > 0);
}

float HeMaWeapon::Get伤害倍数(ATKAndDamage& enemyATK)
{
    return Weapon::Get伤害倍数(enemyATK) * (isLanding ? 1 : 0.25f);
}

float HeMaWeapon::Get伤害增幅(ATKAndDamage& enemyATK)
{
    const bool flattens = isLanding && _damageList.empty() && IsStarredHero(Species::Hippo);
    if (flattens) {
        Flash(kStarHitEffect);
    }
    return Weapon::Get伤害增幅(enemyATK) + (flattens ? StarValue(Species::Hippo, 0) : 0);
}
