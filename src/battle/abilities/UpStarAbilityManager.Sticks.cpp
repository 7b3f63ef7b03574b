/*
 * Works out what starred sticks, ropes and knots do when a part is set up, hit or healed. A member
 * finds the stick that matters, on the part itself, on what an animal hangs on or anywhere on its
 * side, reads its numbers through Starred::Value, and then returns a changed damage, a factor or a
 * yes or no, or adds a buff. Limits on how often an effect fires are counted in a part's
 * abilityTriggerDic, in a buff's _damageCounts or in KuangLeiIgnoreDic. Heals and counterblows are
 * not dealt here but left in the dictionaries of Battle().Abilities().
 */
#include "battle/abilities/UpStarAbilityManager.h"
#include "battle/Shorthand.h"
#include "battle/abilities/Starred.h"
#include "battle/abilities/TurnAbilities.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/field/BoardATKAndDamage.h"
#include "battle/field/StringATKAndDamage.h"
#include "battle/field/knotATKAndDamage.h"
#include "battle/flow/BattleStats.h"
#include "battle/flow/PartLists.h"
#include "battle/weapons/Weapon.h"
#include "services/AudioManager.h"
#include "settings/BattleSettings.h"
#include "tables/room/UnitTables.h"
#include "ui/widgets/AnimalFaces.h"
#include "util/room/UnitPower.h"

namespace {

enum StarStick : int {
    kSteel = 0,
    kFireproof = 12,
    kHemp = 22,
    kIronLock = 23,
    kRock = 24,
    kAlloyed = 25,
    kThunder = 61,
    kDragonScale = 62,
    kPsionic = 63,
    kFiend = 64,
    kNano = 65,
    kBloodMoon = 66,
};

constexpr int kWaitsForEver = 99999; // turns
constexpr float kAnimalHp = 90;

// Boards and knots point to their rope through _ropeParent, and a rope is its own answer. Any
// other part fails all three casts and gives null, which callers must test.
Maybe<StringATKAndDamage> RopeOf(ATKAndDamage& part)
{
    const Maybe<ATKAndDamage> any = part;
    const Maybe<BoardATKAndDamage> board = any.As<BoardATKAndDamage>();
    const Maybe<knotATKAndDamage> knot = any.As<knotATKAndDamage>();
    return board ? board->_ropeParent.Get() : knot ? knot->_ropeParent.Get() : any.As<StringATKAndDamage>().Get();
}

/// Nothing for animals and the parts of a boss.
Maybe<ATKAndDamage> KnotOf(ATKAndDamage& part)
{
    const Maybe<StringATKAndDamage> rope = RopeOf(part);
    return rope ? rope->_knot.Get() : nullptr;
}

// The first fit in list order wins and null entries are skipped, so two fitting sticks on one side
// do not add up.
template <class F> Maybe<ATKAndDamage> FirstOfSide(ATKAndDamage& atk, F fits)
{
    for (const Ref<ATKAndDamage>& part : Battle().GetSameGroupList(atk)) {
        if (part && fits(*part)) {
            return *part;
        }
    }
    return nullptr;
}

/// What a standing knot of that kind gives its whole side.
float GiftToSide(ATKAndDamage& atk, int kind)
{
    // The knot must still have hit points: once it falls, the gift to the side ends with the next
    // call.
    const Maybe<ATKAndDamage> knot = FirstOfSide(atk, [kind](ATKAndDamage& part) {
        return Starred::IsHero(part, kind) && part.Hp > 0 && part.Kind() == ObjType::Knot;
    });
    return knot ? Starred::Value(*knot, 0) : 0;
}

/// One draw for each part and turn, alike on both clients.
bool IsLucky(ATKAndDamage& atk, int kind, ObjType type)
{
    if (atk.Stars < 1 || atk.Kind() != type || Starred::KindOf(atk) != kind) {
        return false;
    }
    const GameManager& battle = Battle();
    // The seed depends on the part's ATKID and the turn alone, so repeated calls in one turn give
    // the same answer and a lucky part stays lucky for all hits of that turn. The turn picks the
    // entry by remainder: turn 7 with 5 entries takes entry 2. _laoShuStr must not be empty, or
    // the remainder divides by zero.
    SeededRandom draw(atk.ATKID * battle._laoShuStr[static_cast<size_t>(battle.Turns()) % battle._laoShuStr.size()]);
    // With a value of 0.3, a draw of 29 is lucky and a draw of 50 is not.
    return static_cast<float>(draw.Next(0, 100)) / 100 < Starred::Value(atk, 0);
}

float HalvedByLuck(ATKAndDamage& atk, int kind, ObjType type)
{
    constexpr int kHalved = 234; // effect
    if (!IsLucky(atk, kind, type)) {
        return 1;
    }
    PartLists::Flash(atk, kHalved);
    return 0.5f;
}

/// The part itself, or the stick of an animal when value `extends` lets its animals count.
Maybe<ATKAndDamage> StickFor(ATKAndDamage& atk, int kind, int extends)
{
    if (Starred::IsStick(atk, kind)) {
        return atk;
    }
    // Without the part itself being the stick, value `extends` of the stick must be above 0;
    // otherwise the animal gets null, as if it hung on something else.
    const Maybe<ATKAndDamage> stick = Starred::HangsOn(atk, kind);
    return stick && Starred::Value(*stick, extends) > 0 ? stick : nullptr;
}

/// What level, stars and equipment multiply its hit points by.
float Sturdiness(ATKAndDamage& atk)
{
    const bool rope = atk.Kind() == ObjType::Rope, animal = Starred::IsAnimal(atk);
    const float added = rope ? atk.Get绳子耐力() : animal ? atk.Get动物体质() : atk.Get棍子耐力();
    const float life = rope ? atk.Get绳子生命() : animal ? atk.Get动物生命() : atk.Get棍子生命();
    const float level = Util::GetObjLevelValue(atk.GetObjTypeID(false), atk.Level, animal);
    // Equipment adds thousandths to the level and star product, and the life bonus multiplies the
    // sum. Level value 1.2, star factor 1.5, 200 added and life 0.1 give (1.8 + 0.2) * 1.1 = 2.2.
    return (level * BattleStats::StarFactor(atk.Stars) + added / 1000) * (life + 1);
}

// An empty setting counts as a rate of 0, so the effect comes to nothing instead of reading past
// the end.
float PlainRate(const Floats& setting) { return setting.empty() ? 0 : setting[0]; }

void GivePsionicShield(ATKAndDamage& stick, ATKAndDamage& animal, int waitTurns)
{
    constexpr int kShield = 339; // effect
    animal.AddContinueDamage({ ._buffType = BuffType::反弹,
        ._damage = Starred::Value(stick, 0, 0.3f),
        ._damageCounts = ToInt(Starred::Value(stick, 1, 1)),
        ._waitTurns = waitTurns });
    if (const Maybe<ATKAndDamage> knot = KnotOf(stick)) {
        PartLists::Flash(*knot, kShield);
    }
    AudioManager::Instance().play(AudioFile::Mushroom_Attack);
    // The first layer is the buff added above; only the layers beyond it go into the second buff.
    // Value 3 at 3 gives a count of 2 there, and at 1 no second buff is added.
    if (const int layers = ToInt(Starred::Value(stick, 3, 1)); layers > 1) {
        animal.AddContinueDamage(
            { ._buffType = BuffType::多次反弹, ._damageCounts = layers - 1, ._waitTurns = kWaitsForEver });
    }
}

/// What the fiend stick multiplies its gift by for a wounded animal.
float WoundedFactor(ATKAndDamage& animal)
{
    const Maybe<ATKAndDamage> stick = Starred::HangsOn(animal, kFiend);
    // Three things must hold: the animal hangs on the stick, it has lost hit points, and value 2
    // is above 0. A value 3 of 0.5 then gives 1.5; in all other cases the factor is 1 and changes
    // nothing.
    return stick && animal.Hp < animal.InitialHp && Starred::Value(*stick, 2) > 0 ? Starred::Value(*stick, 3) + 1 : 1;
}

/// Once a turn on each animal and stick.
void ShowBloodMoon(ATKAndDamage& part, int stars)
{
    constexpr int kFirstMoon = 343, kStarsOfALook = 3;
    // Parts of a rope are shown on its knot, so several boards of one rope share a single entry in
    // the list and a single effect.
    const Maybe<ATKAndDamage> shown = Starred::IsAnimal(part) ? part : KnotOf(part);
    NodeList& done = Battle().Abilities().XueYueParticelList;
    if (shown && std::find(done.begin(), done.end(), &shown->GetNode()) == done.end()) {
        done.push_back(shown->GetNode());
        // Three stars share a look: 1 to 3 stars show effect 343, 4 to 6 show 344, and 7 shows
        // 345.
        PartLists::Show(*shown, kFirstMoon + std::max(0, stars - 1) / kStarsOfALook);
    }
}

}

// --- sticks that soften hits

float UpStarAbilityManager::Check钢甲棍DecreaseDamage(ATKAndDamage& atk) { return GiftToSide(atk, kSteel); }
float UpStarAbilityManager::Check火焰棍UpStar(ATKAndDamage& atk) { return GiftToSide(atk, kFireproof); }
bool UpStarAbilityManager::Check岩石棍DecreaseDamage(ATKAndDamage& atk) { return IsLucky(atk, kRock, ObjType::Board); }
bool UpStarAbilityManager::Check麻绳棍DecreaseDamage(ATKAndDamage& atk) { return IsLucky(atk, kHemp, ObjType::Rope); }

float UpStarAbilityManager::Check铁锁棍DecreaseDamage(ATKAndDamage& atk)
{
    return HalvedByLuck(atk, kIronLock, ObjType::Rope);
}

float UpStarAbilityManager::Check合金棍DecreaseDamage(ATKAndDamage& atk)
{
    return HalvedByLuck(atk, kAlloyed, ObjType::Board);
}

// --- the dragon-scale stick

void UpStarAbilityManager::Init龙鳞棍(ATKAndDamage& atk)
{
    constexpr int kScales = 348; // effect
    const bool fits = Starred::KindOf(atk) == kDragonScale && atk.Kind() == ObjType::Knot;
    // Value 2 is the number of weapons the knot can block; at 0 neither the buff nor its effect is
    // added.
    if (const int charges = fits ? ToInt(Starred::Value(atk, 2)) : 0; charges > 0) {
        atk.AddContinueDamage(
            { ._buffType = BuffType::龙鳞无敌, ._damageCounts = charges, ._waitTurns = kWaitsForEver });
        atk.ShowParticelEffect(AnimalParticelType::龙鳞无敌, kScales, false);
    }
}

bool UpStarAbilityManager::Check龙鳞棍Invincible(ATKAndDamage& atk, Weapon& weapon)
{
    const Maybe<ATKAndDamage> knot = Starred::IsStick(atk, kDragonScale) ? KnotOf(atk) : nullptr;
    if (!knot) {
        return false;
    }
    // The charges and this entry belong to the knot, so all parts of the rope draw on the same
    // supply.
    Ref<Node>& blocked = Battle().Abilities().LongLingGunDic[*knot];
    // A weapon that touches several parts of the rope costs one charge. This test comes before the
    // charges are looked at, so the weapon that took the last one is still blocked on its next
    // touch. Just the latest weapon is remembered: touches by A, A, B cost two charges.
    if (blocked == &weapon.GetNode()) {
        return true;
    }
    for (ContinueDamageInfo& info : knot->GetContinueDamageInfoList()) {
        if (info._buffType == BuffType::龙鳞无敌 && info._damageCounts > 0) {
            blocked = weapon.GetNode();
            // The loop must end here, because CancelBuff may change the list it runs over.
            if (--info._damageCounts == 0) {
                knot->CancelBuff(BuffType::龙鳞无敌);
            }
            return true;
        }
    }
    return false;
}

float UpStarAbilityManager::Check龙鳞棍DecreaseDamage(ATKAndDamage& atk, float damage)
{
    constexpr int kCaps = 1; // key of the part's counts
    constexpr int kPlainCap = 337, kHeroCap = 338; // effects
    constexpr float kCertainEnd = 10; // times its hit points
    // A hit of ten times the starting hit points or more is let through uncapped: with 200 of
    // them, 2000 damage is returned as it came.
    if (damage >= kCertainEnd * atk.InitialHp || !Starred::IsStick(atk, kDragonScale)) {
        return damage;
    }
    int& used = atk.abilityTriggerDic[kCaps];
    const float most = Starred::Value(atk, 0, 0.99f) * atk.InitialHp;
    // A hit at or below the cap uses up nothing. With 200 starting hit points and a value 0 of
    // 0.99, a hit of 198 passes freely, while 500 becomes 198 and takes one of the uses.
    if (used >= ToInt(Starred::Value(atk, 1, 1)) || damage <= most) {
        return damage;
    }
    ++used;
    PartLists::Flash(atk, atk.GetObjRealID() > GameDefines::_infiniteID ? kHeroCap : kPlainCap);
    return most;
}

// --- the blood-moon stick

float UpStarAbilityManager::TryDealXueYueGun(float damage, ATKAndDamage& beAttackedATK)
{
    constexpr float kCertainEnd = 50; // times its hit points
    if (beAttackedATK.Hp <= 0 || kCertainEnd * beAttackedATK.InitialHp < damage) {
        return damage;
    }
    const Maybe<ATKAndDamage> stick
        = FirstOfSide(beAttackedATK, [](ATKAndDamage& part) { return Starred::IsStick(part, kBloodMoon); });
    const ObjType type = beAttackedATK._objType;
    // Values 1, 2 and 3 of the stick say whether boards, knots and the remaining kinds, such as
    // animals, share their damage. Ropes share without such a value.
    const int allows = type == ObjType::Board ? 1 : type == ObjType::Knot ? 2 : 3;
    if (!stick || (type != ObjType::Rope && Starred::Value(*stick, allows) <= 0)) {
        return damage;
    }
    // The cut comes before the split, so it lowers the shares of the others too.
    damage *= 1 - Starred::Value(*stick, 4);
    const float shared = Starred::Value(*stick, 0, 0.3f) * damage;
    const ATKList side = Battle().GetSameGroupList(beAttackedATK);
    const auto shares
        = [type](const Ref<ATKAndDamage>& part) { return part && part->_objType == type && part->Hp > 0; };
    // The total is taken before any share is dealt, as TakeDamage below lowers the hit points it
    // is made of.
    float all = 0;
    for (const Ref<ATKAndDamage>& part : side) {
        all += shares(part) ? part->Hp : 0;
    }
    float rest = damage - shared;
    for (const Ref<ATKAndDamage>& part : side) {
        if (!shares(part)) {
            continue;
        }
        // Shares go by current hit points among living parts of the same type. A hit of 100, cut
        // by 0.1 and shared at 0.3, leaves 63 and splits 27; with 60 hit points on the part that
        // was hit and 30 on another, they bear 18 and 9, and 81 is returned.
        const float own = shared * part->Hp / all;
        // The share of the part that was hit goes back to the caller; dealing it here as well
        // would hurt that part twice.
        if (part == &beAttackedATK) {
            rest += own;
        } else {
            part->TakeDamage(DamageInfo::Direct(own), DamageType::石头, false, false);
        }
        ShowBloodMoon(*part, stick->Stars);
    }
    return rest;
}

// --- the psionic stick

void UpStarAbilityManager::CheckLingNengGunHuDun(ATKAndDamage& board, ATKAndDamage& animal)
{
    // No turns to wait here, whereas the shield given at the start of the game waits one turn.
    GivePsionicShield(board, animal, 0);
    if (const auto* faced = dynamic_cast<AnimalATKAndDamage*>(&animal); faced && faced->_face) {
        faced->_face->SetDefence(true, false);
    }
}

void UpStarAbilityManager::CheckLingNengGunHuDunStartGame(ATKAndDamage& lingNengBoard, ATKAndDamage& animal)
{
    if (Starred::Value(lingNengBoard, 2) > 0) {
        GivePsionicShield(lingNengBoard, animal, 1);
    }
}

// --- the nano stick

void UpStarAbilityManager::CheckNaMiGunRecover(ATKAndDamage& atk)
{
    constexpr int kHeals = 3; // key of the part's counts
    Maybe<ATKAndDamage> nano = StickFor(atk, kNano, 1);
    if (!nano) {
        // A part that has no nano stick of its own can still be healed by one elsewhere on its
        // side, if value 2 of that stick is above 0.
        nano = FirstOfSide(
            atk, [](ATKAndDamage& part) { return Starred::IsStick(part, kNano) && Starred::Value(part, 2) > 0; });
    }
    // The limit is counted on the stick that heals, not on the healed part, so all the parts it
    // serves share it.
    if (!nano || nano->abilityTriggerDic[kHeals] >= ToInt(Starred::Value(*nano, 3, 3))) {
        return;
    }
    ++nano->abilityTriggerDic[kHeals];
    // The base is 90 for ropes and boards as well as animals: a rate of 0.1 and a sturdiness of
    // 1.5 heal 13.5.
    const float amount = Starred::Value(*nano, 0, PlainRate(GameDefines::NaMiGunArr)) * kAnimalHp * Sturdiness(atk);
    // The first amount entered for a part stands; a later call does not replace or add to it.
    if (amount > 0 && !Battle().Abilities().NaMiGunDic.Contains(atk)) {
        Battle().Abilities().NaMiGunDic[atk] = amount;
    }
}

// --- the raging-thunder stick

void UpStarAbilityManager::CheckKuangLeiGunDamage(ATKAndDamage& attacker, ATKAndDamage& beAttacked)
{
    constexpr int kCharged = 336; // effect
    const Maybe<ATKAndDamage> thunder = StickFor(beAttacked, kThunder, 2);
    const Maybe<StringATKAndDamage> rope = thunder ? RopeOf(*thunder) : nullptr;
    // The attacker's side is searched for the part that was hit, so a blow from its own side is
    // not struck back.
    if (!rope || FirstOfSide(attacker, [&](ATKAndDamage& part) { return &part == &beAttacked; })) {
        return;
    }
    ATKList& attackers = Battle().Abilities().KuangLeiGunDic[*thunder];
    // Attackers are listed by stick but counted by rope, so several thunder boards on one rope
    // share the limit in value 1.
    int& registered = Battle().Abilities().KuangLeiIgnoreDic[*rope];
    if (registered >= ToInt(Starred::Value(*thunder, 1, 1))) {
        return;
    }
    ++registered;
    attackers.push_back(attacker);
    if (rope->_knot) {
        PartLists::Flash(*rope->_knot, kCharged);
    }
    AudioManager::Instance().play(AudioFile::PunchAttack_2);
}

float UpStarAbilityManager::KuangLeiGunDamage(ATKAndDamage& atk)
{
    // Animals start from 90 and need no table row. Boards take board_base_hp, ropes and knots
    // rope_base_hp, and a part without a row comes to 0 damage.
    const auto row = TableBoards::Instance().GetData(static_cast<uint32_t>(atk.GetObjTypeID(false)));
    const float base = Starred::IsAnimal(atk) ? kAnimalHp
        : !row                                ? 0
        : atk.Kind() == ObjType::Board        ? row->board_base_hp
                                              : row->rope_base_hp;
    // A rate of 0.2 on an animal with a sturdiness of 2 gives 0.2 * 90 * 2 = 36.
    return Starred::Value(atk, 0, PlainRate(GameDefines::KuangLeiGunArr)) * base * Sturdiness(atk);
}

// --- the fiend stick

void UpStarAbilityManager::CheckEShaGun(ATKAndDamage& animalAtk)
{
    if (const Maybe<ATKAndDamage> stick = Starred::HangsOn(animalAtk, kFiend)) {
        animalAtk.AddContinueDamage({ ._buffType = BuffType::恶煞加成,
            ._damage = Starred::Value(*stick, 0, 0.1f) * WoundedFactor(animalAtk),
            ._damageCounts = ToInt(Starred::Value(*stick, 1, 2)) });
        animalAtk.ShowParticelEffect(AnimalParticelType::恶煞加成, GetEShaEffID(animalAtk), true);
    }
}

int UpStarAbilityManager::GetEShaEffID(ATKAndDamage& animal)
{
    constexpr int kFierce = 340, kFiercer = 341;
    // The fiercer look needs a factor above 1, so a wounded animal whose stick has a value 3 of 0
    // keeps the plain one.
    return WoundedFactor(animal) > 1 ? kFiercer : kFierce;
}

float UpStarAbilityManager::GetEShaGunAdd(ATKAndDamage& animalAtk)
{
    const std::vector<ContinueDamageInfo>& buffs = animalAtk.GetContinueDamageInfoList();
    const auto gift = std::ranges::find(buffs, BuffType::恶煞加成, &ContinueDamageInfo::_buffType);
    // Wounds are judged again at each call: a gift of 0.1 made at full health counts as 0.15 once
    // the animal is hurt and value 3 is 0.5. Without the buff nothing is added.
    return gift == buffs.end() ? 0 : static_cast<float>(gift->_damage) * WoundedFactor(animalAtk);
}
