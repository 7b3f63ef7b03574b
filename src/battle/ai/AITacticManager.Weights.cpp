/*
 * Replaces the rate of each candidate by a weight between 1 and a fixed cap, from which the choice
 * is then made. Weigh first works out what holds for the whole side: how its kinds of animals
 * complement each other and which of its parts is worst off. Weight then multiplies the table's
 * rate by factors for attacker and target, where 1 is neutral. The power and the clamp come last,
 * so a factor of 0 makes a candidate unlikely and doesn't rule it out.
 */
#include "battle/ai/AITacticManager.h"
#include "battle/Shorthand.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "battle/props/HuDun.h"
#include "settings/Animals.h"
#include "settings/GameConfige.h"
#include "settings/UnitSettings.h"
#include "tables/room/UnitTables.h"

namespace {

int TypeOf(const Node& node, bool ignoreLongMao = true)
{
    const Maybe<ATKAndDamage> atk = node.Get<ATKAndDamage>();
    return atk ? atk->GetObjTypeID(ignoreLongMao) : 0;
}

Maybe<const DataAnimals> AnimalRow(int type) { return TableAnimals::Instance().GetData(static_cast<uint32_t>(type)); }

bool IsOneOf(Species species, std::initializer_list<Species> list) { return std::ranges::count(list, species) > 0; }

/// Hit points of parts of one kind, now and at the start.
struct Share {
    float now = 0;
    float full = 0;
    void Add(const ATKAndDamage& part)
    {
        now += part.Hp;
        full += part.InitialHp;
    }
    // Without initial hit points to compare with there is nothing to divide by, and the caller's
    // value stands.
    float Of(float fallback) const { return full > 0 ? now / full : fallback; }
};

/// What is left of the own formation. Parts that it lacks stay at 0.
enum Part { TopRope, TopBoard, TopKnot, Rope, Board, Knot, Health, Number, kParts };
using Shares = std::array<float, kParts>;

using Row = DataAnimals;
// Runs parallel to Part: FindWeakness uses one index for both, so a new part needs its column at
// the same place.
constexpr float Row::* kAgainst[kParts] = { &Row::ai_tactic_coe_to_rope, &Row::ai_tactic_coe_to_board,
    &Row::ai_tactic_coe_to_knot, &Row::ai_tactic_coe_to_rope, &Row::ai_tactic_coe_to_board, &Row::ai_tactic_coe_to_knot,
    &Row::ai_tactic_coe_to_animal, &Row::ai_tactic_coe_to_animal };

void AddBoard(const Node& object, Shares& shares)
{
    Share topBoard, topKnot, board, knot;
    for (const Ref<ATKAndDamage>& part : object.AllBelow<ATKAndDamage>()) {
        const bool isKnot = part->Kind() == ObjType::Knot;
        if ((isKnot || part->Kind() == ObjType::Board) && (part->_atkLayer == 0 || part->_atkLayer == 1)) {
            const bool top = part->_atkLayer == 0;
            (isKnot ? (top ? topKnot : knot) : (top ? topBoard : board)).Add(*part);
        }
    }
    // The old share is the fallback, so a board without parts of one sort doesn't wipe out what an
    // earlier board set for it.
    shares[TopBoard] = topBoard.Of(shares[TopBoard]);
    shares[TopKnot] = topKnot.Of(shares[TopKnot]);
    shares[Board] = board.Of(shares[Board]);
    shares[Knot] = knot.Of(shares[Knot]);
}

}

void AITacticManager::Weigh(std::vector<AITacticInfo>& candidates, const Sides& sides)
{
    const Dict<int, float> types = GetTypeCoeDic(sides.attackers);
    const Weakness weakness = FindWeakness(sides.own, sides.ownAlive);
    const float skill = GameConfige::AI_IQ_Finial(Battle().Turns()) / 100;
    constexpr float kMost = 214748368;
    for (AITacticInfo& info : candidates) {
        // The exponent sets how far weights lie apart. At 0.5 weights of 10000 and 100 become 100
        // and 10; at 0 they all become 1 and no longer tell candidates apart.
        const float weight = std::ceil(std::pow(Weight(info, sides, types, weakness), skill));
        // Draw relies on the lower limit: it keeps the sum above 0.
        info.data.rate = std::clamp(weight, 1.f, kMost);
    }
}

float AITacticManager::Weight(
    const AITacticInfo& info, const Sides& sides, const Dict<int, float>& types, const Weakness& weakness)
{
    const int id = static_cast<int>(info.data.id);
    float weight = info.data.rate;
    // Tactics that differ just in the last digit belong together: after 991, 994 gets comboRate.
    // Clearing lastTactic spends the bonus, so at most one candidate per choice has it and their
    // order counts.
    if (lastTactic >= 0 && id / 10 == lastTactic / 10) {
        lastTactic = -1;
        weight *= static_cast<float>(info.data.comboRate);
    }
    ATKAndDamage& attacker = *info.attacker->Get<ATKAndDamage>();
    const int attackerType = attacker.GetObjTypeID(true);
    if (GameManager::IsObjGetBuff(*info.attacker, BuffType::缩小)) {
        // Besides being cut to a hundredth, large weights are flattened: 10000 becomes 1 and 100
        // becomes 0.1.
        weight = std::sqrt(weight) / 100;
    }
    if (Animals::Of(attackerType) == Species::Yak && attacker.Hp < attacker.InitialHp) {
        weight *= 100;
    }
    const bool isAnimal = info.target->Get<AnimalATKAndDamage>() != nullptr;
    const int targetType = isAnimal ? TypeOf(*info.target) : 0;
    if (IsOneOf(Animals::Of(targetType), { Species::Cat, Species::Sloth, Species::Fox, Species::Hippo })) {
        weight *= 20;
    }
    if (const Maybe<Node> shield = HuDun::Against(*info.attacker)) {
        // A shield below the left root multiplies the weight of high shots by 50, one at that
        // height or above divides it by 50. Other shots keep theirs.
        if (info.data.bCanHighAttack > 0) {
            const bool below = shield->WorldPosition().y < Battle()._leftRoot->WorldPosition().y;
            weight *= below ? 50 : 1 / 50.f;
        }
        weight *= Animals::Of(targetType) == Species::Shiba ? 10 : 1;
    }
    if (const Maybe<const DataAnimals> row = isAnimal ? AnimalRow(targetType) : nullptr) {
        weight *= Threat(weakness, *row);
    }
    weight *= GetTargetCostCoe(*info.target) * GetShanYangCoe(*info.attacker) * GetXingXingCoe(*info.attacker)
        * GetTuZiCOE(*info.target) * GetShiZiCoe(*info.attacker) * GetAttackQiECOE(*info.target, sides.ownAlive);
    if (GameConfige::_gameType == GameType::World_Boss && attacker.GetObjRealID() < GameDefines::_infiniteID) {
        weight /= 1000;
    }
    // The key is what GetObjTypeID(false) returns, as in GetTypeCoeDic; with true, a lookup could
    // miss and fall back to 1.
    return weight * types.Get(attacker.GetObjTypeID(false), 1);
}

/// An animal is worth the more, the better it hits what the own formation has least of.
float AITacticManager::GetCurTurnAttackAnimalRate(
    const Nodes& myList, int myAliveAniCount, const DataAnimals& targetAnimalsData)
{
    return Threat(FindWeakness(myList, myAliveAniCount), targetAnimalsData);
}

AITacticManager::Weakness AITacticManager::FindWeakness(const Nodes& own, int alive)
{
    Shares shares {};
    for (const Ref<Node>& object : own) {
        const Maybe<ATKAndDamage> part = object ? object->Get<ATKAndDamage>() : nullptr;
        if (part && part->InitialHp > 0) {
            const float share = part->Hp / part->InitialHp;
            if (part->Kind() == ObjType::Rope && part->_atkLayer <= 1) {
                shares[part->_atkLayer == 0 ? TopRope : Rope] = share;
            } else if (part->Kind() == ObjType::Animal) {
                shares[Health] = share;
            }
        }
        if (object && object->Get<BoardMassManage>()) {
            AddBoard(*object, shares);
        }
    }
    // Six alive make 1 and three 0.5, which puts the count on the scale of the other shares.
    shares[Number] = static_cast<float>(alive) / 6;
    const auto least = std::ranges::min_element(shares);
    return { kAgainst[least - shares.begin()], *least };
}

float AITacticManager::Threat(const Weakness& weakness, const DataAnimals& animal)
{
    if (GameConfige::_gameType == GameType::P2VE) {
        return 1;
    }
    // With a coefficient of 0.2 and a share of 0.5 this is (1.6^2 - 1) / 0.5 / 10 = 0.312. A
    // coefficient of 0 gives 0. The floor of 0.1 keeps a lost part from dividing by zero.
    return (std::pow(1.6f, 10 * animal.*weakness.coefficient) - 1) / std::max(weakness.share, 0.1f) / 10;
}

/// What falls with a target, by what it costs to break it.
float AITacticManager::GetTargetCostCoe(const Node& obj)
{
    const Maybe<ATKAndDamage> target = obj.Get<ATKAndDamage>();
    if (!target || target->_ChildrenList.empty() || target->Hp <= 0) {
        return 1;
    }
    float load = 0;
    for (const Ref<Node>& child : target->_ChildrenList) {
        const Maybe<AnimalATKAndDamage> animal = child ? child->Get<AnimalATKAndDamage>() : nullptr;
        load += animal ? std::max(animal->Hp, 0.f) : 0;
    }
    // Animals with 300 hit points on a part with 100 give 3, squared 9; with 50 on it the factor
    // is 0.25. A part whose children include no living animal gets 0.
    const float share = load / target->Hp;
    return share * share;
}

/// How well each kind of animal completes the others.
Dict<int, float> AITacticManager::GetTypeCoeDic(const Nodes& myAnimalList)
{
    using Kinds = std::array<float, 4>;
    Dict<int, Kinds> values;
    Kinds totals {};
    for (const Ref<Node>& node : myAnimalList) {
        const int type = node && Battle().CanAniamlAttack(*node) ? TypeOf(*node, false) : 0;
        if (const Maybe<const DataAnimals> row = AnimalRow(type)) {
            const Kinds own = { row->ai_tactic_coe_to_animal, row->ai_tactic_coe_to_board, row->ai_tactic_coe_to_knot,
                row->ai_tactic_coe_to_rope };
            for (size_t i = 0; i < own.size(); ++i) {
                values[type][i] += own[i];
                totals[i] += own[i];
            }
        }
    }
    Dict<int, float> coefficients;
    for (const auto& [type, own] : values) {
        // Own sums times sums of the whole side. One animal with 1 against boards yields 1, two of
        // its kind alone yield 2 * 2 = 4, so numbers count as well as strengths.
        coefficients.Set(type, own[0] * totals[0] + own[1] * totals[1] + own[2] * totals[2] + own[3] * totals[3]);
    }
    return coefficients;
}

float AITacticManager::GetShanYangCoe(const Node& attacker)
{
    const bool counts = !IsOneOf(Animals::Of(TypeOf(attacker)), { Species::Hamster, Species::Penguin });
    return counts && GameManager::IsObjGetBuff(attacker, BuffType::山羊之力) ? 10 : 1;
}

float AITacticManager::GetXingXingCoe(const Node& attacker)
{
    const auto rest = static_cast<float>(GameManager::GetBuffRest(attacker, BuffType::猩猩之力));
    // A rest of 0 gives 0.01, 2 gives 0.25 and 3 gives 1.25, so the gorilla stays back while the
    // rest is low.
    return Animals::Of(TypeOf(attacker)) == Species::Gorilla ? std::pow(5.f, rest) * 0.01f : 1;
}

float AITacticManager::GetTuZiCOE(const Node& target)
{
    return target.Get<AnimalATKAndDamage>() && Animals::Of(TypeOf(target)) == Species::Rabbit ? 0.2f : 1;
}

float AITacticManager::GetShiZiCoe(const Node& attacker)
{
    const Maybe<AnimalATKAndDamage> animal = attacker.Get<AnimalATKAndDamage>();
    return animal && Animals::Of(TypeOf(attacker)) == Species::Lion && animal->AttackTimes > 0 ? 0.02f : 1;
}

float AITacticManager::GetAttackQiECOE(const Node& target, int myAliveAniCounts)
{
    return target.Get<AnimalATKAndDamage>() && Animals::Of(TypeOf(target)) == Species::Penguin && myAliveAniCounts <= 3
        ? 20
        : 1;
}
