/*
 * Picks attacker and target without weighing tactics: in tutorials, in stages, and for animals
 * that fight a boss together. A tutorial turn tries a fixed pair from one table, then the tactic
 * that FollowLesson finds in another, then GetAttacker with the front of the left list.
 * FindStageAttcker goes from FollowLesson straight to GetAttacker. Results are left in the members
 * attacker, aimTarget and the two high-attack flags, while Get2VEAIAimTarget just returns a part
 * and changes none of them.
 */
#include "battle/ai/AITacticManager.h"
#include "battle/Shorthand.h"
#include "battle/bosses/BombItem.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "battle/modes/P2VEBattleManager.h"
#include "settings/GameConfige.h"
#include "tables/battle/WeaponTables.h"
#include "tables/room/UnitTables.h"
#include "tables/stages/TutorialStageTables.h"

namespace {

constexpr int kTutorialFormation = 1;

/// What an animal's weapon hurts most; knots when it hurts several kinds alike.
ObjType BestKindFor(ATKAndDamage& attacker)
{
    const auto animal = TableAnimals::Instance().GetData(static_cast<uint32_t>(attacker.GetObjTypeID(true)));
    const auto weapon = animal ? TableWeapons::Instance().GetData(static_cast<uint32_t>(animal->weapon_id)) : nullptr;
    if (!weapon) {
        return ObjType::Animal;
    }
    // Ties are judged in order, board before rope. With 10 for animals, 10 for boards and 8 for
    // ropes the answer is a knot; with 12 for ropes it is a rope, as a clear winner overrides the
    // earlier tie.
    ObjType kind = ObjType::Animal;
    auto best = weapon->base_atn_to_animal;
    for (const auto& [other, damage] :
        { std::pair(ObjType::Board, weapon->base_atn_to_board), { ObjType::Rope, weapon->base_atn_to_rope } }) {
        if (damage >= best) {
            kind = damage == best ? ObjType::Knot : other;
            best = damage;
        }
    }
    return kind;
}

/// The item of the boss's side that hangs nearest to `x`, guards aside; the boss itself when there is none.
Maybe<Node> NearestItem(float x)
{
    P2VEBattleManager& coop = P2VEBattleManager::Instance();
    Maybe<Node> nearest = coop.Boss();
    // Infinity lets the first item that counts replace the boss, however far away it hangs.
    float least = std::numeric_limits<float>::infinity();
    for (const Ref<Node>& node : coop.AnimalList) {
        const Maybe<AnimalATKAndDamage> animal = node ? node->Get<AnimalATKAndDamage>() : nullptr;
        if (!animal || animal->isBoss) {
            continue;
        }
        // The item sits on the animal's parent, so that is where the guard test looks and what is
        // returned.
        const Maybe<BombItem_2VE> item = node->Parent()->Get<BombItem_2VE>();
        const float distance = std::abs(animal->GetBodyTrans().WorldPosition().x - x);
        if (!(item && item->bombType == BombType::guard) && distance < least) {
            nearest = node->Parent();
            least = distance;
        }
    }
    return nearest;
}

}

void AITacticManager::FindTutorialAttacker()
{
    GameManager& battle = Battle();
    const bool lesson = GameConfige::_stageType() == StageType::Tutorial;
    // This table is asked for the turn before the current count, FollowLesson's for the count
    // itself.
    const Maybe<const DataStageNewbee> row
        = lesson ? TableStageNewbee::Instance().GetStageNewbeeData(GameConfige::stageID, battle.Turns() - 1) : nullptr;
    if (row) {
        for (const Ref<ATKAndDamage>& part : battle.LeftATKList()) {
            if (part && part->Hp > 0 && part->ATKID == row->aiTargetAtkID) {
                aimTarget = part->GetNode();
            }
        }
        for (const Ref<Node>& node : battle._rightAnimalList) {
            const Maybe<AnimalATKAndDamage> animal = node ? node->Get<AnimalATKAndDamage>() : nullptr;
            if (animal && animal->Hp > 0 && animal->GetObjIndex().posID == row->aiAttackerPosID) {
                attacker = node;
            }
        }
        // Half a pair isn't used: when either is lacking, the steps below choose both anew. On
        // success the high-attack flags keep their values.
        if (attacker && aimTarget) {
            return;
        }
    }
    if (lesson && FollowLesson()) {
        return;
    }
    attacker = GetAttacker().Get();
    aimTarget = battle._leftAnimalList.empty() ? Ref<Node>() : battle._leftAnimalList.front();
    bForceHighAttack = false;
    bCanHighAttack = false;
}

/// The tactic that the stage names for this turn.
bool AITacticManager::FollowLesson()
{
    GameManager& battle = Battle();
    const Maybe<const DataTutotialStage> stage
        = TableTutotialStage::Instance().GetData(static_cast<uint32_t>(GameConfige::stageID));
    const Maybe<const int32_t> id = stage ? stage->tactics.Find(battle.Turns()) : nullptr;
    const Maybe<const DataAITactic> row = id ? TableAITactic::Instance().GetData(static_cast<uint32_t>(*id)) : nullptr;
    if (!row) {
        return false;
    }
    // The tactic applies while the number of living animals on the left is one that the row lists.
    // Otherwise the loop runs over an empty list and the method ends in false.
    const bool now
        = std::find(row->enemyRest.begin(), row->enemyRest.end(), battle.LeftAliveAnimalCount) != row->enemyRest.end();
    std::vector<AITacticInfo> candidates;
    for (const Ref<Node>& node : now ? battle._rightAnimalList : NodeList()) {
        const Maybe<AnimalATKAndDamage> animal = node ? node->Get<AnimalATKAndDamage>() : nullptr;
        if (animal && battle.CanAniamlAttack(*node) && animal->GetObjTypeID(true) == row->animalID
            && animal->_atkLayer == row->animalLayer) {
            candidates.push_back({ *row, node, nullptr });
        }
    }
    // GetInfoList fills in the targets and may drop candidates, so the check for none comes after
    // it.
    candidates = GetInfoList(candidates, battle._leftList, kTutorialFormation);
    if (candidates.empty()) {
        return false;
    }
    attacker = candidates.front().attacker;
    aimTarget = candidates.front().target;
    bForceHighAttack = row->bForceHighAttack > 0;
    bCanHighAttack = row->bCanHighAttack > 0;
    return true;
}

void AITacticManager::FindStageAttcker()
{
    if (GameConfige::_stageType() == StageType::Tutorial && FollowLesson()) {
        return;
    }
    attacker = GetAttacker().Get();
    bForceHighAttack = false;
    bCanHighAttack = false;
}

Maybe<Node> AITacticManager::GetAttacker()
{
    constexpr int kMany = 3;
    GameManager& battle = Battle();
    const bool ownLeft = GameConfige::_isPVP() && GameConfige::_isClient;
    const NodeList& enemies = battle.Animals(!ownLeft);
    const auto alive = std::count_if(enemies.begin(), enemies.end(),
        [](const Ref<Node>& node) { return node && node->Get<ATKAndDamage>()->Hp > 0; });
    Maybe<Node> best;
    std::pair<int, int> most; // layer, then weight
    for (const Ref<Node>& node : battle.Objects(ownLeft)) {
        const Maybe<AnimalATKAndDamage> animal
            = node && battle.CanAniamlAttack(*node) ? node->Get<AnimalATKAndDamage>() : nullptr;
        if (!animal) {
            continue;
        }
        const Maybe<const DataWeapons> weapon
            = TableWeapons::Instance().GetData(static_cast<uint32_t>(animal->WeaponID()));
        // With three or more enemies alive the large-number weight counts, below that the small
        // one. A missing weapon row gives 0, which still lets the animal be chosen.
        const int weight = !weapon ? 0
            : alive >= kMany       ? weapon->large_num_enemy_weight
                                   : weapon->small_num_enemy_weight;
        // Pairs compare by layer first: layer 2 with weight 0 beats layer 1 with weight 90. Equal
        // pairs keep the animal found earlier.
        const std::pair<int, int> own { animal->_atkLayer, weight };
        if (!best || own > most) {
            best = *node;
            most = own;
        }
    }
    return best;
}

// Aims at the first part of the kind that the weapon hurts most, below the item nearest in x. Null
// comes back when there is neither item nor boss, or when nothing below is of that kind, so
// callers must allow for an empty target.
Maybe<Node> AITacticManager::Get2VEAIAimTarget(Node& attacker)
{
    ATKAndDamage& animal = *attacker.Get<ATKAndDamage>();
    const ObjType kind = BestKindFor(animal);
    const Maybe<Node> item = NearestItem(animal.GetBodyTrans().WorldPosition().x);
    for (const Ref<ATKAndDamage>& part : item ? item->AllBelow<ATKAndDamage>(false) : ATKList()) {
        if (part->Kind() == kind) {
            return part->GetNode();
        }
    }
    return nullptr;
}
