/*
 * Decides which animal attacks and at what when Attacker is first asked, and keeps the answer
 * until ResetAttacker clears it. Outside tutorials the path is FindSides, FindCandidates,
 * GetInfoList for targets, Weigh, then either the heaviest candidate or a draw by weight.
 * CheckInfo writes the winner to the members; in P2VE outside the boss's attack it puts a random
 * able animal in the winner's place. lastTactic outlives the reset, since the next weighing reads
 * it.
 */
#include "battle/ai/AITacticManager.h"

#include "battle/Shorthand.h"
#include "battle/bosses/GuildBossStage.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "battle/modes/GameModes.h"
#include "battle/modes/P2VEBattleManager.h"
#include "battle/modes/WorldBossBattleManager.h"
#include "core/player/PlayerBattle.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "util/LogManager.h"
#include "util/Random.h"

namespace {

using Candidate = AITacticManager::AITacticInfo;

Maybe<AnimalATKAndDamage> AnimalOf(const Ref<Node>& node) { return node ? node->Get<AnimalATKAndDamage>() : nullptr; }

int FormationOf(bool left)
{
    const PlayerBattle& player = PlayerBattle::Instance();
    const Ptr<FormationData> formation = left ? player.GetLeftFormationData() : player.GetRightFormationData();
    // Without formation data the answer is 0: tactics that demand a formation find no objects
    // then, and no mask applies.
    return formation ? formation->formationID : 0;
}

/// In duels the opponent may surprise.
bool DrawsByChance()
{
    const GameMode& mode = GameModes::Current();
    return mode.versus && !mode.war && mode.type != GameType::P2VE;
}

/// From 0 to `sum` - 1, for sums that an int doesn't hold.
int64_t DrawBelow(int64_t sum)
{
    constexpr int kHalf = 1 << 30;
    // Two draws of 30 bits form one number below 2^60. A sum of 0 would divide by zero, so callers
    // must have a candidate.
    const int64_t draw = static_cast<int64_t>(Util::RandomRange(kHalf)) * kHalf + Util::RandomRange(kHalf);
    return draw % sum;
}

AITacticManager::Nodes BossOf(Maybe<Node> root)
{
    const Maybe<AnimalATKAndDamage> boss = root ? root->GetBelow<AnimalATKAndDamage>() : nullptr;
    return boss ? AITacticManager::Nodes { boss->GetNode() } : AITacticManager::Nodes();
}

bool IsLighter(const Candidate& a, const Candidate& b) { return a.data.rate < b.data.rate; }

/// The part that a tactic names by layer and kind, whatever made it a candidate.
Maybe<Node> NamedTarget(const DataAITactic& tactic, const NodeList& enemies)
{
    constexpr int kObjects = 1; // kind of analysis
    // attackPos holds layer and kind here; with fewer than two entries it names nothing, and the
    // candidate's own target is used.
    if (tactic.analysisType != kObjects || tactic.attackPos.size() < 2) {
        return nullptr;
    }
    const int layer = tactic.attackPos[0];
    const auto kind = static_cast<ObjType>(tactic.attackPos[1]);
    for (const Ref<Node>& object : enemies) {
        for (const Ref<ATKAndDamage>& part : object ? object->AllBelow<ATKAndDamage>() : ATKList()) {
            // A negative layer stands for any. Dead parts are passed over, so the search moves on
            // to the next object instead of aiming at a gap.
            if (part->Hp > 0 && (layer < 0 || part->_atkLayer == layer) && part->Kind() == kind) {
                return part->GetNode();
            }
        }
    }
    return nullptr;
}

// --- for whoever writes the table

std::string NameOf(const Ref<Node>& node) { return node ? node->Name() : ""; }

void LogCandidates(const std::vector<Candidate>& candidates, float heaviest)
{
    LogManager::LogError("{0}", heaviest);
    for (size_t i = 0; i < candidates.size(); ++i) {
        const DataAITactic& tactic = candidates[i].data;
        LogManager::LogError("{0}: ID:{1}, 描述：{2}, 权重：{3}, attacker{4}", i + 1, tactic.id, tactic.name,
            tactic.rate, NameOf(candidates[i].attacker));
    }
}

/// A field for which the table has no tactic.
void LogField(const NodeList& attackers, const NodeList& enemies)
{
    LogManager::LogError("没有找到满足条件的策略！");
    for (const Ref<Node>& node : attackers) {
        if (const Maybe<AnimalATKAndDamage> animal = AnimalOf(node)) {
            const auto has = [&](BuffType buff) { return GameManager::IsObjGetBuff(*node, buff) ? "是" : "否"; };
            LogManager::LogError("name:{0} HP:{1} 是否冰冻{2} 是否缩小{3}", NameOf(node), animal->Hp,
                has(BuffType::冰块), has(BuffType::缩小));
        }
    }
    for (const Ref<Node>& node : enemies) {
        const Maybe<ATKAndDamage> part = node ? node->Get<ATKAndDamage>() : nullptr;
        LogManager::LogError("name:{0}{1}", NameOf(node), part ? Format(" HP:{0}", part->Hp) : "");
    }
}

}

// --- what others ask

Maybe<Node> AITacticManager::Attacker()
{
    // The choice is made once and kept, which matters because drawing again could give another
    // animal. The result is still null when the search finds nobody.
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
    playerLastAttacker = GameConfige::_gameType == GameType::P2VE ? nullptr : animal.Get();
}

Dict<int, std::vector<DataAITactic>>& AITacticManager::AllDataDic()
{
    // Filled on first use and grouped by animal, so that later choices look up the rows of one
    // animal instead of going through the table.
    if (allDataDic.Empty()) {
        for (const DataAITactic& row : TableAITactic::Instance().Values()) {
            allDataDic[row.animalID].push_back(row);
        }
    }
    return allDataDic;
}

void AITacticManager::ResetAttacker()
{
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
    // Has to come after the targets are known, since Weight reads them, and before heaviest is
    // sought, which compares the new rates.
    Weigh(candidates, sides);
    const auto heaviest = std::max_element(candidates.begin(), candidates.end(), IsLighter);
    if (GameDefines::_isDebugAIStrategy && !candidates.empty()) {
        LogCandidates(candidates, heaviest->data.rate);
    }
    if (DrawsByChance()) {
        // The candidates are moved out here, which is why heaviest is used before this or in the
        // other branch, but not after.
        Draw(std::move(candidates), sides);
    } else {
        CheckInfo(heaviest == candidates.end() ? nullptr : &*heaviest, sides.enemies, sides.attackers);
    }
}

AITacticManager::Sides AITacticManager::FindSides()
{
    GameManager& battle = Battle();
    const auto playedBy = [&](bool left) {
        // The formation is the enemy's, as masks and position bonuses are about those who are shot
        // at.
        return Sides { battle.Animals(left), battle.Objects(left), battle.Objects(!left),
            left ? battle.LeftAliveAnimalCount : battle.RightAliveAnimalCount, FormationOf(!left) };
    };
    // In this state the boss acts for the side that isn't to move, so the sides are swapped, and
    // it alone is the attacker.
    if (GameConfige::_gameType == GameType::P2VE && battle.GameState() == GameState::P2VEBossAttack) {
        Sides sides = playedBy(!battle.IsLeftToMove());
        sides.ownAlive = battle.IsLeftToMove() ? 1 : battle.LeftAliveAnimalCount;
        sides.attackers = BossOf(P2VEBattleManager::Instance().Boss());
        return sides;
    }
    if (GameConfige::_isPVP()) {
        return playedBy(!GameConfige::_isPlayWithAIAtLeft);
    }
    Sides sides = playedBy(battle.IsLeftToMove());
    if (GameConfige::_gameType == GameType::Stage_Boss && !battle.IsLeftToMove()) {
        sides.attackers = BossOf(battle.GuildBoss().Boss().Get());
    } else if (GameConfige::_gameType == GameType::World_Boss && !battle.IsLeftToMove()) {
        const Maybe<ATKAndDamage> boss = WorldBossBattleManager::Instance().BossATK();
        // If the world boss can't attack, the attackers of its side stay as they were set above.
        if (boss && battle.CanAniamlAttack(boss->GetNode())) {
            sides.attackers = { boss->GetNode() };
        }
    }
    return sides;
}

std::vector<AITacticManager::AITacticInfo> AITacticManager::FindCandidates(const Sides& sides)
{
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
        for (const DataAITactic& row : AllDataDic()[type]) {
            // enemyRest lists the numbers of living enemies for which a row is meant: with 2 and 3
            // in it, the row is left out against 4.
            const bool fits = row.animalLayer == animal->_atkLayer
                && std::find(row.enemyRest.begin(), row.enemyRest.end(), alive) != row.enemyRest.end();
            if (fits && CheckMaskedTacticType1(type, static_cast<int>(row.id), sides.enemies, sides.enemyFormation)) {
                // The target stays empty until GetInfoList; nothing may read it before.
                candidates.push_back({ row, node, nullptr });
            }
        }
    }
    return candidates;
}

void AITacticManager::Draw(std::vector<AITacticInfo> candidates, const Sides& sides)
{
    if (candidates.empty()) {
        LogField(sides.attackers, sides.enemies);
        TakeFirst(sides);
        return;
    }
    std::stable_sort(candidates.begin(), candidates.end(), IsLighter);
    int64_t sum = 0;
    for (const AITacticInfo& info : candidates) {
        sum += ToInt<int64_t>(info.data.rate);
    }
    int64_t draw = DrawBelow(sum); // no weight is below 1
    for (const AITacticInfo& info : candidates) {
        // Each candidate owns a stretch as long as its weight. With weights 1, 3 and 6 a draw of 4
        // goes to 3, then 0, then -6, so the third is chosen.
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
    // If nobody can attack, attacker keeps its value, while aimTarget is set in any case.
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
    // Here the weighed candidate is ignored. An able animal is picked at random, and its target
    // comes from its weapon and from the nearest item.
    if (GameConfige::_gameType == GameType::P2VE && Battle().GameState() != GameState::P2VEBossAttack) {
        Nodes able;
        std::copy_if(myAniList.begin(), myAniList.end(), std::back_inserter(able),
            [](const Ref<Node>& node) { return node && Battle().CanAniamlAttack(*node); });
        if (!able.empty()) {
            attacker = able[static_cast<size_t>(Util::RandomRange(0, static_cast<int>(able.size())))];
            bForceHighAttack = false;
            bCanHighAttack = false;
            aimTarget = Get2VEAIAimTarget(*attacker).Get();
        }
        return;
    }
    // An empty candidate leaves the members as they are, so Attacker searches again when next
    // asked.
    if (!info) {
        return;
    }
    const DataAITactic& tactic = info->data;
    // Weight compares this with the ids of the next choice to grant the combo.
    lastTactic = static_cast<int>(tactic.id);
    attacker = info->attacker;
    const Maybe<Node> named = NamedTarget(tactic, enemyList);
    // A part that the tactic names goes before the target on which it was weighed.
    aimTarget = named ? Ref<Node>(*named) : info->target;
    bForceHighAttack = tactic.bForceHighAttack > 0;
    bCanHighAttack = tactic.bCanHighAttack > 0;
    if (GameDefines::_isDebugAIStrategy) {
        LogManager::LogError("结果： ID:{0},策略名：{1} 攻击者:{2} 目标:{3}", lastTactic, tactic.name, NameOf(attacker),
            NameOf(aimTarget));
    }
}
