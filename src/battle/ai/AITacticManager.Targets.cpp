/*
 * Turns tactics that have an attacker into candidates that also have a target. Tactics of type
 * Objects go to FindObjects, which can yield one candidate for each enemy object; the others go to
 * FindAnimal, which yields one at most. Buffs bend the hit points used for comparison: a dying
 * animal counts as 1 and a small one as half. What fits nothing is dropped, so the result can be
 * shorter than the input, longer or empty.
 */
#include "battle/ai/AITacticManager.h"
#include "battle/Shorthand.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/field/knotATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "battle/flow/PartLists.h"
#include "core/player/PlayerBattle.h"
#include "settings/Animals.h"
#include "tables/room/UnitChestTables.h"

using PartLists::HasAny;

namespace {

/// How a tactic finds its targets.
enum Analysis : int { Objects = 1, Revenge = 2, Weakest = 3, Strongest = 4, MostNumerous = 5, BeforeLast = 6 };

bool Rebounds(const Node& node) { return HasAny(node, { BuffType::反弹, BuffType::乌龟反弹 }); }
bool IsHelpless(const Node& node) { return HasAny(node, { BuffType::冰块, BuffType::睡眠, BuffType::迷幻 }); }
bool IsDying(const Node& node) { return HasAny(node, { BuffType::香蕉, BuffType::毒蛇武器, BuffType::神兽毒 }); }
float HalfWhenSmall(const Node& node) { return GameManager::IsObjGetBuff(node, BuffType::缩小) ? 0.5f : 1; }

Maybe<AnimalATKAndDamage> LivingAnimal(const Ref<Node>& node)
{
    const Maybe<AnimalATKAndDamage> animal = node ? node->Get<AnimalATKAndDamage>() : nullptr;
    return animal && animal->Hp > 0 ? animal : nullptr;
}

/// Hit points that an average unit of the other side can take off, times `factor`. Negative: at least so many.
int Bound(float factor)
{
    PlayerBattle& player = PlayerBattle::Instance();
    // The side to move attacks, so the level is read from the side that will be hit. A level
    // without a row gives 0, which IsWithin takes as no limit.
    const float level = Battle().IsLeftToMove() ? player.GetRightAverageLevel() : player.GetLeftAverageLevel();
    const Maybe<const DataAccordPower> row = TableAccordPower::Instance().GetData(ToInt<uint32_t>(level));
    return ToInt((row ? row->value : 0) * factor);
}

bool IsWithin(float hitPoints, int bound)
{
    // A bound of 300 accepts hit points above 0 up to 300, -300 accepts 300 and more, and 0
    // accepts whatever is still alive.
    const auto limit = static_cast<float>(std::abs(bound));
    return hitPoints > 0 && (bound == 0 || (bound > 0 ? hitPoints <= limit : hitPoints >= limit));
}

/// A rope and an animal are one part each, a board is its halves and its knot.
struct Object {
    int type;
    ATKList parts;
};

std::vector<Object> ObjectsOf(const std::vector<Ref<Node>>& nodes)
{
    std::vector<Object> objects;
    for (const Ref<Node>& node : nodes) {
        if (!node) {
            continue;
        }
        if (const Maybe<ATKAndDamage> own = node->Get<ATKAndDamage>()) {
            objects.push_back({ own->GetObjTypeID(true), ATKList { *own } });
        } else {
            const Maybe<ObjIndex> index = node->Get<ObjIndex>();
            // Such a node has no ATKAndDamage of its own. Its type is brought to exactly one
            // kHeroOffset above the bare number, so that ids with and without the offset compare
            // equal.
            objects.push_back(
                { index ? index->typeID % kHeroOffset + kHeroOffset : 0, node->AllBelow<ATKAndDamage>() });
        }
    }
    return objects;
}

// Short lists read as 0. That means no condition for formation and type and no bound, but for the
// layer it means layer 0; a negative layer matches them all.
int At(const Ints& list, size_t place) { return place < list.size() ? list[place] : 0; }

/// Some kinds of wood are harder to break than their hit points tell.
float WoodHp(ATKAndDamage& part, int attackerType)
{
    constexpr int kHard = 10006, kFireproof = 10012;
    const int type = part.GetObjTypeID(true);
    float hp = part.Hp;
    if (type == kHard) {
        // 40 hit points count as 60 in layer 0, as 50 in layer 1 and as 40 elsewhere.
        hp *= part._atkLayer == 0 ? 1.5f : part._atkLayer == 1 ? 1.25f : 1;
    }
    return type == kFireproof && Animals::Of(attackerType) == Species::Fox ? hp * 2 : hp;
}

/// A flower keeps weapons of that kind off the knots of some layers.
bool IsGuarded(const ATKAndDamage& part, int attackerType)
{
    const auto* knot = dynamic_cast<const knotATKAndDamage*>(&part);
    if (!knot || Animals::Of(attackerType) != Species::Sloth || knot->DaZuiHuaLevel < 1) {
        return false;
    }
    // Level 1 guards layer 2, levels 2 and 3 guard layers 1 and 2, and from level 4 on layers 0 to
    // 2 are guarded.
    const int lowest = knot->DaZuiHuaLevel == 1 ? 2 : knot->DaZuiHuaLevel < 4 ? 1 : 0;
    return knot->_atkLayer >= lowest && knot->_atkLayer <= 2;
}

/// Adds the first part of each object that fits the tactic.
void FindObjects(const AITacticManager::AITacticInfo& info, const std::vector<Object>& enemies, int formation,
    std::vector<AITacticManager::AITacticInfo>& found)
{
    const Ints& wanted = info.data.analysisStr; // formation, layer, kind, type, factor of the bound
    if (At(wanted, 0) > 0 && At(wanted, 0) != formation) {
        return;
    }
    const int attackerType = info.attacker->Get<ATKAndDamage>()->GetObjTypeID(true);
    const int bound = Bound(static_cast<float>(At(wanted, 4)));
    const auto kind = static_cast<ObjType>(At(wanted, 2));
    const auto fits = [&](ATKAndDamage& part) {
        if (part.Kind() != kind || (At(wanted, 1) >= 0 && part._atkLayer != At(wanted, 1))) {
            return false;
        }
        const Node& node = part.GetNode();
        if (kind != ObjType::Animal) {
            return IsWithin(WoodHp(part, attackerType), bound) && !IsGuarded(part, attackerType) && part.HasAnimal();
        }
        // A dead animal becomes 0, which IsWithin refuses even without a bound. The order matters:
        // a dying one counts as 1 before its size is looked at.
        const float hp = part.Hp <= 0 ? 0 : IsDying(node) ? 1 : part.Hp * HalfWhenSmall(node);
        return !IsHelpless(node) && !HasAny(node, { BuffType::恐惧 }) && !Rebounds(node) && IsWithin(hp, bound);
    };
    for (const Object& object : enemies) {
        if (At(wanted, 3) > 0 && object.type != At(wanted, 3)) {
            continue;
        }
        for (const Ref<ATKAndDamage>& part : object.parts) {
            if (fits(*part)) {
                found.push_back({ info.data, info.attacker, part->GetNode() });
                // One part per object is enough; a board with two fitting halves would otherwise
                // count twice in the draw.
                break;
            }
        }
    }
}

}

std::vector<AITacticManager::AITacticInfo> AITacticManager::GetInfoList(
    const std::vector<AITacticInfo>& datalist, const Nodes& enemyList, int enemyFormationID)
{
    const std::vector<Object> objects = ObjectsOf(enemyList);
    std::vector<AITacticInfo> found;
    for (const AITacticInfo& info : datalist) {
        if (info.data.analysisType == Objects) {
            FindObjects(info, objects, enemyFormationID, found);
        } else if (const Maybe<Node> target = FindAnimal(info, enemyList, enemyFormationID)) {
            found.push_back({ info.data, info.attacker, *target });
        }
    }
    return found;
}

Maybe<Node> AITacticManager::FindAnimal(const AITacticInfo& info, const Nodes& enemies, int formation)
{
    const int analysis = info.data.analysisType;
    if (analysis == BeforeLast) {
        return Battle()._lastLastAttacker.Get();
    }
    Maybe<Node> best;
    float bestValue = 0;
    Dict<int, int> counts;
    const int bound = analysis == Weakest ? Bound(static_cast<float>(At(info.data.analysisStr, 4))) : 0;
    for (const Ref<Node>& node : analysis == Revenge ? Nodes { playerLastAttacker } : enemies) {
        const Maybe<AnimalATKAndDamage> animal = LivingAnimal(node);
        if (!animal || (bound != 0 && animal->Hp > static_cast<float>(bound))) {
            continue;
        }
        float value = 0;
        if (analysis == MostNumerous) {
            // The count so far is the value. For kinds A, B, A, A, B the values are 2, 3 and 2
            // from the third animal on, so the fourth is chosen; a kind that occurs once never is.
            const int count = ++counts[animal->GetObjTypeID(false)];
            if (count < 2) {
                continue;
            }
            value = static_cast<float>(count);
        } else if (!IsHelpless(*node)) {
            const int place = animal->GetObjIndex().posID % 100;
            // The bonus makes place matter: in formation 1 an animal with 100 hit points ranks as
            // 110 in slot 1, but as 150 in slot 8.
            const float front = analysis == Strongest ? static_cast<float>(GetPosAddHPRate(formation, place)) : 0;
            value = IsDying(*node) ? 1 : (animal->Hp + front) * HalfWhenSmall(*node);
        }
        const bool better = !best || (analysis == Weakest ? value < bestValue : value > bestValue);
        if (better && !Rebounds(*node)) {
            best = *node;
            bestValue = value;
        }
    }
    // The mask is asked about the winner alone. If it objects, the tactic gets no target; the
    // second best isn't tried.
    const bool masked
        = best && analysis != MostNumerous && !CheckMaskedTacticTypes2To4(*info.attacker, *best, enemies, formation);
    return masked || analysis < Revenge || analysis > MostNumerous ? nullptr : best;
}

int AITacticManager::GetPosAddHPRate(int enemyFormationID, int enemyPosID)
{
    static constexpr int kBonus[3][12] = {
        { 10, 20, 0, 0, 0, 0, 0, 50, 40, 0, 0, 30 },
        { 40, 50, 0, 0, 0, 0, 0, 30, 20, 0, 0, 10 },
        { 0, 10, 0, 0, 50, 0, 0, 40, 30, 0, 0, 20 },
    };
    // Formations and slots count from 1, the array from 0: formation 3 and slot 5 read
    // kBonus[2][4], which is 50. Anything outside gives no bonus instead of reading past the
    // array.
    const bool known = enemyFormationID >= 1 && enemyFormationID <= 3 && enemyPosID >= 1 && enemyPosID <= 12;
    return known ? kBonus[enemyFormationID - 1][enemyPosID - 1] : 0;
}
