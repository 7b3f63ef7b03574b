/*
 * Decides who attacks and at what. Attacker() keeps its answer in `attacker` until ResetAttacker()
 * empties it, so the choice is made on the first question after a reset. Outside the tutorial the
 * choice runs from FindSides through FindCandidates, GetInfoList and Weigh to CheckInfo, or to
 * TakeFirst when a draw has no candidates. Those last two write the shared result: attacker,
 * aimTarget and the two high-attack flags, which belong together.
 */
#include "battle/AITacticManager.h"

#include "app/GameConfige.h"
#include "app/GameDefines.h"
#include "battle/AnimalATKAndDamage.h"
#include "battle/GameManager.h"
#include "battle/P2VEBattleManager.h"
#include "core/PlayerData.h"
#include "util/LogManager.h"
#include "util/Random.h"

namespace {

// Needs an existing GameManager, since the instance is dereferenced at once.
GameManager& Battle() { return *GameManager::Instance(); }

// An empty slot gives null too, so callers need a single test.
Maybe<AnimalATKAndDamage> AnimalOf(const Ref<Node>& node) { return node ? node->Get<AnimalATKAndDamage>() : nullptr; }

// 0 stands for a side without formation data.
int FormationOf(bool left)
{
    const PlayerData& player = PlayerData::Instance();
    const Ptr<FormationData> formation = left ? player.GetLeftFormationData() : player.GetRightFormationData();
    return formation ? formation->formationID : 0;
}

/// Where the opponent may surprise.
bool DrawsByChance()
{
    const GameType mode = GameConfige::_gameType;
    return GameConfige::_isPVP() && mode != GameType::GuildBattle && mode != GameType::P2VE && mode != GameType::GVG;
}

/// From 0 to `sum` - 1, for sums that an int doesn't hold.
int64_t DrawBelow(int64_t sum)
{
    // Two draws act as the digits of a number in base 2^30. With 2 and 5 that is 2 * 2^30 + 5 =
    // 2147483653, and a sum of 10 leaves 3. The cast must come before the multiplication, which
    // would overflow an int. `sum` must be above 0 because of the remainder.
    constexpr int kHalf = 1 << 30;
    const int64_t draw = static_cast<int64_t>(Util::RandomRange(kHalf)) * kHalf + Util::RandomRange(kHalf);
    return draw % sum;
}

// One node or none, as a list, so a boss goes through the same loops as a row of animals.
AITacticManager::Nodes BossOf(Maybe<Node> root)
{
    const Maybe<AnimalATKAndDamage> boss = root ? root->GetBelow<AnimalATKAndDamage>() : nullptr;
    return boss ? AITacticManager::Nodes { boss->GetNode() } : AITacticManager::Nodes();
}

bool IsKind(const ATKAndDamage& part, int kind) { return static_cast<int>(part.Kind()) == kind; }

}

// --- what others ask

Maybe<Node> AITacticManager::Attacker()
{
    // Asking again gives the same animal instead of a new draw. When nothing was found, `attacker`
    // is still null and the next question searches again.
    if (!attacker) {
        if (GameConfige::_stageType() == StageType::Tutorial) {
            FindTutorialAttacker();
        } else {
            FindPvPAttaker();
        }
    }
    return attacker.Get();
}

void AITacticManager::SetPlayerLastAttacker(Maybe<Node> animal)
{
    // In P2VE null is stored, whichever animal is passed.
    playerLastAttacker = GameConfige::_gameType == GameType::P2VE ? nullptr : animal.Get();
}

const Dict<int, std::vector<const DataAITactic*>>& AITacticManager::AllDataDic()
{
    // Filled on first use and then kept. The lists hold pointers to the table's rows, so those
    // rows must stay where they are.
    if (allDataDic.Empty()) {
        for (const DataAITactic& row : TableAITactic::Instance().Values()) {
            allDataDic[row.animalID].push_back(&row);
        }
    }
    return allDataDic;
}

void AITacticManager::ResetAttacker()
{
    // Emptying `attacker` is what makes Attacker() choose again; lastTactic and playerLastAttacker
    // keep their values.
    attacker = nullptr;
    aimTarget = nullptr;
    bForceHighAttack = false;
    bCanHighAttack = false;
}

// --- the choice

void AITacticManager::FindPvPAttaker()
{
    const Sides sides = FindSides();
    std::vector<AITacticInfo> candidates = GetInfoList(FindCandidates(sides), sides.enemies, sides.enemyFormation);
    Weigh(candidates, sides);
    if (DrawsByChance()) {
        Draw(std::move(candidates), sides);
        return;
    }
    // Of equal weights the first wins: 3, 7, 7 gives the second candidate. An empty list gives
    // null, which CheckInfo accepts.
    const auto heaviest = std::max_element(candidates.begin(), candidates.end(),
        [](const AITacticInfo& a, const AITacticInfo& b) { return a.data.rate < b.data.rate; });
    CheckInfo(heaviest == candidates.end() ? nullptr : &*heaviest, sides.enemies, sides.attackers);
}

AITacticManager::Sides AITacticManager::FindSides()
{
    GameManager& battle = Battle();
    // Builds the view of one side: its own animals attack, while the objects and the formation of
    // the other side are the enemy's.
    const auto playedBy = [&](bool left) {
        return Sides { battle.Animals(left), battle.Objects(left), battle.Objects(!left),
            left ? battle.LeftAliveAnimalCount : battle.RightAliveAnimalCount, FormationOf(!left) };
    };
    // Tested before PvP, because a battle that counts as both would otherwise return with animals
    // as attackers. The enemies are the objects of the side to move, and the boss replaces the
    // animals as the attacker.
    if (GameConfige::_gameType == GameType::P2VE && battle.GameState() == GameState::P2VEBossAttack) {
        Sides sides = playedBy(!battle.IsLeftToMove());
        sides.ownAlive = battle.IsLeftToMove() ? 1 : battle.LeftAliveAnimalCount;
        sides.attackers = BossOf(P2VEBattleManager::Instance().Boss());
        return sides;
    }
    // The side doesn't follow the turn here: with _isPlayWithAIAtLeft set, the right side's
    // animals attack.
    if (GameConfige::_isPVP()) {
        return playedBy(!GameConfige::_isPlayWithAIAtLeft);
    }
    Sides sides = playedBy(battle.IsLeftToMove());
    // Only the attackers change on the right's turn; enemies and formation stay those of
    // playedBy().
    if (GameConfige::_gameType == GameType::Stage_Boss && !battle.IsLeftToMove()) {
        sides.attackers = BossOf(battle._guildBoss.Get());
    }
    return sides;
}

std::vector<AITacticManager::AITacticInfo> AITacticManager::FindCandidates(const Sides& sides)
{
    // Enemies are objects of several kinds, so those that aren't animals are left out of the
    // count.
    const auto alive = std::count_if(sides.enemies.begin(), sides.enemies.end(), [](const Ref<Node>& node) {
        const Maybe<AnimalATKAndDamage> animal = AnimalOf(node);
        return animal && animal->Hp > 0;
    });
    std::vector<AITacticInfo> candidates;
    for (const Ref<Node>& node : sides.attackers) {
        const Maybe<AnimalATKAndDamage> animal = AnimalOf(node);
        if (!animal || !Battle().CanAniamlAttack(*node)) {
            continue;
        }
        const int type = animal->GetObjTypeID(true);
        for (const DataAITactic* row : AllDataDic().Get(type)) {
            // The row must be for the animal's layer and name the exact number of living enemies:
            // with 1 and 2 in enemyRest, three living animals don't fit.
            const bool fits = row->animalLayer == animal->_atkLayer
                && std::find(row->enemyRest.begin(), row->enemyRest.end(), alive) != row->enemyRest.end();
            if (fits && CheckMaskedTacticType1(type, static_cast<int>(row->id), sides.enemies, sides.enemyFormation)) {
                // Each fitting row is a candidate of its own, so an animal with three such rows
                // enters three times.
                candidates.push_back({ *row, node, nullptr });
            }
        }
    }
    return candidates;
}

void AITacticManager::Draw(std::vector<AITacticInfo> candidates, const Sides& sides)
{
    if (candidates.empty()) {
        LogManager::LogError("没有找到满足条件的策略！");
        TakeFirst(sides);
        return;
    }
    // The order doesn't change the chances, only which draw falls to which candidate.
    std::stable_sort(candidates.begin(), candidates.end(),
        [](const AITacticInfo& a, const AITacticInfo& b) { return a.data.rate < b.data.rate; });
    int64_t sum = 0;
    for (const AITacticInfo& info : candidates) {
        sum += ToInt<int64_t>(info.data.rate);
    }
    // A weight covers as many draws as its size. With 2, 3 and 5 the sum is 10; a draw of 6 goes
    // to 4, then 1, then -4, so the third is taken. Sum and subtraction must convert the weights
    // alike, or a draw could outlast the list.
    int64_t draw = DrawBelow(sum); // no weight is below 1
    for (const AITacticInfo& info : candidates) {
        draw -= ToInt<int64_t>(info.data.rate);
        if (draw < 0) {
            CheckInfo(info, sides.enemies, sides.attackers);
            return;
        }
    }
}

/// Without a tactic: whoever can attack, at the first living animal.
void AITacticManager::TakeFirst(const Sides& sides)
{
    // When nobody can attack, `attacker` stays as it was, but aimTarget is set below in either
    // case, to an empty Ref if no enemy animal lives.
    for (const Ref<Node>& node : sides.attackers) {
        if (node && Battle().CanAniamlAttack(*node)) {
            attacker = node;
            bForceHighAttack = false;
            bCanHighAttack = false;
            break;
        }
    }
    const auto target = std::find_if(sides.enemies.begin(), sides.enemies.end(), [](const Ref<Node>& node) {
        const Maybe<AnimalATKAndDamage> animal = AnimalOf(node);
        return animal && animal->Hp > 0;
    });
    aimTarget = target == sides.enemies.end() ? Ref<Node>() : *target;
}

void AITacticManager::CheckInfo(Maybe<const AITacticInfo> info, const Nodes& enemyList, const Nodes& myAniList)
{
    // Here the tactic is ignored, even a null one: chance picks among the animals able to attack.
    // With none able, nothing is changed.
    if (GameConfige::_gameType == GameType::P2VE && Battle().GameState() != GameState::P2VEBossAttack) {
        Nodes able;
        std::copy_if(myAniList.begin(), myAniList.end(), std::back_inserter(able),
            [](const Ref<Node>& node) { return node && Battle().CanAniamlAttack(*node); });
        if (!able.empty()) {
            // Relies on an exclusive upper bound: three animals need an index from 0 to 2. The
            // target is looked up afterwards because it depends on the attacker chosen here.
            attacker = able[static_cast<size_t>(Util::RandomRange(0, static_cast<int>(able.size())))];
            bForceHighAttack = false;
            bCanHighAttack = false;
            aimTarget = Get2VEAIAimTarget(*attacker).Get();
        }
        return;
    }
    // Without a tactic the earlier result stands untouched.
    if (!info) {
        return;
    }
    const DataAITactic& tactic = info->data;
    lastTactic = static_cast<int>(tactic.id);
    attacker = info->attacker;
    aimTarget = info->target;
    bForceHighAttack = tactic.bForceHighAttack > 0;
    bCanHighAttack = tactic.bCanHighAttack > 0;
    constexpr int kObjects = 1;
    // attackPos holds a layer and then a kind, and its size is tested before the kind is read.
    // Where this returns, the candidate's own target stays.
    if (tactic.analysisType != kObjects || tactic.attackPos.size() < 2 || tactic.attackPos[1] < 1) {
        return;
    }
    const int layer = tactic.attackPos[0];
    for (const Ref<Node>& object : enemyList) {
        for (const Ref<ATKAndDamage>& part : object ? object->AllBelow<ATKAndDamage>() : ATKList()) {
            // A negative layer means any: -1 and 3 accept the first living part of kind 3, while 2
            // and 3 accept it only on layer 2. Without a match the candidate's target stays.
            if (part->Hp > 0 && (layer < 0 || part->_atkLayer == layer) && IsKind(*part, tactic.attackPos[1])) {
                aimTarget = part->GetNode();
                return;
            }
        }
    }
}
