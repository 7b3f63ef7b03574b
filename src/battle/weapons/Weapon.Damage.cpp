/*
 * Works out what a weapon does to a part and delivers it. TakeDamage runs one hit in order: the
 * checks, the events of the first hit, buffs, damage, effects and aftermath. GetDamageInfoList
 * builds the records, starting from the table's damage for the kind of part, adding the shooter's
 * strength and applying bounds and multipliers; DamageOn uses the same records for a forecast. Out
 * parameters link the strength rules to the formula, so the curve and the cap must be read after
 * the call that may change them. At the end, a piglet throws a weapon of its own back.
 */
#include "app/GameRoot.h"
#include "battle/Shorthand.h"
#include "battle/abilities/UpStarAbilityManager.h"
#include "battle/bosses/BalloonATKAndDamage.h"
#include "battle/bosses/GuildBossStage.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/BattleStats.h"
#include "battle/flow/GameManager.h"
#include "battle/flow/SidePowers.h"
#include "battle/modes/P2VEBattleManager.h"
#include "battle/props/PropStrength.h"
#include "battle/weapons/GroupWeapon.h"
#include "battle/weapons/WeaponClasses.h"
#include "engine/object/Layers.h"
#include "engine/physics/Body.h"
#include "features/modes/boss/WorldBossSchedule.h"
#include "services/ParticleManager.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "settings/UnitSettings.h"
#include "tables/battle/MatchingTables.h"
#include "tables/battle/WeaponTables.h"
#include "tables/modes/CoopBossTables.h"
#include "util/LogManager.h"
#include "util/battle/Aim.h"
#include "util/room/UnitPower.h"

namespace {

float LevelValue(ATKAndDamage& atk)
{
    return Util::GetObjLevelValue(atk.GetObjRealID(), atk.Level, atk.Kind() == ObjType::Animal);
}

/// What the shooter brings to every record against this target.
DamageInfo StrengthsOf(ATKAndDamage& attacker, const ATKAndDamage& enemy)
{
    DamageInfo info;
    info.伤害穿透 = attacker.Get伤害穿透();
    info.层级系数 = Util::GetTreeLayerDamageCOE(attacker.GetNode(), attacker._atkLayer);
    info.伤害加成 = attacker.Get伤害加成();
    info.猎杀伤害加成 = attacker.Get猎杀伤害加成(enemy);
    info.割绳伤害加成 = attacker.Get割绳伤害加成(enemy);
    info.破棍伤害加成 = attacker.Get破棍伤害加成(enemy);
    info.所有伤害加成 = attacker.Get所有伤害加成();
    info.冰冻强化 = attacker.Get冰冻强化();
    info.火焰强化 = attacker.Get火焰强化();
    info.雷电强化 = attacker.Get雷电强化();
    return info;
}

/// The table's damage with the shooter's strength, props, gifts and the sides' powers. `cap`: what the rule against
/// one-shot kills has left of it.
float BaseDamage(Weapon& weapon, ATKAndDamage& attacker, float table, float& cap)
{
    float curve = weapon.Get曲线系数();
    cap = 1;
    // A weapon with WuGuiFanTanFrom set skips the shooter's strength, the props and the gifts, and
    // leaves the cap at 1.
    if (weapon.WuGuiFanTanFrom) {
        return weapon.CheckWuGuiATN(table) * curve;
    }
    // The 1 is taken off because the strength formula adds it again.
    const float stars = BattleStats::StarFactor(attacker.Stars) - 1;
    const float strength
        = weapon.Get即将造成的伤害系数(LevelValue(attacker), attacker.Get动物攻击(), stars, curve, cap);
    if (GameDefines::_isDebugBattleInfo) {
        LogManager::LogError("防被秒系数:{0}", cap);
    }
    const float props = weapon.GetBianDaPropAddATN() + weapon.GetQiangHuaAddATN();
    const float gifts
        = weapon.GetShanYangAddATN(table) + weapon.GetTuZiAddATN(table) + weapon.CheckHuDunDecrease(table);
    // Props grow with the strength, gifts don't: table 100, props 20, strength 1.5, gifts 30 and
    // curve 1 make 120 * 1.5 + 30 = 210. The curve is read after the strength call, which may have
    // set it to 1.
    return ((table + props) * strength + gifts) * curve;
}

/// Most modes know a least damage, one a most.
float Bounded(Weapon& weapon, ATKAndDamage& enemy, float damage)
{
    bool isLeast = true;
    float bound = weapon.Get最低百分比伤害(enemy, isLeast);
    if (GameConfige::_gameType == GameType::Stage_Trial_Tower) {
        bound /= GameDefines::TowerModeDamageRate;
    }
    // With a bound of 8, a damage of 5 becomes 8 if the bound is a least and stays 5 if it is a
    // most.
    return isLeast ? std::max(damage, bound) : std::min(damage, bound);
}

}

// --- one hit

void Weapon::TakeDamage(ATKAndDamage& enemy)
{
    // A refused hit changes nothing here: _firstIn stays set, so a weapon that strikes once can
    // still hit something else.
    if ((!_firstIn && _attackOnce()) || (!bIgnoreFanTan && IsRebound(enemy.GetNode()))
        || !Battle().groupWeapon().CanAttack(GetNode(), enemy)
        || UpStarAbilityManager::Instance().Check龙鳞棍Invincible(enemy, *this)) {
        return;
    }
    // Runs once for a weapon, at its first accepted hit. From then on, one that strikes once is
    // turned away by the check above and by _OnTriggerEnter2D.
    if (_firstIn) {
        _firstIn = false;
        giveG = false;
        ScareSide();
        OnFirstTakeDamage();
        weaponState = WeaponState::Hit;
    }
    // Buffs are applied before the records are built, so the damage is worked out on the already
    // shrunken animal.
    CheckBuff(enemy);
    takeDamage(enemy);
    OnHit();
    OnTakeDamageOver(enemy);
    if (MianYangEffId > 0) {
        constexpr int kBurst = 214;
        ParticleManager::Instance().CreateParticleEffect(GetNode().WorldPosition(), 0, kBurst, false, true, false);
        // A weapon that strikes on keeps its attached effect and shows the burst at each hit; one
        // that strikes once ends it here.
        if (_attackOnce()) {
            ParticleManager::Instance().EndParticleEffect(MianYangEffId);
            MianYangEffId = 0;
        }
    }
}

void Weapon::ScareSide() const
{
    // The side is where the weapon is at the first hit, not the shooter's side. The centre line
    // itself counts as left.
    const bool left = GetNode().WorldPosition().x <= GameDefines::_centerLineX;
    for (const Ref<Node>& node : Battle().Animals(left)) {
        const Maybe<AnimalATKAndDamage> animal = node ? node->Get<AnimalATKAndDamage>() : nullptr;
        if (animal && animal->Hp > 0) {
            animal->OnScare();
        }
    }
}

void Weapon::takeDamage(ATKAndDamage& enemy) { TellEnemyDecreaseHP(GetDamageInfoList(enemy), enemy); }

void Weapon::TellEnemyDecreaseHP(std::vector<DamageInfo> infos, ATKAndDamage& enemyATK)
{
    const Maybe<AnimalATKAndDamage> attacker = Attacker();
    if (GameConfige::_gameType == GameType::World_Boss && enemyATK._IsLeft() && attacker
        && attacker->GetObjRealID() > GameDefines::_infiniteID && WorldBossSchedule::OtherWorldBossIsHere()) {
        // The computed records are thrown away here, which is why the list is taken by value.
        infos = { DamageInfo::Direct(DamageInfo::kDeadly) };
    }
    enemyATK.TakeDamage(infos, _damageType, true, false);
    _damageList.push_back(enemyATK); // only now: the decay counts what was hurt before
}

// Asks what a hit would do: the records are built as for a real one, but the enemy's TakeDamage
// isn't called and _damageList doesn't grow.
float Weapon::DamageOn(ATKAndDamage& enemy)
{
    const ParticleManager::Quiet quiet;
    NodeList& hit = Battle().GuildBoss().GuildBossAttackList;
    // Working out the damage may change the guild boss's list, so it is saved here and put back
    // below.
    const NodeList before = hit;
    const float damage = enemy.GetDamageCount(GetDamageInfoList(enemy));
    hit = before; // it has only been asked
    return damage;
}

// --- the records

float Weapon::Get表内伤害(ATKAndDamage& em)
{
    const Maybe<const DataWeapons> row = weaponData();
    if (!row) {
        return 0;
    }
    const ObjType kind = em.Kind();
    float base = 0;
    switch (kind) {
    case ObjType::Animal:
        base = row->base_atn_to_animal;
        break;
    case ObjType::Board:
        base = row->base_atn_to_board;
        break;
    case ObjType::Knot:
        base = row->base_atn_to_knot;
        break;
    case ObjType::Rope:
        base = row->base_atn_to_rope;
        break;
    case ObjType::Null:
        // Balloons have no kind of their own and are told apart by their class. Other parts of
        // this kind get 0, and contacts then pass them by.
        base = dynamic_cast<BalloonATKAndDamage*>(&em) ? row->base_atn_to_balloon : 0;
        break;
    }
    const bool wood = kind == ObjType::Board || kind == ObjType::Knot;
    // The doubling needs untouched wood, so it is lost once the board or knot has taken damage.
    if (_damageType == DamageType::野猪武器 && wood && em.Hp == em.InitialHp) {
        base *= 2;
    }
    switch (eatPropType) {
    case PropType::火球:
    case PropType::冰冻:
    case PropType::爆破:
    case PropType::冰球: {
        const float first = PropStrength(eatPropType, 0).value;
        const float taken = PropStrength(eatPropType, propDamageLevel).value;
        // The prop scales the damage by its strength against that of level 0: strengths of 50 and
        // 75 turn a base of 100 into 150. If either isn't positive the base stays, which also
        // avoids a division by zero.
        return first > 0 && taken > 0 ? taken / first * base : base;
    }
    default:
        return base;
    }
}

/// The strike of a field prop replaces the weapon's own.
float Weapon::PropAttack(float 表内伤害) const
{
    // The first prop that applies wins; their strengths aren't added up. Level 0 counts for 天谴,
    // whereas the other two need more than 0.
    if (eat_tianqian >= 0) {
        return PropStrength(PropType::天谴, eat_tianqian).value;
    }
    if (eat_leidian > 0) {
        return PropStrength(PropType::雷电, eat_leidian).value;
    }
    return eat_wanLei > 0 ? PropStrength(PropType::万雷, eat_wanLei).value : 表内伤害;
}

std::vector<DamageInfo> Weapon::GetDamageInfoList(ATKAndDamage& enemy)
{
    const Maybe<AnimalATKAndDamage> found = Attacker();
    const Maybe<const DataWeapons> row = weaponData();
    if (!found || !row) {
        return {}; // the shooter's strength decides all of it
    }
    AnimalATKAndDamage& attacker = *found;
    const bool lightning = eat_leidian > 0 || eat_tianqian > 0 || eat_wanLei > 0;
    const float table = PropAttack(Get表内伤害(enemy));
    DamageInfo info = StrengthsOf(attacker, enemy);
    info.伤害类型
        = lightning ? DamageAttributeType::雷电伤害 : static_cast<DamageAttributeType>(row->damage_attribute_type);
    info.伤害加成 += GetXingXingDamageCOE();
    info.表内伤害 = table;

    // This call also fills in the record's cap.
    const float base = BaseDamage(*this, attacker, table, info.防被秒系数);
    const float amplification = Get伤害增幅(enemy);
    const float multiplier = Get伤害倍数(enemy);
    const float coefficient = Get伤害系数(enemy);
    // A bonus of 0.5 against a reduction of 0.2 gives 1.5 / 1.2 = 1.25.
    const float arena = (attacker.Get竞技增伤() + 1) / (enemy.Get竞技减伤() + 1);
    const float opponent = GetLevelCOE() * GetAIDamageCOE();
    // The bound applies before the last three factors, so the result can still end up below a
    // least or above a most.
    info.乘以各系数后的伤害 = Bounded(*this, enemy, base * opponent * arena) * amplification * multiplier * coefficient;

    std::vector<DamageInfo> infos { info };
    if (const float sheep = GetMianYangAddATN(table); sheep > 0) {
        const float worth
            = LevelValue(attacker) * BattleStats::StarFactor(attacker.Stars) + attacker.Get动物攻击() / 1000;
        // The second record reuses the first one's strengths, but its damage has neither the bound
        // nor the arena factor.
        info.乘以各系数后的伤害 = sheep * worth * amplification * multiplier * coefficient * opponent;
        info.伤害类型 = DamageAttributeType::雷电伤害;
        info.防被秒系数 = 0;
        infos.push_back(info);
    }
    if (GameConfige::_gameType == GameType::Stage_Boss && !Battle().IsLeftToMove()) {
        infos.push_back(DamageInfo::Direct(GetBossPercentageDamage(enemy)));
    }
    return infos;
}

float Weapon::Get曲线系数()
{
    const float rate = GetStagePowerCOE();
    if (GameDefines::_isDebugBattleInfo) {
        LogManager::LogError("rate:{0}", rate);
    }
    return rate;
}

/// No animal may be much stronger than the strongest one of the other side. Where that holds, the curve is part of the
/// answer.
float Weapon::Get即将造成的伤害系数(
    float 等级数值系数, float 动物攻击, float 升星加成, float& 曲线系数, float& 防被秒系数)
{
    // Level value 1.2, star bonus 0.5 and attack 400 give 1.2 * 1.5 + 0.4 = 2.2.
    const float own = 等级数值系数 * (升星加成 + 1) + 动物攻击 / 1000;
    if (!GameDefines::IsAntiOneShotMode()) {
        return own;
    }
    const float strength = 曲线系数 * own;
    // The curve is now part of the strength, so it is set to 1 to keep BaseDamage from multiplying
    // by it twice.
    曲线系数 = 1;
    const float capped = SidePowers::Cap(strength, IsAttackerLeft());
    if (capped != strength) {
        // The factor compares with the strength before the curve: own 2.2 and curve 0.5 make 1.1,
        // and a cap of 0.88 gives 0.88 / 2.2 = 0.4. If nothing was cut, the caller's value stays.
        防被秒系数 = own > 0 ? capped / own : 1;
    }
    return capped;
}

float Weapon::Get最低百分比伤害(ATKAndDamage& enemyATK, bool& 最小伤害Or最大)
{
    const std::vector<float>& steps = GameDefines::minDamageCOE;
    // Other parts count one layer deeper than animals, so a board on layer 1 reads the second
    // step. A list that is too short gives its last step.
    const int depth = std::clamp(enemyATK._atkLayer + (enemyATK.Kind() == ObjType::Animal ? 0 : 1), 1, 4);
    const float step = steps.empty() ? 0 : steps[std::min(static_cast<size_t>(depth), steps.size()) - 1];
    const float share = step * enemyATK.InitialHp;
    switch (GameConfige::_gameType) {
    case GameType::P2VE: {
        constexpr float kFriendlyFire = 0.001f;
        GameManager& battle = Battle();
        // The boss's attack is dealt with first, so the limit on friendly fire below doesn't touch
        // it.
        if (battle.GameState() == GameState::P2VEBossAttack) {
            const Maybe<const Data2VEBattleStage> stage = P2VEBattleManager::Instance().BattleStageData();
            return stage ? share * stage->minDamageRate : 0;
        }
        const auto in
            = [&](const ATKList& side) { return std::find(side.begin(), side.end(), &enemyATK) != side.end(); };
        if (!IsFromFormation() || (!in(battle.RightATKList()) && !in(battle.LeftATKList()))) {
            return 0;
        }
        // The one case that turns the bound into a most: a formation weapon does at most 0.001 to
        // a part of either side's list, before the later factors.
        最小伤害Or最大 = false;
        return kFriendlyFire;
    }
    case GameType::Arcade:
        return share * GameDefines::minDamageRate * 2;
    case GameType::Rank:
    case GameType::Stage_tree:
    case GameType::Stage_balloon:
    case GameType::Relex:
    case GameType::Stage_Trial_Tower:
    case GameType::Stage_Rescue:
    case GameType::Stage_Daily:
    case GameType::Arena:
        return share * GameDefines::minDamageRate;
    default:
        return 0;
    }
}

// --- the piglet throws back

void Weapon::XiaoZhuUpStarAblity(AnimalATKAndDamage& xiaozhuAtk)
{
    Node& pig = xiaozhuAtk.GetNode();
    const Vec2 place = xiaozhuAtk.GetBodyTrans().WorldPosition();
    Weapon& weapon = MakeWeapon(xiaozhuAtk, place);
    Node& node = weapon.GetNode();
    node.SetLayer(Layers::Number(xiaozhuAtk._IsLeft() ? "LeftStone" : "RightStone"), true);
    // The pig is both the shooter and the one the weapon rebounded from, so its own strength
    // decides the damage.
    weapon.InitWeaponData(xiaozhuAtk.WeaponID(), pig, pig, true, true);
    weapon.SetBase伤害倍数(
        UpStarAbilityManager::Instance().GetAnimalAbilityValue(Animals::Type(Species::Piglet), xiaozhuAtk.Stars, 3));
    if (const Maybe<Node> trail = node.Find("trail")) {
        trail->SetActive(true);
    }
    const Maybe<Body> body = node.Get<Body>();
    // Without a shooter to aim at, the weapon gets no speed here, yet it still goes through OnFly1
    // and becomes the current one.
    if (body && _attacker) {
        body->SetType(Body::Type::Dynamic);
        const Vec2 direction = Util::GetAttackDir(weapon, pig, *_attacker, false);
        GameRoot::AddVelocity(*body, Util::RoundedDir(direction) * weapon.velocityCOE());
    }
    weapon.OnFly1();
    Battle().ResetCurWeapon(node);
}
