/*
 * Decides which props a turn brings. CheckInstantiateProp has SetPropRandomList build the pools at
 * the start of a battle, clears _propIDList in each call, and then either announces the prop that
 * a stage's table names or lets Draw roll against GetPropRate. Both ways fill _propIDList and
 * start _propTimer, which Update waits for. Draws are without replacement: a side's rest pool
 * shrinks with each and is copied anew from its full pool once it is empty.
 */
#include "battle/props/FieldProps.h"

#include "battle/Shorthand.h"
#include "battle/bosses/GuildBossStage.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/modes/WorldBossBattleManager.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerTutorial.h"
#include "features/NewbeeFlagBit.h"
#include "net/requests/ProfileRequests.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"
#include "tables/battle/AIPropTables.h"
#include "tables/battle/WeaponTables.h"
#include "tables/collections/MagicStoneTables.h"
#include "tables/guild/GuildBossTables.h"
#include "tables/modes/WorldBossTables.h"
#include "tables/stages/StageLayoutTables.h"
#include "tutorial/Lessons.h"
#include "util/GuildSkill.h"
#include "util/Random.h"

namespace {

using Pool = std::vector<PropInfo>;

constexpr int kCarnivalProps = 4;

bool IsCarnival() { return GameConfige::HasSpecialType(SpecialGameType::道具狂欢); }

template <size_t count> bool IsMode(const GameType (&modes)[count])
{
    return std::find(modes, modes + count, GameConfige::_gameType) != modes + count;
}

/// A new player's first relaxed battles show certain props at certain times.
bool IsIntroduction()
{
    // SetPropRandomList and GetPropRate both ask this, so the fixed props and the fixed turns end
    // after the same battle.
    const PlayerScores& player = PlayerScores::Instance();
    return GameConfige::_gameType == GameType::Relex
        && player.relaxLoseCountFromBeginning + player.relaxWinCountFromBeginning
        < GameDefines::RelaxModeStaticPropBattleCounts;
}

// --- pools

Pool Values(const std::vector<Ptr<PropInfo>>& props)
{
    Pool pool;
    for (const Ptr<PropInfo>& prop : props) {
        // Empty pointers are dropped here, so the pools hold plain values that need no further
        // check.
        if (prop) {
            pool.push_back(*prop);
        }
    }
    return pool;
}

Pool OwnProps()
{
    const Ptr<PlayerBag::UserPropData>& owned = PlayerBag::Instance().myPropData;
    // Without bag data the player counts as owning nothing: FillUp sees an empty pool and
    // GetPropRate a count of 0.
    return owned ? Values(owned->GetBattleList()) : Pool();
}

Pool IntroductionProps()
{
    Pool pool;
    for (const int prop : GameDefines::RelaxModeStaticPropPool) {
        pool.push_back({ .propId = prop, .stars = 0, .level = 1 });
    }
    return pool;
}

Ints TypesOf(const NodeList& animals)
{
    Ints types;
    for (const Ref<Node>& node : animals) {
        if (const Maybe<ATKAndDamage> animal = node ? node->Get<ATKAndDamage>() : nullptr) {
            types.push_back(animal->GetObjTypeID(false));
        }
    }
    return types;
}

Pool ComputersProps(bool left)
{
    GameManager& battle = Battle();
    const PlayerBattle& player = PlayerBattle::Instance();
    // The computer's own animals come first, its opponents' second; score and level are those of
    // its own side.
    return Values(TablePropAI::Instance().GetAIPropList(TypesOf(battle.Animals(left)), TypesOf(battle.Animals(!left)),
        NumberOr(left ? player._leftScore : player._rightScore), left ? player._leftLevel : player._rightLevel));
}

/// Different ones, each with ten stars.
Pool CarnivalProps()
{
    Ints known;
    for (const DataProps& row : TableProps::Instance().Values()) {
        if (row.a > 0) {
            known.push_back(static_cast<int>(row.id));
        }
    }
    Pool pool;
    // Each drawn id leaves `known`, so none comes twice. With only three usable rows the pool has
    // three.
    while (pool.size() < kCarnivalProps && !known.empty()) {
        const auto drawn = known.begin() + Util::RandomRange(static_cast<int>(known.size()));
        pool.push_back({ .propId = *drawn, .stars = 10, .level = 1 });
        known.erase(drawn);
    }
    return pool;
}

/// Nobody fights without props where matches have them.
void FillUp(Pool& pool)
{
    constexpr GameType kWithProps[]
        = { GameType::Rank, GameType::FriendBattle, GameType::Arcade, GameType::Duel, GameType::Relex };
    if (!pool.empty()) {
        return;
    }
    // In a match a coin decides between props 6 and 1. Elsewhere id 0 goes in, which
    // InstantiateProp passes over, so the pool is not empty but brings nothing. A replay draws no
    // random number here.
    const bool match = IsMode(kWithProps) && !GameConfige::isReplay();
    pool.push_back({ .propId = !match ? 0 : Util::RandomRange(2) ? 6 : 1, .stars = 1, .level = 0 });
}

Pool& Refill(Pool& rest, const Pool& pool)
{
    // A copy, so drawing from the rest leaves the full pool as it was.
    if (rest.empty()) {
        rest = pool;
    }
    return rest;
}

// --- the prop that a stage has for a turn; 0 for none

int TreeStageProp(int turn)
{
    const Maybe<const DataStage_tree> row
        = TableStage_tree::Instance().GetData(static_cast<uint32_t>(GameConfige::_analysisStageID));
    // A negative turn becomes a huge index and fails the range check like one past the end.
    const auto place = static_cast<size_t>(turn);
    return row && place < row->propList.size() ? row->propList[place] : 0;
}

int GuildBossProp(int stage, int turn)
{
    if (const Maybe<const DataGuildBoss> row = TableGuildBoss::Instance().GetData(static_cast<uint32_t>(stage))) {
        // Each pair is a turn and the prop for it. The first pair that fits wins, and pairs that
        // are too short are passed over.
        for (const Ints& pair : row->bossProp) {
            if (pair.size() > 1 && pair[0] == turn) {
                return pair[1];
            }
        }
    }
    return 0;
}

int WorldBossProp(int turn)
{
    const Maybe<const DataWorldBossStage> row = WorldBossBattleManager::Instance().stageData;
    // Two turns share an entry: turns 2 and 3 both read index 1.
    const auto round = static_cast<size_t>(turn / 2);
    return row && round < row->skillValue_1.size() ? ToInt(row->skillValue_1[round]) : 0;
}

/// How often a computer finds a prop depends on its level.
float ComputersRate(int level)
{
    constexpr float kLowest = 0.3f;
    const Ints& levels = GameDefines::AiPropLevelArr; // the lowest, -, the highest, the row from there
    if (levels.size() > 3) {
        if (level < levels[0]) {
            return kLowest;
        }
        if (level > levels[2]) {
            // Above the highest level the rate no longer grows with the level but comes from one
            // fixed row; without that row it is 0.
            const Maybe<const DataPropLevel> row = TablePropLevel::Instance().GetData(static_cast<uint32_t>(levels[3]));
            return row ? row->propRate : 0;
        }
    }
    // The last threshold reached counts, so they have to rise. With thresholds 5, 10 and 20, level
    // 12 gives two slots and twice MagicStoneRate, and level 3 still gives one.
    int slots = 1;
    for (size_t i = 0; i < GameDefines::PropMapUnlockArr.size(); ++i) {
        if (level >= GameDefines::PropMapUnlockArr[i]) {
            slots = static_cast<int>(i) + 1;
        }
    }
    return GameDefines::MagicStoneRate * static_cast<float>(slots);
}

}

void FieldProps::BeginAfresh()
{
    // Every member goes back to its default except the two that are moved over, so a new member is
    // reset without further work. The full pools are emptied too; SetPropRandomList has to build
    // them before a rest pool is refilled.
    FieldProps fresh;
    fresh.leftRestPropList = std::move(leftRestPropList);
    fresh.rightRestPropList = std::move(rightRestPropList);
    *this = std::move(fresh);
}

// --- pools

void FieldProps::SetPropRandomList()
{
    // A replay builds no pools of its own; only FillUp below runs for it.
    if (!GameConfige::isReplay()) {
        if (IsCarnival()) {
            PropArcadeList = CarnivalProps();
        } else if (!GameConfige::_isPlayWithAI) {
            // Both sides get this player's props, as Draw picks the pool by the side to move.
            PropInitLeftList = PropInitRightList = OwnProps();
        } else {
            const bool left = GameConfige::_isPlayWithAIAtLeft;
            const bool versus = GameConfige::_isPVP();
            Pool& own = left ? PropInitLeftList : PropInitRightList;
            Pool& others = left ? PropInitRightList : PropInitLeftList;
            // In PvP both pools are set. Otherwise only the left one is, as `own` or as `others`,
            // unless the introduction sets `own` as well; FillUp sees to a pool that is still
            // empty.
            if (versus || !left) {
                others = ComputersProps(!left);
            }
            if (IsIntroduction()) {
                own = IntroductionProps();
            } else if (versus || left) {
                own = OwnProps();
            }
        }
    }
    // Runs in every case, carnival and replay included, so that Refill has something to copy.
    FillUp(PropInitLeftList);
    FillUp(PropInitRightList);
}

// Refilled when asked for, not when the last prop is drawn: the rest may stay empty until this
// side's next draw.
FieldProps::Pool& FieldProps::LeftRestPropList() { return Refill(leftRestPropList, PropInitLeftList); }
FieldProps::Pool& FieldProps::RightRestPropList() { return Refill(rightRestPropList, PropInitRightList); }

float FieldProps::GetPropRate()
{
    constexpr int kMagicStoneRatioAdd = 22;
    constexpr float kLowest = 0.3f;
    if (IsIntroduction()) {
        const Ints& due = GameDefines::RelaxModeStaticPropTurns;
        // The bool becomes a rate of 1 or 0: on the listed turns a prop is certain, on the others
        // there is none.
        return std::find(due.begin(), due.end(), Battle().Turns()) != due.end();
    }
    if (GameConfige::_isPlayWithAI && !Battle().IsLocalTurn()) {
        return ComputersRate(
            GameManager::IsLocalLeft() ? PlayerBattle::Instance()._rightLevel : PlayerBattle::Instance()._leftLevel);
    }
    const size_t owned = OwnProps().size();
    // Once the lesson is finished, a player who owns a prop gets one for certain until the flag is
    // set. Asking for the rate therefore has a side effect: it sends the request that sets the
    // flag.
    if (PlayerTutorial::Instance().isNewbeeFinished(Lessons::kProps) && owned > 0
        && !PlayerTutorial::Instance().isNewbeeFlagBitDone(NewbeeFlagBit::MagicShow)) {
        NetManager::RequestNewbeeFlagBit(NewbeeFlagBit::MagicShow);
        return 1;
    }
    // With a MagicStoneRate of 0.1 and no guild bonus, two owned props would give 0.2 and are
    // raised to 0.3, while five give 0.5.
    return std::max(kLowest,
        Util::GetGuildSkillAttribute(kMagicStoneRatioAdd) + GameDefines::MagicStoneRate * static_cast<float>(owned));
}

// --- what comes

/// Each turn another one of the carnival's props is missing, the same on both machines.
FieldProps::Pool FieldProps::GetWizzlePropIds() const
{
    Pool props = PropArcadeList;
    if (!props.empty()) {
        // The turn picks an element of _laoShuStr, which must not be empty, and the remainder
        // makes it an index: a 6 with four props drops index 2. PropArcadeList itself stays whole.
        const int missing = Battle()._laoShuStr[static_cast<size_t>(Battle().Turns()) % Battle()._laoShuStr.size()];
        props.erase(props.begin() + missing % static_cast<int>(props.size()));
    }
    return props;
}

/// It comes a second after the turn's begin.
bool FieldProps::Announce(int id)
{
    // Leaves timer and list alone, so the caller can still go on to a draw.
    if (id <= 0) {
        return false;
    }
    _propTimer = Battle()._inputTimer;
    _propIDList.push_back({ .propId = id, .stars = 1, .level = 0 });
    return true;
}

void FieldProps::Draw()
{
    float rate = GetPropRate();
    // A rate of 0 is kept, so the carnival brings nothing where the rules above allow nothing.
    if (rate != 0 && GameConfige::_isPVP() && IsCarnival()) {
        rate = 1;
    }
    // A rate of 0.3 passes for the rolls 0 to 29, which is 30 in 100; 0 never passes and 1 always
    // does.
    if (rate * 100 <= static_cast<float>(Util::RandomRange(100))) {
        return;
    }
    _propTimer = Battle()._inputTimer;
    if (IsCarnival()) {
        // All that are left come at once: three out of a pool of four.
        _propIDList = GetWizzlePropIds();
        return;
    }
    Pool& rest = Battle().IsLeftToMove() ? LeftRestPropList() : RightRestPropList();
    if (!rest.empty()) {
        const auto drawn = rest.begin() + Util::RandomRange(static_cast<int>(rest.size()));
        // Copied before the erase, which ends the iterator's validity.
        _propIDList.push_back(*drawn);
        rest.erase(drawn);
    }
}

void FieldProps::StageFirstPropCheck()
{
    if (GameConfige::_gameType == GameType::Stage_tree) {
        Announce(TreeStageProp(Battle().Turns()));
    }
}

void FieldProps::CheckInstantiateProp()
{
    // The pools must be there before anything below can draw from them.
    if (Battle().Turns() <= 1) {
        SetPropRandomList();
    }
    _propIDList.clear();
    const GameType mode = GameConfige::_gameType;
    const bool matched = GameConfige::_isPVP() || mode == GameType::Stage_balloon || mode == GameType::Stage_Daily;
    constexpr GameType kWithProps[] = { GameType::Rank, GameType::FriendBattle, GameType::Duel, GameType::Relex,
        GameType::GuildBattle, GameType::Arena, GameType::GVG };
    // Leaves before the countdown below, so such a turn doesn't use up one of the turns without
    // props.
    if (matched && !IsCarnival() && !GameConfige::HasSpecialType(SpecialGameType::普通道具) && !IsMode(kWithProps)) {
        return;
    }
    if (_forceNotInsProp >= 1) {
        --_forceNotInsProp;
        return;
    }
    // From here on nothing is due unless Announce or Draw starts the timer again.
    _propTimer = -1;
    const bool rightPlays = !Battle().IsLeftToMove();
    if (mode == GameType::Stage_tree) {
        // The tower's table comes first for both sides. Where it names nothing, the right side
        // gets none and the left one goes on to the draw.
        if (Announce(TreeStageProp(Battle().Turns())) || rightPlays) {
            return;
        }
    }
    if (GameConfige::stageID == GameDefines::PeakFightStageId && Battle().Turns() == 2) {
        if (const int id = TreeStageProp(Battle().Turns()); id > 0) {
            // The timer stays at -1, so Update doesn't throw this one.
            _propIDList.push_back({ .propId = id, .stars = 1, .level = 0 }); // shown by the stage's script
        }
        return;
    }
    // A boss's side gets what its table names and never reaches the draw, even when the table has
    // nothing.
    if (rightPlays && mode == GameType::Stage_Boss) {
        Announce(GuildBossProp(Battle().GuildBoss().StageID(), Battle().Turns()));
    } else if (rightPlays && mode == GameType::World_Boss) {
        Announce(WorldBossProp(Battle().Turns()));
    } else if (Battle().IsLeftToMove() == GameConfige::_isClient) {
        // A machine draws only in the turns that belong to its value of _isClient, so two machines
        // with different values don't draw in the same turn.
        Draw();
    }
}
