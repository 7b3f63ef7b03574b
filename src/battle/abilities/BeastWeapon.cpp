/*
 * Shoots a beast's normal attack or skill at one chosen target and works out what the hit does.
 * Launch builds the node, aims it and hands the row and numbers to Init, which must run before the
 * flight because it arms the timers. Each frame then moves the picture and, once the planned time
 * is over, steers the body at the target. The first contact with the target runs Strike, which
 * ends in Hurt or DealSkill, and then OnHit. Two timers tie this together: _trackTimer says
 * whether the shot can still steer and strike, desTimer when its node goes away.
 */
#include "battle/abilities/BeastWeapon.h"

#include "battle/Shorthand.h"
#include "battle/abilities/BeastBattleManager.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/BattleStats.h"
#include "battle/flow/PartLists.h"
#include "battle/flow/SidePowers.h"
#include "battle/weapons/Weapon.h"
#include "engine/object/Clock.h"
#include "engine/object/Layers.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "engine/render/Drawables.h"
#include "features/BeastInfo.h"
#include "features/collections/BeastManager.h"
#include "services/ParticleManager.h"
#include "services/ResourceManager.h"
#include "settings/BattleSettings.h"
#include "settings/GameDefines.h"
#include "tables/battle/WeaponTables.h"
#include "tables/collections/BeastTables.h"
#include "util/LogManager.h"
#include "util/battle/Aim.h"
#include "util/room/UnitPower.h"

namespace {

using Passive = BeastBattleManager::被动技能;

// DealSkill casts the skill's plain number to this, so the values must match the table: 2 is
// Poison, 3 Wound and so on up to 7 for Fire. Any other number passes through the switch of
// GiveExtraBuff without effect.
enum class ExtraBuff { Poison = 2, Wound, Ice, Rebound, Sleep, Fire };

// Refreshes a running wound of either kind instead of stacking a second one. An entry whose count
// has run down to 0 is passed over, so a new one is added beside it.
void GiveHeavyWound(ATKAndDamage& target, int turns)
{
    constexpr int kWounded = 243; // effect
    for (ContinueDamageInfo& info : target.GetContinueDamageInfoList()) {
        if ((info._buffType == BuffType::重伤 || info._buffType == BuffType::重伤_不可治愈) && info._damageCounts > 0) {
            // Both values can only grow here: 2 turns left and 3 given make 3, while 5 left stay
            // 5.
            info._damage = std::max(0.1, info._damage);
            info._damageCounts = std::max(turns, info._damageCounts);
            return;
        }
    }
    target.GetContinueDamageInfoList().push_back({ BuffType::重伤, 0.5, turns, 1 });
    target.ShowParticelEffect(AnimalParticelType::重伤, kWounded, false);
}

// Keeps a single entry of this buff on the target. A second fire doesn't add up but leaves the
// longer duration and the higher damage of the two, which may come from different shots.
void GiveDragonFire(ATKAndDamage& target, float damage, int turns)
{
    std::vector<ContinueDamageInfo>& buffs = target.GetContinueDamageInfoList();
    const auto fire = std::ranges::find(buffs, BuffType::龙宝宝武器, &ContinueDamageInfo::_buffType);
    if (fire == buffs.end()) {
        target.AddContinueDamage({ BuffType::龙宝宝武器, damage, turns, 1 }, false);
    } else {
        fire->_damageCounts = std::max(fire->_damageCounts, turns);
        fire->_damage = std::max<double>(fire->_damage, damage);
    }
    target.CheckEff(BuffType::龙宝宝武器);
}

// The table holds percent, so 30 there becomes 0.3. A missing row or one with fewer than two
// values gives a rebound of 0.
float ReboundOfProp()
{
    constexpr uint32_t kReboundProp = 10;
    const Maybe<const DataProps> row = TableProps::Instance().GetData(kReboundProp);
    return row && row->value.size() > 1 ? row->value[1] * 0.01f : 0;
}

// Poison, ice, rebound and sleep are dropped silently unless the target is an animal; wound and
// fire go to boards and ropes too. The damage matters only to poison, ice and fire, since rebound
// takes its strength from the props table.
void GiveExtraBuff(ATKAndDamage& target, ExtraBuff buff, float damage, int turns)
{
    const auto onAnimal = [&](BuffType type, float value) {
        if (target._objType == ObjType::Animal) {
            PartLists::Give(target, { type, value, turns, 1 });
        }
    };
    switch (buff) {
    case ExtraBuff::Poison:
        return onAnimal(BuffType::神兽毒, damage);
    case ExtraBuff::Wound:
        return GiveHeavyWound(target, turns);
    case ExtraBuff::Ice:
        return onAnimal(BuffType::冰块, damage);
    case ExtraBuff::Rebound:
        return onAnimal(BuffType::反弹, ReboundOfProp());
    case ExtraBuff::Sleep:
        return onAnimal(BuffType::睡眠, 0);
    case ExtraBuff::Fire:
        return GiveDragonFire(target, damage, turns);
    }
}

}

// --- the launch

void BeastWeapon::Launch(bool bLeft, Vec2 start, ATKAndDamage& target, bool normalAttack, int weaponIndex)
{
    const BeastInfo& beast = *BeastBattleManager::BeastAt(BeastBattleManager::kMainSlot, bLeft);
    const DataBeastDetail& kind = *BeastBattleManager::RowAt(BeastBattleManager::kMainSlot, bLeft);
    // The two kinds of shot differ in the weapon row they use; the prefab below is the same for
    // both, and Init gives it the row's picture.
    const auto row
        = TableWeapons::Instance().GetData(static_cast<uint32_t>(normalAttack ? kind.weaponPrefab : kind.skillPrefab));
    const Maybe<Node> node
        = row ? ResourceManager::Instance().GetResource<Node>("Prefabs/Weapons/BeastWeapoinPrefab", true) : nullptr;
    // Leaves before the battle's current weapon is touched, so a missing row or prefab costs the
    // shot and nothing else.
    if (!node) {
        LogManager::LogError(Format("Beast {0} has nothing to shoot with", beast.typeId));
        return;
    }
    BeastWeapon& weapon = node->Add<BeastWeapon>();
    Body& body = *node->Get<Body>();
    const Vec2 goal = target.GetBodyTrans().WorldPosition();
    float speed = weapon.GetSpeed(*row);
    const Vec2 direction = Util::GetBeastWeaponAttackDir(speed, body, start, goal, false);
    const Vec2 velocity = direction * speed;
    node->SetWorldPosition(start);
    // The planned flight time is the horizontal distance over the horizontal speed: 6 units at 12
    // a second take 0.5 seconds. A shot straight up or down has no horizontal speed and gets 0, so
    // it homes from the first frames.
    weapon.Init(bLeft, BeastManager::Instance().GetBattleParam(beast.typeId, beast.level, bLeft), beast.star, target,
        *row, weaponIndex, normalAttack, velocity.x == 0 ? 0 : std::abs((start.x - goal.x) / velocity.x),
        normalAttack ? 0 : beast.typeId);
    body.SetVelocity(velocity);
    Battle().ResetCurWeapon(*node);
}

// Speed grows with the root of gravity, because the reach of a throw goes with speed squared over
// gravity. If gravity times the world size comes to 120, the root of 120 / 30 doubles velocityCOE.
// Without a body the gravity scale counts as 1.
float BeastWeapon::GetSpeed(const DataWeapons& weapondata) const
{
    constexpr float kFieldGravity = 30;
    const Maybe<Body> body = GetNode().Get<Body>();
    const float gravity = (body ? body->GravityScale() : 1) * Physics::Gravity().Length();
    return weapondata.velocityCOE * std::sqrt(gravity * GameDefines::WorldSizeCoe / kFieldGravity);
}

// Meant to run once per node: the scale is multiplied, so a second call would enlarge the shot
// again. The prefab must contain tween_z with tween_s below it, as both are used without a test.
void BeastWeapon::Init(bool bLeft, const Damages& damage, int star, ATKAndDamage& target, const DataWeapons& weapondata,
    int weaponIndex, bool normalAttack, float flyTime, int typeId)
{
    constexpr float kLongestFlight = 3;
    const auto beast = TableBeastDetail::Instance().GetData(static_cast<uint32_t>(typeId));
    const bool onOwnSide = beast && BeastBattleManager::Skill(*beast).onOwnSide; // only the others' stones meet it
    Node& node = GetNode();
    // A left beast's ordinary shot gets LeftStone. If its skill is for its own side, the two flags
    // are equal and it gets RightStone, so that it can meet the left side's parts.
    node.SetLayer(Layers::Number(bLeft != onOwnSide ? "LeftStone" : "RightStone"), true);
    node.SetScale(node.Scale() * GameDefines::WorldSizeCoe);
    _bLeft = bLeft;
    _damage = damage;
    _star = star;
    _target = target.GetNode();
    trackTarget = target;
    weaponData = weapondata;
    _weaponIndex = weaponIndex;
    bNormalAttack = normalAttack;
    _flyTime = flyTime;
    beastTypeId = typeId;
    // From 0 on, the shot counts its flight and reacts to contacts; at -1 it does neither.
    _trackTimer = 0;
    desTimer = kLongestFlight;
    tTween_z = *node.Find("tween_z");
    tTween_s = *tTween_z->Find("tween_s");
    tTween_s->Get<PictureDrawable>()->SetPictureName(weapondata.path);
    // Comes last because the effects hang on tTween_s and their ids are read from weaponData.
    OnFlyParticle();
}

void BeastWeapon::OnFlyParticle()
{
    for (const int effect : weaponData->trail_effects) {
        if (effect > 0) {
            Fly_effects_id.push_back(
                ParticleManager::Instance().CreateParticleEffect(*tTween_s, effect, true, true, true));
        }
    }
}

// Runs on the hit and again when the node is destroyed. The list is emptied as it is read, so the
// second call finds nothing and no id is deleted twice.
void BeastWeapon::EndFlyParticle()
{
    for (const int id : std::exchange(Fly_effects_id, {})) {
        ParticleManager::Instance().UnSyncAndDeleteParticle(id);
    }
}

// --- the flight

void BeastWeapon::OnFixedStep() { Weapon::UpdateMoon(*GetNode().Get<Body>()); }

// The trail goes first, since UpdateTrack may destroy the node.
void BeastWeapon::OnFrame()
{
    UpdateTrail();
    UpdateTrack();
}

void BeastWeapon::UpdateTrack()
{
    constexpr float kNear = 0.7f, kLastMoment = 0.15f;
    // Counts only while positive, so the initial -1 means no limit, and the node is destroyed in
    // the one frame that crosses 0.
    if (desTimer > 0 && (desTimer -= Clock::Delta()) <= 0) {
        GetNode().Destroy();
        return;
    }
    // The order of the tests matters: time is added only while the shot is armed, and steering
    // starts once it has passed _flyTime. If the target is gone, the shot keeps its course until
    // desTimer ends it.
    if (_trackTimer < 0 || (_trackTimer += Clock::Delta()) <= _flyTime || !trackTarget) {
        return;
    }
    Body& body = *GetNode().Get<Body>();
    const Vec2 way = trackTarget->GetBodyTrans().WorldPosition() - GetNode().WorldPosition();
    // Only the direction changes; the speed the body has at that moment is kept.
    body.SetVelocity(way.Normalized() * body.Velocity().Length());
    // A shot this close that still makes no contact lives 0.15 seconds more. The minimum keeps
    // later frames from extending that again.
    if (way.Length() < kNear) {
        desTimer = std::min(desTimer, kLastMoment);
    }
}

void BeastWeapon::UpdateTrail()
{
    _flyTimer += Clock::Delta();
    // Also keeps a flight time of 0 out of the division below.
    if (_flyTimer >= _flyTime) {
        return;
    }
    const float done = _flyTimer / _flyTime;
    // Runs from 0 at the start to 0.5 halfway and back to 0. Squared and multiplied by 4, it
    // shifts the picture by the full weight in the middle and by a quarter of it after a quarter
    // of the flight, while the tilt falls evenly towards 0.
    const float out = 0.5f - std::abs(done - 0.5f);
    tTween_z->SetAngle((1 - done) * static_cast<float>(weaponData->large_num_enemy_weight) * (_bLeft ? 1.f : -1.f));
    tTween_s->SetPosition(
        { 4 * static_cast<float>(weaponData->small_num_enemy_weight) * out * out, tTween_s->Position().y });
}

// --- the hit

void BeastWeapon::OnTriggerEnter(const Contact& contact)
{
    if (_trackTimer < 0 || !contact.other || !trackTarget) {
        return;
    }
    const Node& touched = contact.other->GetNode();
    // The collider may sit on the target's own node or on a direct child of it; contacts with
    // other nodes are ignored.
    if (_target != &touched && _target != touched.Parent().Get()) {
        return;
    }
    // Disarmed before the damage is dealt, so another contact of the same shot can't strike twice.
    // The hidden node then stays for one second.
    _trackTimer = -1;
    desTimer = 1;
    Strike(*trackTarget);
    OnHit();
    GetNode().SetLayer(Layers::Number("CannotSee"), true);
    GetNode().Get<Body>()->SetVelocity({}); // the camera stays with the hit
    GetNode().Get<Body>()->SetGravityScale(0);
}

void BeastWeapon::Strike(ATKAndDamage& hit)
{
    constexpr float kAgain = 0.25f; // of a second hit in one turn
    BeastBattleManager& beasts = BeastBattleManager::Instance();
    // Must be a variable of its own: the next call may move the curve into the cap and set it to
    // 1, and the product below relies on that to count it once.
    float curve = GetS曲线系数(_bLeft);
    const float cap = Get防被秒系数(curve);
    if (GameDefines::_isDebugBattleInfo) {
        LogManager::LogError(Format("神兽防被秒系数：{0}", cap));
    }
    const float treasure = _bLeft ? beasts.LeftTreasureDamageRate : beasts.RightTreasureDamageRate;
    float damage = getDamageByType(_damage, hit) * curve * cap * (1 + treasure);
    ATKList& struck = beasts.CurTurnDamageList();
    // The search has to come before the push, or each target would find itself. A target already
    // struck takes a quarter: 100 becomes 25. The list belongs to the beast manager, so hits of
    // other shots in it count as well.
    damage *= std::find(struck.begin(), struck.end(), &hit) != struck.end() ? kAgain : 1;
    struck.push_back(hit);
    if (bNormalAttack) {
        Hurt(hit, damage * (1 + beasts.GetInactiveSkillValue(Passive::普攻伤害, _bLeft)));
        return;
    }
    const DataBeastDetail& row = *TableBeastDetail::Instance().GetData(static_cast<uint32_t>(beastTypeId));
    const BeastBattleManager::Skill skill(row);
    const auto star = static_cast<size_t>(_star);
    // The star is used directly as the index, so the first entry is for 0 stars; a star beyond the
    // list leaves the damage as it is.
    damage *= star < row.activeSkillParam.size() ? row.activeSkillParam[star] : 1;
    DealSkill(hit, damage, false, skill.type, skill.extraBuff, skill.turns, skill.buffRate);
}

void BeastWeapon::Hurt(ATKAndDamage& target, float damage) const
{
    target.DecreasHp(damage, static_cast<DamageType>(weaponData->id),
        static_cast<DamageAttributeType>(weaponData->damage_attribute_type), 1, true, false);
}

// With bHuDun set, neither the damage nor the extra buff gets through, but healing does. A type
// other than 1 or 2 changes no health and can still give its buff.
void BeastWeapon::DealSkill(
    ATKAndDamage& target, float damage, bool bHuDun, int skillType, int extraBuff, int turns, float addBuffRate)
{
    constexpr int kHurts = 1, kHeals = 2, kSteps = 10000;
    // The passive raises healing and the strength of the extra buff along with the damage.
    damage *= 1 + BeastBattleManager::GetInactiveSkillValue(Passive::技能效果, _bLeft);
    if (skillType == kHeals) {
        target.RecoverHp(damage);
    } else if (skillType == kHurts && !bHuDun) {
        Hurt(target, damage);
    }
    // The seed is made of battle state alone, so the same turn and weapon index repeat the same
    // roll, while shots with different indexes get different seeds.
    SeededRandom draw(Battle()._laoShuStr[0] + Battle().Turns() + _weaponIndex);
    // A rate of 0 means certain, not never. With 0.25, draws from 0 to 2499 out of 10000 succeed.
    const bool lucky = addBuffRate == 0 || static_cast<float>(draw.Next(0, kSteps)) / kSteps < addBuffRate;
    // Health is read after the damage, so a target that this hit has killed gets no buff.
    if (lucky && !bHuDun && target.Hp > 0) {
        GiveExtraBuff(target, static_cast<ExtraBuff>(extraBuff), damage, turns);
    }
}

void BeastWeapon::OnHit()
{
    EndFlyParticle();
    for (const int effect : weaponData->hit_effects) {
        if (effect > 0) {
            ParticleManager::Instance().CreateParticleEffect(GetNode().WorldPosition(), 0, effect, false, true, false);
        }
    }
}

// --- coefficients

float BeastWeapon::getDamageByType(const Damages& damage, const ATKAndDamage& atk)
{
    const ObjType type = atk._objType;
    return damage[type == ObjType::Rope ? 2 : type == ObjType::Board || type == ObjType::Knot ? 1 : 0];
}

float BeastWeapon::GetS曲线系数(bool bleftAttack) { return SidePowers::Curve(bleftAttack); }

float BeastWeapon::Get防被秒系数(float& curve) const
{
    if (!GameDefines::IsAntiOneShotMode()) {
        return 1;
    }
    // Looks for the strongest animal of the shooter's side by level, stars and attack, where 500
    // attack add 0.5.
    float strongest = 0;
    for (const Ref<ATKAndDamage>& atk : Battle().Parts(_bLeft)) {
        if (atk && atk->_objType == ObjType::Animal) {
            const float level = Util::GetObjLevelValue(atk->GetObjRealID(), atk->Level, true);
            strongest = std::max(strongest, level * BattleStats::StarFactor(atk->Stars) + atk->Get动物攻击() / 1000);
        }
    }
    // Scales the shot down to what the side may have: strongest 4 with curve 2 is strength 8, and
    // a cap of 6 gives 6 / 8 = 0.75. With no strength at all the factor is 1, though the curve has
    // been set to 1 by then too.
    const float strength = strongest * std::exchange(curve, 1.f);
    return strength > 0 ? SidePowers::Cap(strength, _bLeft) / strength : 1;
}
