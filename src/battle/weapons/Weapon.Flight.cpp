/*
 * Carries a thrown weapon through the air in fixed steps: ages it, splits it over the center,
 * steers it to a target, hides it outside the field and bends its gravity. OnFixedStep drives all
 * of this and relies on lastPos, the place one step ago, to notice a crossing of the center.
 * InitTrack picks the target; UpdateTrack steers towards it only from the center on, and replaces
 * a fallen one while restFindTrackTargetCount lasts.
 */
#include "battle/weapons/Weapon.h"
#include "app/APP.h"
#include "app/GameRoot.h"
#include "battle/Shorthand.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "battle/modes/P2VEBattleManager.h"
#include "engine/object/Clock.h"
#include "engine/object/StepSeconds.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "services/ParticleManager.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"

namespace {

bool Has(const NodeList& list, Maybe<Node> node)
{
    return node && std::find(list.begin(), list.end(), node.Get()) != list.end();
}

/// A target is an animal's body; the animal is its parent.
Maybe<ATKAndDamage> OwnerOf(const Node& body)
{
    const Maybe<Node> parent = body.Parent();
    return parent ? parent->Get<ATKAndDamage>() : nullptr;
}

Ref<Node> BodyOf(Maybe<ATKAndDamage> part) { return part ? &part->GetBodyTrans() : nullptr; }

/// Whom a lion's weapon follows in the battle against the shared boss.
Ref<Node> CoopTarget(Maybe<Node> shooter)
{
    P2VEBattleManager& coop = P2VEBattleManager::Instance();
    if (Has(Battle()._leftAnimalList, shooter) || Has(Battle()._rightAnimalList, shooter)) {
        const Maybe<Node> boss = coop.Boss();
        return BodyOf(boss ? boss->GetBelow<AnimalATKAndDamage>() : nullptr);
    }
    // A shooter in neither list is taken for the boss, whose weapon goes after the last attacker
    // of the side to move.
    return BodyOf((Battle().IsLeftToMove() ? coop.lastLeftAttacker : coop.lastRightAttacker).Get());
}

}

// --- steps

/// Nothing of a flight goes by frames: two clients that start alike see the same one.
void Weapon::OnFixedStep()
{
    if (Battle().GameState() == GameState::Pause) {
        return;
    }
    // A negative desTimer stands still, so the weapon stays until it is set to 0 or more. Hide
    // must come before Destroy, since it also freezes a victim still kept in _toFreeze.
    if (desTimer >= _destoryTime) {
        OnTimerDestroy();
        Hide();
        GetNode().Destroy();
        return;
    }
    if (desTimer >= 0) {
        desTimer += Clock::FixedStep();
    }
    if (reboundTimer > 0) {
        reboundTimer -= Clock::FixedStep();
    }
    SplitOverCenter();
    UpdateTrack();
    UpdateBoard();
    // Must stay below the center checks: SplitOverCenter and UpdateTrack compare the old lastPos
    // with the present place.
    lastPos = GetNode().WorldPosition();
    if (const Maybe<Body> body = _Rigidbody2D()) {
        // Minus one weight cancels the engine's own pull, so the weapon flies straight.
        if (giveG) {
            body->AddForce(-Physics::Gravity() * (body->Mass() * body->GravityScale()));
        }
        UpdateMoon(*body);
    }
    // PassThrough gives this velocity back after a contact has changed it.
    _velocityBeforeStep = Velocity();
}

void Weapon::UpdateMoon(Body& thrown)
{
    if (GameConfige::HasSpecialType(SpecialGameType::月亮)) {
        GameRoot::AddForce(thrown, Physics::Gravity() * (-2 * thrown.Mass() * thrown.GravityScale()));
    }
}

void Weapon::OnDisable()
{
    DestoryTrack();
    if (MianYangEffId > 0) {
        ParticleManager::Instance().EndParticleEffect(MianYangEffId);
        MianYangEffId = 0;
    }
    if (const Maybe<GameManager> battle = GameManager::Instance()) {
        // Sweeps out entries whose weapon is already gone along with this one.
        std::erase_if(battle->weaponList, [this](const Ref<Weapon>& each) { return !each || each.Get() == this; });
    }
}

void Weapon::SplitOverCenter()
{
    if (_canFenShen && weaponState == WeaponState::Flying && CrossesCenter()) {
        APP::StartRoutine(*this, Wait2OnFenShen());
    }
}

Routine Weapon::Wait2OnFenShen()
{
    co_await StepSeconds(0.05f);
    OnFenShen();
}

void Weapon::UpdateBoard()
{
    const Rect field { { GameDefines::LeftBoard(), GameDefines::DownBoard() },
        { GameDefines::RightBoard(), GameDefines::UpBoard() } };
    // Only the layer changes here; the node lives on until desTimer runs out.
    if (IsInAir() && !field.Contains(GetNode().WorldPosition())) {
        Hide();
    }
}

// --- homing

float Weapon::GetWeaponCenterX(Maybe<Node> attacker, const Weapon& weapon)
{
    const float center = GameDefines::_centerLineX;
    if (GameConfige::_gameType != GameType::P2VE || !attacker) {
        return center;
    }
    const GameManager& battle = Battle();
    const bool fromRight = Has(battle._rightAnimalList, attacker);
    const bool isBoss = !fromRight && !Has(battle._leftAnimalList, attacker);
    const Maybe<Body> body = weapon._Rigidbody2D();
    // The boss is in neither list, so its side is read from the flight: moving right means right,
    // while rest, moving left or no body means left.
    const bool right = isBoss ? body && body->Velocity().x > 0 : fromRight;
    // Halfway between the center and that side's root: a center of 0 and a right root at 8 give 4.
    return (center + (right ? battle._rightRoot : battle._leftRoot)->WorldPosition().x) / 2;
}

// Sets the first target. A taunt on the shooter comes last and so overrides the homing target; it
// also gives one to weapons that do not home.
void Weapon::InitTrack(Maybe<Node> shotAnimal)
{
    const Maybe<AnimalATKAndDamage> shooter = shotAnimal ? shotAnimal->Get<AnimalATKAndDamage>() : nullptr;
    if (!shooter) {
        return;
    }
    if (Homes()) {
        initTrackTarget = GameConfige::_gameType == GameType::P2VE ? CoopTarget(shotAnimal) : shooter->WeaponTarget;
        TrackTarget = initTrackTarget;
    }
    const std::vector<ContinueDamageInfo>& infos = shooter->GetContinueDamageInfoList();
    const bool taunted = std::any_of(
        infos.begin(), infos.end(), [](const ContinueDamageInfo& info) { return info._buffType == BuffType::嘲讽; });
    if (!taunted) {
        return;
    }
    if (shooter->ForceAttackTarget) {
        initTrackTarget = TrackTarget = shooter->ForceAttackTarget;
        return;
    }
    for (const Ref<Node>& node : Battle().Animals(!IsAttackerLeft())) {
        const Maybe<AnimalATKAndDamage> animal = node ? node->Get<AnimalATKAndDamage>() : nullptr;
        // The loop runs on after a match, so the last starred piglet in the list wins; with none,
        // the target chosen above stays.
        if (animal && animal->Stars > 0 && Animals::Of(animal->GetObjTypeID(true)) == Species::Piglet) {
            initTrackTarget = TrackTarget = &animal->GetBodyTrans();
        }
    }
}

void Weapon::UpdateTrack()
{
    if (weaponState != WeaponState::Flying || !TrackTarget) {
        return;
    }
    // Latches at the first crossing, so homing goes on beyond the center until
    // ResetStateWhenRebound clears it.
    bStartTrack |= CrossesCenter();
    const Maybe<ATKAndDamage> target = OwnerOf(*TrackTarget);
    if (target && target->Hp > 0) {
        if (bStartTrack) {
            Home(*target);
        }
        return;
    }
    if (restFindTrackTargetCount <= 0 || !target) {
        return;
    }
    // Spent even when nobody on the fallen target's side is left alive.
    --restFindTrackTargetCount;
    for (const Ref<Node>& node : Battle().Animals(target->_IsLeft())) {
        const Maybe<ATKAndDamage> animal = node ? node->Get<ATKAndDamage>() : nullptr;
        if (animal && animal->Hp > 0) {
            // Both change together, because a rebound tells by their difference where to turn
            // next. Steering to the new target begins with the next step.
            initTrackTarget = TrackTarget = &animal->GetBodyTrans();
            return;
        }
    }
}

void Weapon::Home(ATKAndDamage& target)
{
    constexpr float kNear = 0.1f;
    const Vec2 way = TrackTarget->WorldPosition() - GetNode().WorldPosition();
    if (const Maybe<Body> body = _Rigidbody2D(); body && way.Length() > 0) {
        // Turns the flight but keeps its speed: at speed 10 a way of (3, 4) gives (6, 8). A way of
        // zero length has no direction and is left out.
        body->SetVelocity(way.Normalized() * body->Velocity().Length());
    }
    const Maybe<Collider> collider = target.GetBodyTrans().Get<Collider>();
    // This near, a weapon that has hurt nobody reports the touch itself instead of waiting for the
    // physics to do so.
    if (_damageList.empty() && !IsHidden() && collider && way.Length() < kNear) {
        _OnTriggerEnter2D(*collider);
    }
}
