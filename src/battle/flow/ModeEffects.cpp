/*
 * Decides and carries out what special rules, stages and treasures do at a turn's end. The work is
 * split in two: a check looks at the battle, notes its finding in a state field and answers
 * whether there is something to show; its partner later reads that field and gives the buff or
 * starts the fire. Refresh must come between two turns, or the checks keep their old findings.
 * Both halves read the turn, the last attacker and the treasures from the GameManager, so these
 * must not change in between.
 */
#include "battle/flow/ModeEffects.h"

#include "battle/BattleEvents.h"
#include "battle/Shorthand.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/PartLists.h"
#include "battle/rigging/FormationBuilder.h"
#include "core/EventManager.h"
#include "core/events/Battle.h"
#include "services/ParticleManager.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"
#include "tables/room/UnitChestTables.h"
#include "ui/widgets/AnimalFaces.h"
#include "util/Random.h"

using namespace PartLists;

namespace {

constexpr int kForGood = 9999;
/// What treasures have left: charges, strength, skill.
enum Treasure { Charges, Strength, Skill };

bool IsHeld(const Node& animal) { return HasAny(animal, { BuffType::恐惧, BuffType::睡眠, BuffType::迷幻 }); }

void Frighten(ATKAndDamage& atk, int turns) { Give(atk, { ._buffType = BuffType::恐惧, ._damageCounts = turns }); }

/// A draw that both sides of a battle and its replay share.
SeededRandom SharedDraw()
{
    const GameManager& battle = Battle();
    // A new generator is made for each call, so two draws in one turn start from the same seed.
    // The turn picks the seed in a circle: with 10 entries, turn 23 takes entry 3. The list must
    // not be empty, as its size is the divisor.
    return SeededRandom(battle._shanYangStr[static_cast<size_t>(battle.turns) % battle._shanYangStr.size()]);
}

// Charges and strength must both be there; the skill may be missing, which SpendCharge reports as
// 0.
bool HasCharge(const std::vector<float>& treasure) { return treasure.size() > Strength && treasure[Charges] > 0; }

void SpendCharge(std::vector<float>& treasure, bool left)
{
    treasure[Charges] -= 1;
    // The end is announced with the last charge: going from 2 to 1 sends nothing, from 1 to 0
    // sends the event. Callers ask HasCharge first, so a used-up treasure doesn't announce it
    // again.
    if (treasure[Charges] <= 0) {
        auto param = MakePtr<EventTreasureBuffEndParam>();
        param->bLeft = left;
        param->skillID = treasure.size() > Skill ? ToInt(treasure[Skill]) : 0;
        EventManager::Instance().SendEvent(EID_BattleTreasureSkillEnd, param);
    }
}

/// Living animals of the side that has played and that no spirit guards yet.
ATKList Unguarded()
{
    GameManager& battle = Battle();
    ATKList animals;
    for (const Ref<ATKAndDamage>& atk : battle.Parts(battle.IsLeftToMove())) {
        if (atk && IsLivingAnimal(*atk) && !GameManager::IsObjGetBuff(atk->GetNode(), BuffType::异世通灵)) {
            animals.push_back(atk);
        }
    }
    return animals;
}

/// One animal of the player's falls asleep, unless something else holds it already.
void LullOne(const NodeList& animals)
{
    std::vector<Ref<AnimalATKAndDamage>> awake;
    for (const Ref<Node>& node : animals) {
        const Maybe<AnimalATKAndDamage> animal = node ? node->Get<AnimalATKAndDamage>() : nullptr;
        if (animal && animal->Hp > 0 && !(animal->_face && animal->_face->currentSleep)) {
            awake.push_back(*animal);
        }
    }
    if (awake.empty()) {
        return;
    }
    AnimalATKAndDamage& chosen = *awake[static_cast<size_t>(Util::RandomRange(static_cast<int>(awake.size())))];
    // The animal is drawn before its buffs are looked at. If the chosen one is held already, no
    // other takes its place.
    if (!IsHeld(chosen.GetNode())) {
        Frighten(chosen, 2);
    }
}

/// On some floors one of the player's animals falls asleep after each of his turns, on others all opponents' take
/// shields in every second round.
bool TowerRuleActs()
{
    const BattleSpecialType rule = GameConfige::battleSpecialType;
    // Left moves in even turns, so the first rule works in turns 0, 2, 4 and the second in 3, 7,
    // 11, which are every second turn of the right side.
    return GameConfige::_gameType == GameType::Stage_Trial_Tower
        && ((rule == BattleSpecialType::每回合结束时后我方随机睡眠一个动物 && Battle().IsLeftToMove())
            || (rule == BattleSpecialType::敌人每两回合产生反弹 && Battle().Turns() % 4 == 3));
}

void ShieldAll(const NodeList& animals)
{
    for (const Ref<Node>& node : animals) {
        const Maybe<ATKAndDamage> animal = PartOf(node);
        // Either kind of reflection is enough to be passed over, so shields don't pile up on one
        // animal.
        if (animal && !HasAny(*node, { BuffType::反弹, BuffType::乌龟反弹 })) {
            Give(*animal, { ._buffType = BuffType::反弹, ._damageCounts = 1 });
        }
    }
}

}

void ModeEffects::Refresh()
{
    for (int* state : { &_sleepGameTypeState, &_kongJuGameTypeState, &checkYiShiTongLingState, &checkJiLeJingXuState,
             &checkYingXiongLuanDouCameraState }) {
        *state = 0;
    }
    // The fire counts differently from the others: -1 is its fresh state and 0 means that it has
    // been shown.
    fireGameTypeState = -1;
}

// --- the burning day

bool ModeEffects::CheckFireGameType()
{
    if (fireGameTypeState != -1 || !GameConfige::HasSpecialType(SpecialGameType::燃烧)) {
        return false;
    }
    fireGameTypeState = 1;
    return true;
}

void ModeEffects::CheckAnimation_FireGameType(const NodeList& objects)
{
    constexpr float kSpacing = 0.02f;
    if (fireGameTypeState != 1) {
        return;
    }
    // Cleared before the flames start, so a second call in the same turn lights nothing.
    fireGameTypeState = 0;
    ATKList parts = Below(objects);
    std::erase_if(parts, [](const Ref<ATKAndDamage>& atk) { return atk->Hp <= 0; });
    SortByHeight(parts);
    float delay = 0;
    for (const Ref<ATKAndDamage>& atk : parts) {
        // The flames run through the parts in order of height. The first starts at once and the
        // 51st after 1 second; each does its damage 0.1 seconds after it appears.
        Battle().Start(delayShowFire(atk, delay, GetFireGametTypeDamage(), false));
        delay += kSpacing;
    }
}

float ModeEffects::GetFireGametTypeDamage()
{
    constexpr int kMatch = 7;
    constexpr float kOfLevelOne = 30;
    // Stages burn by their own level, other battles by one fixed row. A row with the value 2 gives
    // 60 damage per part, a missing row gives none.
    const int row = GameConfige::IsPVEStage() ? Battle().Builder().StageLevel() : kMatch;
    const Maybe<const DataAccordPower> power = TableAccordPower::Instance().GetData(static_cast<uint32_t>(row));
    return power ? power->value * kOfLevelOne : 0;
}

Routine ModeEffects::delayShowFire(Ref<ATKAndDamage> part, float delay, float damage, bool isDirectDamage)
{
    co_await Seconds(delay);
    // The part may be destroyed during a wait, so it is tested again after each of the two.
    if (!part) {
        co_return;
    }
    constexpr float kOnePart = 0.3f; // as large as what burns: all of a side do at once
    ParticleManager& particles = ParticleManager::Instance();
    const int flame = particles.CreateParticleEffect(part->GetBodyTrans(), 106, true, false, true);
    if (const Maybe<Node> node = particles.GetParticleByID(flame)) {
        node->SetScale(kOnePart);
    }
    co_await Seconds(0.1f);
    if (part) {
        // The amount goes into just one of two fields, chosen by `isDirectDamage`; the burning day
        // passes false.
        DamageInfo info;
        info.伤害类型 = DamageAttributeType::火焰伤害;
        (isDirectDamage ? info.DirectDamage : info.乘以各系数后的伤害) = damage;
        part->TakeDamage(info, DamageType::火球, true, false);
    }
}

// --- sleep and fear

bool ModeEffects::CheckSleepGameType()
{
    // Without an attacker the state stays 0, so the question can still be answered later in the
    // turn.
    if (_sleepGameTypeState != 0 || !Battle()._lastAttacker || !GameConfige::HasSpecialType(SpecialGameType::昏睡)) {
        return false;
    }
    _sleepGameTypeState = 1;
    return true;
}

void ModeEffects::CheckAnimation_SleepGameType(const NodeList& animals)
{
    if (const Maybe<ATKAndDamage> attacker = _sleepGameTypeState == 1 ? PartOf(Battle()._lastAttacker) : nullptr) {
        // The attacker's own side sets the length: with three of its animals alive, the count is
        // 3.
        Give(*attacker,
            { ._buffType = BuffType::睡眠,
                ._damageCounts
                = attacker->_IsLeft() ? Battle().LeftAliveAnimalCount : Battle().RightAliveAnimalCount });
    }
    // The tower's rules don't depend on the sleep state above. The stored turn lets them work once
    // per turn, and its start at -1 lets turn 0 count.
    if (_towerSleepCheckTurn < Battle().Turns() && TowerRuleActs()) {
        // The side to move is enough to tell the two rules apart, because one works in even turns
        // and the other in odd ones.
        Battle().IsLeftToMove() ? LullOne(animals) : ShieldAll(animals);
    }
    _towerSleepCheckTurn = Battle().Turns();
}

bool ModeEffects::CheckKongJuType()
{
    if (GameConfige::_gameType != GameType::Stage_Boss || !Battle().IsLeftToMove() || _kongJuGameTypeState != 0
        || !Battle()._lastAttacker) {
        return false;
    }
    _kongJuGameTypeState = 1;
    return true;
}

/// Who has shot at the guild's boss waits for the others.
void ModeEffects::CheckAnimation_KongJuGameType()
{
    if (const Maybe<ATKAndDamage> attacker = _kongJuGameTypeState == 1 ? PartOf(Battle()._lastAttacker) : nullptr) {
        // The count grows with the battle: 10 in turn 0, 50 in turn 4. Whoever shoots later gets a
        // larger count than those before.
        Frighten(*attacker, Battle().Turns() * 10 + 10);
    }
}

// --- treasures

/// The treasure of the side that was shot at may frighten the attacker.
bool ModeEffects::CheckJiLeJingXu()
{
    constexpr int kChances = 10000;
    const GameType mode = GameConfige::_gameType;
    const Maybe<ATKAndDamage> attacker = PartOf(Battle()._lastAttacker);
    if (checkJiLeJingXuState != 0 || !attacker || mode == GameType::P2VE || mode == GameType::Stage_Boss) {
        return false;
    }
    // Left is to move while its own shot is being settled, so the treasure asked is that of the
    // other side.
    const bool left = !Battle().IsLeftToMove();
    std::vector<float>& treasure = left ? Battle().leftJiLeJingXuArr : Battle().rightJiLeJingXuArr;
    checkJiLeJingXuState = -1;
    // The draw runs from 0 to 9999: a strength of 0.25 succeeds below 2500, a strength of 0 not at
    // all. The charge is spent on success, already here and not when the fear is given.
    if (attacker->_IsLeft() != left && HasCharge(treasure)
        && treasure[Strength] > static_cast<float>(SharedDraw().Next(0, kChances)) / kChances) {
        checkJiLeJingXuState = 1;
        SpendCharge(treasure, left);
    }
    return checkJiLeJingXuState == 1;
}

void ModeEffects::Check_JiLeJingXu()
{
    if (checkJiLeJingXuState < 1) {
        return;
    }
    checkJiLeJingXuState = -1;
    if (const Maybe<ATKAndDamage> attacker = PartOf(Battle()._lastAttacker)) {
        Frighten(*attacker, 2);
    }
}

/// The treasure of the side that has played lets a spirit guard one more of its animals.
bool ModeEffects::CheckYiShiTongLing()
{
    if (checkYiShiTongLingState != 0) {
        return false;
    }
    const bool left = Battle().IsLeftToMove();
    std::vector<float>& treasure = left ? Battle().leftYiShiTongLingArr : Battle().rightYiShiTongLingArr;
    checkYiShiTongLingState = -1;
    // No charge is lost when all living animals of the side are guarded already.
    if (HasCharge(treasure) && !Unguarded().empty()) {
        checkYiShiTongLingState = 1;
        SpendCharge(treasure, left);
    }
    return checkYiShiTongLingState == 1;
}

void ModeEffects::Check_YiShiTongLing()
{
    if (checkYiShiTongLingState < 1) {
        return;
    }
    checkYiShiTongLingState = -1;
    // Gathered anew, as the field may have changed since the check. The shared draw gives an
    // index, so both clients choose the same animal only if their lists have the same order.
    const ATKList animals = Unguarded();
    if (!animals.empty()) {
        const int chosen = SharedDraw().Next(0, static_cast<int>(animals.size()));
        // The strength can still be read after the last charge is gone, because spending lowers
        // nothing but the charges.
        Give(*animals[static_cast<size_t>(chosen)],
            { ._buffType = BuffType::异世通灵,
                ._damage
                = (Battle().IsLeftToMove() ? Battle().leftYiShiTongLingArr : Battle().rightYiShiTongLingArr)[Strength],
                ._damageCounts = kForGood });
    }
}

// --- the hero brawl

bool ModeEffects::CheckYingXiongLuanDouCamera()
{
    const Maybe<AnimalATKAndDamage> attacker
        = Battle()._lastAttacker ? Battle()._lastAttacker->Get<AnimalATKAndDamage>() : nullptr;
    if (checkYingXiongLuanDouCameraState != 0 || !attacker) {
        return false;
    }
    // Set for any attacker, changed or not; the answer alone depends on the change.
    // Check_YingXiongLuanDou goes by the state and so runs in both cases.
    checkYingXiongLuanDouCameraState = 1;
    return attacker->bChangedByHeroArcadeMode;
}

/// The attacker turns back into the unit of its place.
void ModeEffects::Check_YingXiongLuanDou()
{
    if (checkYingXiongLuanDouCameraState > 0) {
        Battle().CheckAnimation_英雄乱斗(Battle().IsLeftToMove(), false);
        checkYingXiongLuanDouCameraState = -1;
    }
}
