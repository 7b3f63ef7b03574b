/*
 * Makes further weapons out of one in flight: fans that fly at once, echoes that follow later, and
 * replacements of another type. Clone copies the weapon itself, while MakeOther builds one from
 * another row that takes over its shooter, place and speed. OnFenShen and CheckDanMu spread such
 * pieces through PutInFan; the Delay routines wait in Echo and then adjust the copy in a callback.
 * Several paths also hand the battle a new current weapon, which matters where the old one is
 * destroyed.
 */
#include "battle/weapons/Weapon.h"

#include "battle/Shorthand.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/props/PropStrength.h"
#include "battle/weapons/WeaponClasses.h"
#include "engine/object/StepSeconds.h"
#include "engine/object/Tilt.h"
#include "engine/object/World.h"
#include "engine/physics/Body.h"
#include "services/AudioFile.h"
#include "services/AudioManager.h"
#include "services/ParticleManager.h"
#include "settings/GameConfige.h"
#include "util/Random.h"

// Everything that makes several weapons of one.

namespace {

constexpr float kPieceSize = 0.67f;
constexpr float kFanOfThree = 0.2f, kFanOfFive = 0.1f, kHomingFan = 1.2f; // rise for each unit of the way ahead

/// In the tower all enemies but the squirrel may fire barrages.
bool IsBarrageForced(AnimalATKAndDamage& shooter)
{
    return GameConfige::_gameType == GameType::Stage_Trial_Tower
        && GameConfige::battleSpecialType == BattleSpecialType::敌人武器都附带飞散效果 && !Battle().IsLeftToMove()
        && Animals::Of(shooter.GetObjTypeID(true)) != Species::Squirrel;
}

/// The share of the damage that the outer shots of a barrage do.
float BarrageShare(AnimalATKAndDamage& shooter)
{
    float share = 0.25f;
    for (const ContinueDamageInfo& info : shooter.GetContinueDamageInfoList()) {
        // If several barrage buffs still have counts left, the last in the list decides; without
        // one the share stays at a quarter.
        if (info._buffType == BuffType::弹幕 && info._damageCounts > 0) {
            share = PropStrength(PropType::弹幕, ToInt(info._damage)).value;
        }
    }
    return share;
}

}

// --- one more

Weapon& Weapon::Clone(Vec2 position, float angle)
{
    Node& node = GetNode().Copy(GetNode().Parent().Get());
    node.SetWorldPose(position, angle);
    Weapon& copy = *node.Get<Weapon>();
    copy._initialize = true;
    copy._weaponRow = _weaponRow;
    // The set-up runs before the state is copied, so whatever it writes to these fields is
    // overwritten by this weapon's values.
    copy.InitWeaponData(WeaponID, _attacker.Get(), _animal_reboundFrom.Get(), true, true);
    CopyWeapon(copy);
    copy._damageType = _damageType;
    copy.randomIndex = randomIndex;
    copy.HuDunAttacker = HuDunAttacker;
    copy.WuGuiFanTanFrom = WuGuiFanTanFrom;
    copy.splitProps = splitProps;
    copy.lastPos = position;
    node.SetScale(GetNode().Scale()); // the set-up has applied the shooter's sizes a second time
    if (const Maybe<Body> body = copy._Rigidbody2D()) {
        body->SetType(Body::Type::Dynamic);
    }
    copy.OnFlyParticle();
    return copy;
}

// This weapon stays as it is. TurnInto and OnFenShen destroy it afterwards, whereas CheckBaoPo
// lets it carry on beside the blast.
Weapon& Weapon::MakeOther(DamageType row)
{
    const Vec2 position = GetNode().WorldPosition();
    Weapon& other = MakeWeapon(static_cast<int>(row), position);
    other.InitWeaponData(static_cast<int>(row), _attacker.Get(), _animal_reboundFrom.Get(), true, true);
    CopyWeaponPublic(other);
    // A piece made this way can't split again.
    other._canFenShen = false;
    other.lastPos = position;
    other.GetNode().SetLayer(GetNode().Layer(), true);
    other.SetVelocity(Velocity());
    other.ShowChild("trail", true);
    other.OnFlyParticle();
    return other;
}

void Weapon::TurnInto(DamageType row)
{
    TrackTarget = nullptr;
    // The battle gets its new current weapon before the old node is destroyed.
    Battle().SetCurrentWeapon(MakeOther(row).GetNode());
    GetNode().Destroy();
}

// --- fans

/// `step`: how many places above the middle of the fan it flies; below it on a shot to the left.
void Weapon::PutInFan(Weapon& piece, int step, float spread, bool isLead)
{
    const float size = isLead && _damageType != DamageType::松果 ? 1 : kPieceSize;
    piece.GetNode().SetScale(GetNode().Scale() * size);
    if (const Maybe<Body> body = piece._Rigidbody2D()) {
        body->SetMass(body->Mass() * size);
    }
    const bool homes = !isLead && TrackTarget;
    Vec2 velocity = Velocity();
    // With velocity (10, 2), step 1 and spread 0.2 the piece gets y = 2 + 0.2 * 10 = 4. At (-10,
    // 2) the same step gives 0, hence the lower place on a shot to the left. A homing outer piece
    // uses 1.2 and gets 14. The rise is worked out before x may be reversed below.
    velocity.y += (homes ? kHomingFan : spread) * velocity.x * static_cast<float>(step);
    velocity.x *= homes && bStartTrack ? -1.f : 1.f;
    piece.SetVelocity(velocity);
    if (isLead) {
        Battle().SetCurrentWeapon(piece.GetNode());
    }
}

void Weapon::ShowSplit()
{
    constexpr int kSplit = 146;
    const Vec2 place = GetNode().WorldPosition();
    ParticleManager::Instance().CreateParticleEffect(
        place + Velocity().Normalized() / 2, TiltOf(GetNode().Matrix()), kSplit, false, true, false);
}

void Weapon::OnFenShen()
{
    constexpr float kConeShare = 0.7f;
    const bool cone = _damageType == DamageType::松果;
    if (cone) {
        AudioManager::Instance().play(AudioFile::leg01);
    }
    const int count = cone && splitProps.eat_fenshen ? 5 : 3;
    // If several of these props were taken, the order of the tests decides: 冰块 before 冰球 before
    // 火球.
    const DamageType other = splitProps.eat_bingdong ? DamageType::冰块
        : splitProps.eat_bingqiu                     ? DamageType::冰球
        : splitProps.eat_huoqiu                      ? DamageType::火球
                                                     : DamageType::Null;
    const float outerShare = PropStrength(PropType::分身, propDamageLevel).value * 0.01f;
    const float share = base伤害倍数; // it changes when this one becomes the middle piece
    // Cleared before the loop because this weapon may live on as the middle piece and must not
    // split again.
    _canFenShen = false;
    for (int i = 0; i < count; ++i) {
        // Three pieces get the steps 1, 0, -1 and five get 2, 1, 0, -1, -2.
        const int step = count / 2 - i;
        const bool isLead = i == 1;
        // Without another type, this weapon itself takes step 0 and clones fill the other places.
        // With one, every piece is new and this weapon is destroyed after the loop.
        Weapon& piece = other != DamageType::Null ? MakeOther(other)
            : step == 0                           ? *this
                                                  : Clone(GetNode().WorldPosition(), GetNode().WorldAngle());
        // With a share of 1 and a prop value of 40, the three pieces do 0.4, 1 and 0.4. A 松果 gives
        // each piece 0.7 instead, whatever its place.
        piece.base伤害倍数 = share * (cone ? kConeShare : isLead ? 1 : outerShare);
        PutInFan(piece, step, count == 3 ? kFanOfThree : kFanOfFive, isLead);
    }
    ShowSplit();
    if (other != DamageType::Null) {
        GetNode().Destroy();
    }
}

void Weapon::CheckDanMu()
{
    const Maybe<AnimalATKAndDamage> shooter = Attacker();
    const bool forced = shooter && IsBarrageForced(*shooter);
    if (!shooter || (!forced && !GameManager::IsObjGetBuff(*_attacker, BuffType::弹幕))) {
        return;
    }
    const float outerShare = BarrageShare(*shooter); // cancelling forgets the level
    // A forced barrage comes from the tower's rule, not from a buff, so there is nothing to use
    // up.
    if (!forced) {
        shooter->CancelBuff(BuffType::弹幕);
    }
    for (const int step : { 1, 0, -1 }) {
        const bool isLead = step == 0;
        // Unlike in OnFenShen, the middle shot is a clone too, and this weapon is removed shortly
        // afterwards.
        Weapon& shot = Clone(GetNode().WorldPosition(), GetNode().WorldAngle());
        shot.SetBase伤害倍数(isLead ? 1 : outerShare);
        PutInFan(shot, step, kFanOfThree, isLead);
        if (!forced && (isLead || !VolleysOnlyOnce())) {
            shot.OnFly1();
        }
    }
    ShowSplit();
    World::Instance().DestroyAfter(GetNode(), 0.01f);
}

// --- one after the other

/// A copy that sets out later from where this one is now.
Routine Weapon::Echo(float delay, std::function<void(Weapon&)> launch)
{
    // Place, angle, speed and flight time are read before the wait, so the copy sets out from here
    // however far this weapon has moved. Clone still copies the node after the wait, so the node
    // has to exist until then.
    const Vec2 position = GetNode().WorldPosition();
    const float angle = GetNode().WorldAngle();
    const Vec2 velocity = Velocity();
    const int layer = GetNode().Layer(); // this one may be spent by then
    const float flown = desTimer;
    co_await StepSeconds(delay);
    Weapon& copy = Clone(position, angle);
    copy.SetTimeFlown(flown);
    copy.GetNode().SetLayer(layer, true);
    copy.SetVelocity(velocity);
    // The callback runs last, so what it sets, such as the velocity in DelayMengXi, replaces the
    // values given above.
    launch(copy);
}

Routine Weapon::DelayShuangJi(float damageCoe)
{
    constexpr int kDouble = 204;
    return Echo(0.5f, [this, damageCoe](Weapon& copy) {
        copy.SetBase伤害倍数(damageCoe);
        Flash(kDouble);
    });
}

Routine Weapon::DelayMengXi(float delay, float atnCoe, Vec2 velocity)
{
    constexpr int kAssault = 222;
    return Echo(delay, [this, atnCoe, velocity](Weapon& copy) {
        copy.SetBase伤害倍数(atnCoe);
        copy.SetVelocity(velocity);
        Flash(kAssault);
    });
}

void Weapon::MultipleShot(float delay, int count, const std::function<void(Weapon&, int)>& onShot)
{
    // The routines start together and differ in their waits: a delay of 0.2 and a count of 3
    // launch copies after 0.2, 0.4 and 0.6 seconds. They come in addition to this weapon.
    for (int i = 0; i < count; ++i) {
        Start(DelayMultipleShot(delay, i, onShot));
    }
}

// onShot is taken by value because the callback runs after MultipleShot has returned, when a
// reference to its argument could dangle.
Routine Weapon::DelayMultipleShot(float delay, int i, std::function<void(Weapon&, int)> onShot)
{
    return Echo(delay * static_cast<float>(i + 1), [this, i, onShot](Weapon& copy) {
        if (_onFlyAudioID != 0) {
            AudioManager::Instance().play(_onFlyAudioID);
        }
        if (const Maybe<Node> sprite = copy.GetNode().Find("sprite")) {
            sprite->SetAngle(static_cast<float>(Util::RandomRange(0, 360)));
        }
        Battle().SetCurrentWeapon(copy.GetNode());
        onShot(copy, i);
    });
}
