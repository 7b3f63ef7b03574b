/*
 * Plays whole battles frame by frame with teams raised to the power that a table row asks for, and
 * checks how they end. The fixture's helpers reset the state, set the game type with its
 * parameters, begin a stage and step until a side is beaten, the battle is over or a time limit
 * runs out. Repeated fights are seeded and gathered in a BalanceScore, which is then judged under
 * a name. Other tests make a few fixed throws, or only ask a weapon for its damage. Where a test
 * asks BalanceScore::OfAll(), it goes from a small sample to the whole table.
 */
#include "battle/flow/BattleTally.h"
#include "battle/modes/WorldBossBattleManager.h"
#include "core/player/GuildRecords.h"
#include "core/player/PlayerGuild.h"
#include "features/modes/TrialTowerManager.h"
#include "features/modes/boss/WorldBossSchedule.h"
#include "tables/guild/GuildBossTables.h"
#include "tables/modes/TrialTables.h"
#include "tests/battle/BattleFixture.h"
#include "tests/battle/balance/CarefulPlayer.h"
#include "tests/battle/balance/Marksman.h"
#include "util/Time.h"

#include <numeric>

namespace {

/// Fights of a team that has just the power that the battle asks for. Whoever writes the tables has all of them fought,
/// each so many times:
///
///     BALANCE=20 tools/quick-test 'Balance*'
class Balance : public BattleFixture {
protected:
    // Goes over six fixed places, so an animal that Formation() has put at a place missing from
    // the map is overwritten with type 0. NewcomersTeam() leaves out place 8 this way. A key that
    // is none of the six places has no effect.
    static FormationData Hang(const std::map<int, int>& animals) // by place
    {
        FormationData team = Formation();
        for (const int place : { 1, 2, 5, 8, 9, 12 }) {
            const auto type = animals.find(place);
            team.actorsDic.Get(place)->typeId = type == animals.end() ? 0 : type->second;
        }
        return team;
    }
    /// What most players hang up, all of one level.
    static FormationData TeamOf(int power)
    {
        FormationData team
            = Hang({ { 1, 10001 }, { 2, 10028 }, { 5, 10020 }, { 8, 10019 }, { 9, 10011 }, { 12, 10025 } });
        RaiseTo(team, power);
        return team;
    }
    /// The five that the lessons have left him with.
    static FormationData NewcomersTeam(int level)
    {
        FormationData team = Hang({ { 1, 10002 }, { 2, 10001 }, { 5, 10003 }, { 9, 10005 }, { 12, 10028 } });
        team.boardsDic.Get(16)->typeId = 10022;
        SetLevel(team, level);
        return team;
    }
    static bool HasAnimals(bool left)
    {
        // The list may hold null entries and animals without Hp, so its size doesn't tell who
        // still stands.
        return std::ranges::any_of(Battle().Animals(left),
            [](const Ref<Node>& animal) { return animal && animal->Get<ATKAndDamage>()->Hp > 0; });
    }
    /// Those of the map with boards on the other side.
    static std::vector<uint32_t> Stages()
    {
        std::vector<uint32_t> stages;
        for (const DataStage& stage : TableStage::Instance().Values()) {
            if (stage.chapter > 0 && stage.type == static_cast<int>(GameType::Stage_tree)) {
                stages.push_back(stage.id);
            }
        }
        return stages;
    }
    /// Until one side has lost its animals.
    void Fight(BalanceScore& score)
    {
        // Seeded from the score's count of fights, so that the unsteady hand can differ between
        // the fights of a series and still repeat from run to run.
        CarefulPlayer player(score.fought + 1);
        for (float time = 0; time < 1200 && HasAnimals(true) && HasAnimals(false); time += kFrame) {
            if (Battle().GameState() == GameState::WaitingForLeftInput && Battle().IsLeftToMove()) {
                player.Shoot();
            }
            Step(kFrame);
        }
        // Animals on both sides mean that neither condition ended the loop but the limit of 1200
        // seconds of battle time.
        EXPECT_FALSE(HasAnimals(true) && HasAnimals(false)) << "still at turn " << Battle().Turns();
        // Turns become rounds by integer division: turns 6 and 7 both give 4, and a fight that
        // ends in turn 0 counts as 1.
        score.Add(HasAnimals(true), Battle().Turns() / 2 + 1);
    }
    /// How often a team throws at the guild's boss before he has beaten it; the tally knows the damage.
    int HuntGuildBoss(const DataGuildBoss& boss, int power)
    {
        Reset();
        auto guild = MakePtr<PlayerGuild::GuildData>();
        // The boss's id and full life go into the guild's data, and the game type is set, before
        // BeginStage(). That call gets stage 0 and so can't tell by itself which boss is meant.
        guild->CurBossStageID = static_cast<int>(boss.id);
        guild->CurBossHp = static_cast<float>(boss.BaseHp);
        PlayerGuild::Instance().myGuildData = guild;
        GameConfige::_gameType = GameType::Stage_Boss;
        BeginStage(0, TeamOf(power));
        constexpr size_t kBossAnimal = 3; // behind his rope, balloon and knot
        int throws = 0;
        for (float time = 0; time < 600 && !Battle().IsOver(); time += kFrame) {
            NodeList able = Battle().Animals(true);
            std::erase_if(able, [](const Ref<Node>& node) { return !node || !Battle().CanAniamlAttack(*node); });
            if (Battle().GameState() == GameState::WaitingForLeftInput && Battle().IsLeftToMove() && !able.empty()) {
                // The first animal that is able throws each time; there is no turn taking as in
                // ShootBalloons(). The target is looked up anew for each throw, so it is aimed at
                // where the boss hangs now.
                ShootAt(*able[0], Battle().RightATKList().at(kBossAnimal)->GetBodyTrans());
                ++throws;
            }
            Step(kFrame);
        }
        return throws;
    }
    /// The player's animals take turns at whoever hangs from a balloon, until all have fallen or flown away.
    BalanceScore ShootBalloons(GameType mode, const DataStage& row)
    {
        BalanceScore score;
        for (int seed = 1; seed <= BalanceScore::Times(); ++seed) {
            Reset();
            // Has to live to the end of the loop's body, so that the start of the battle and each
            // of its turns draw from the same seeded row of numbers.
            const Util::RepeatableRandom chance(seed);
            GameConfige::_gameType = mode;
            BeginStage(static_cast<int>(row.id), TeamOf(row.need_power), row.analysisStageID);
            for (float time = 0; time < 1200 && !Battle().IsOver(); time += kFrame) {
                NodeList able = Battle().Animals(true), hanging = Battle().Animals(false);
                std::erase_if(able, [](const Ref<Node>& node) { return !node || !Battle().CanAniamlAttack(*node); });
                // Leaves only targets that are still in battle and alive. Once none is left no
                // throw is made, but the frames go on until the battle itself says that it is
                // over.
                std::erase_if(hanging, [](const Ref<Node>& node) {
                    const Maybe<ATKAndDamage> part = node ? node->Get<ATKAndDamage>() : nullptr;
                    return !part || !part->isInBattle || part->Hp <= 0;
                });
                if (Battle().GameState() == GameState::WaitingForLeftInput && !able.empty() && !hanging.empty()) {
                    // Half the turn number picks the thrower: with three able animals, turns 0, 2,
                    // 4 and 6 choose 0, 1, 2 and 0 again. The remainder is taken of the filtered
                    // list, so the order shifts when an animal falls.
                    ShootAt(*able[static_cast<size_t>(Battle().Turns() / 2) % able.size()],
                        hanging[0]->Get<ATKAndDamage>()->GetBodyTrans());
                }
                Step(kFrame);
            }
            score.Add(Battle().HasWon(), Battle().Turns() / 2 + 1);
        }
        return score;
    }
    void EnterFloor(uint32_t floor)
    {
        Reset();
        const DataTrial& row = *TableTrial::Instance()[floor];
        GameConfige::_gameType = GameType::Stage_Trial_Tower;
        // The first number of the row's rules chooses the special type and the second is its
        // parameter. They and the floor's id must be in place before BeginStage(), which is given
        // stage 0 and learns nothing of the floor from its arguments.
        GameConfige::battleSpecialType = static_cast<BattleSpecialType>(static_cast<int>(row.special_rules.at(0)));
        GameConfige::battleSpecialParam = row.special_rules.at(1);
        TrialTowerManager::Instance().CurrentBatttleID = static_cast<int>(floor);
        BeginStage(0, TeamOf(row.power_value));
    }
    BalanceScore ClimbFloor(uint32_t floor)
    {
        BalanceScore score;
        for (int seed = 1; seed <= BalanceScore::Times(); ++seed) {
            // Made before EnterFloor(), so that beginning the battle is repeatable too and not
            // just the fight.
            const Util::RepeatableRandom chance(seed);
            EnterFloor(floor);
            Fight(score);
        }
        return score;
    }
    BalanceScore PlayStage(uint32_t stage)
    {
        BalanceScore score;
        for (int seed = 1; seed <= BalanceScore::Times(); ++seed) {
            Reset();
            const Util::RepeatableRandom chance(seed);
            // Looked up only after Reset(), as a fight reads the tables anew and a reference from
            // before might not outlast that.
            const DataStage& row = *TableStage::Instance()[stage];
            // Stages of chapter 1 with stageType 1 are met by the newcomer's five at the level of
            // the row; all others by the usual team at the power of the row.
            const bool first = row.chapter == 1 && row.stageType == 1;
            PlayerData::Instance().Stage_AI_IQ = 0; // as the server has it at the farthest stage: the row decides
            BeginStage(static_cast<int>(stage), first ? NewcomersTeam(row.stage_level) : TeamOf(row.need_power));
            Fight(score);
        }
        return score;
    }
};

TEST_F(Balance, OfTheTower)
{
    const uint32_t last = BalanceScore::OfAll() ? static_cast<uint32_t>(TableTrial::Instance().Values().size()) : 13;
    // Without OfAll() both ends are 13, so that one floor is climbed. With it the number of rows
    // serves as the last id, which holds as long as the ids run from 1 without gaps.
    for (uint32_t floor = BalanceScore::OfAll() ? 1 : last; floor <= last; ++floor) {
        ClimbFloor(floor).Judge(Format("floor {0}", floor));
    }
}

/// Who misses twice has not lost yet, though the cat's dart cuts more than one rope.
TEST_F(Balance, NoFloorIsLostToTwoThrows)
{
    const uint32_t last = BalanceScore::OfAll() ? static_cast<uint32_t>(TableTrial::Instance().Values().size()) : 13;
    for (uint32_t floor = BalanceScore::OfAll() ? 1 : last; floor <= last; ++floor) {
        // One seed for each floor: whether the team survives two answers is checked for a single
        // course of events, not as a rate.
        const Util::RepeatableRandom chance(1);
        EnterFloor(floor);
        for (int round = 0; round < 2; ++round) {
            ASSERT_TRUE(StepUntil(GameState::WaitingForLeftInput)) << floor;
            AttackManage& arm = AttackManage::Instance();
            const NodeList& animals = Battle().Animals(true);
            const auto able = std::ranges::find_if(
                animals, [](const Ref<Node>& animal) { return animal && Battle().CanAniamlAttack(*animal); });
            ASSERT_NE(able, animals.end()) << floor;
            arm.AnimalAttacker = *able;
            arm.InstantiteWeapon();
            // The left side throws toward positive x, so this direction leads up and backwards,
            // away from the enemy. The throw is spent and the turn passes on.
            arm.ReleaseStone({ -1, 1 });
            ASSERT_TRUE(StepUntil(GameState::WaitingForRightInput)) << floor;
        }
        // Lets the enemy answer the second miss. The result isn't asserted, because a battle that
        // this answer has ended need not come back to the left side; the check below then reports
        // the floor.
        StepUntil(GameState::WaitingForLeftInput);
        EXPECT_TRUE(HasAnimals(true)) << floor;
    }
}

TEST_F(Balance, OfTheStages)
{
    std::vector<uint32_t> stages { 12 };
    if (BalanceScore::OfAll()) {
        stages = Stages();
    }
    for (const uint32_t stage : stages) {
        PlayStage(stage).Judge(Format("stage {0}", stage));
    }
}

TEST_F(Balance, OfTheBalloons)
{
    constexpr uint32_t kOfTheMap = 9;
    std::vector<DataStage> stages; // copies, as each fight reads the tables anew
    for (const DataStage& row : TableStage::Instance().Values()) {
        // The row with id 9 is taken whatever its type, and stands alone in the small sample.
        // OfAll() adds the rows of the balloon type.
        if (row.id == kOfTheMap || (row.type == static_cast<int>(GameType::Stage_balloon) && BalanceScore::OfAll())) {
            stages.push_back(row);
        }
    }
    for (const DataStage& row : stages) {
        // The stageType decides the mode in which a row is fought: 1 as a balloon stage, anything
        // else as a daily one. The row's own type isn't passed on.
        ShootBalloons(row.stageType == 1 ? GameType::Stage_balloon : GameType::Stage_Daily, row)
            .Judge(Format("balloons {0}", row.id));
    }
}

/// A guild shares its boss, but sees what each fight has done.
TEST_F(Balance, OfTheGuildBosses)
{
    constexpr int kPowers[] = { 40000, 57000, 75000, 95000, 113000 };
    constexpr float kSeen = 0.01f; // of the boss's life
    const bool all = BalanceScore::OfAll();
    // Boss ids start at 1 and the powers at index 0, hence kPowers[id - 1]: the small sample
    // fights boss 2 with 57000. A sixth boss needs a sixth power to be fought.
    for (uint32_t id = all ? 1 : 2; id <= (all ? std::size(kPowers) : 2); ++id) {
        for (int seed = 1; seed <= BalanceScore::Times(); ++seed) {
            const Util::RepeatableRandom chance(seed);
            // A copy, since HuntGuildBoss() resets the state while the row is still needed for the
            // share below.
            const DataGuildBoss boss = *TableGuildBoss::Instance()[id];
            const int throws = HuntGuildBoss(boss, kPowers[id - 1]);
            // The battle is still there after the hunt, so its tally can be read until the next
            // Reset(). For a boss with 1000000 life the share must be above 0.01, which is more
            // than 10000 damage.
            const float share = Battle().Tally().BossDamage() / static_cast<float>(boss.BaseHp);
            if (all) {
                std::puts(Format("guild boss {0}\t{1} throws\t{2:0.0%}", id, throws, share).c_str());
            }
            EXPECT_GE(throws, 5) << id;
            EXPECT_GT(share, kSeen) << id;
        }
    }
}

/// Nobody beats him, but whoever has just come to his level lasts some rounds and sees what his throws do.
TEST_F(Balance, OfTheWorldBosses)
{
    const FormationData team = *Util::GetJosnToFormationData(R"({"formationID":2,"boardList":[
        {"PosID":16,"TypeID":10006,"Level":6,"Star":0},{"PosID":7,"TypeID":10001,"Level":12,"Star":0},
        {"PosID":14,"TypeID":10010,"Level":1,"Star":0},{"PosID":3,"TypeID":10010,"Level":1,"Star":0},
        {"PosID":11,"TypeID":10009,"Level":4,"Star":0}],"actorList":[
        {"PosID":2,"TypeID":10001,"Level":9,"Star":0},{"PosID":12,"TypeID":10025,"Level":5,"Star":0},
        {"PosID":5,"TypeID":10002,"Level":7,"Star":0},{"PosID":1,"TypeID":10005,"Level":8,"Star":0},
        {"PosID":9,"TypeID":10012,"Level":7,"Star":0},{"PosID":8,"TypeID":10013,"Level":5,"Star":0}]})");
    constexpr int kTurtle = 2, kTiger = 8, kLast = 9, kSeen = 300;
    const bool all = BalanceScore::OfAll();
    for (int id = 1; id <= kLast; ++id) {
        if (!all && id != kTurtle && id != kTiger) {
            continue;
        }
        const Util::RepeatableRandom chance(1);
        Reset();
        // Bosses below 8 share one day, 8 comes on the next and 9 three days after that. The
        // schedule goes by the date, so each id needs a day on which it is due.
        const DateTime noon(2027, 1, id < kTiger ? 5 : id == kTiger ? 6 : 9, 12);
        // The distance from the real time to that noon is stored as the offset of the server's
        // clock, so the game believes it is that day. It must be set before the schedule is asked
        // below.
        Util::ServerToLocalTimeDelta = (noon - DateTime::UtcNow()).Ticks();
        PlayerData::Instance().RegisteTimeData = noon.AddDays(-5).Ticks();
        PlayerData::Instance().Level = 30;
        // Stops the test if the date doesn't bring the kind of boss that the id stands for;
        // otherwise the numbers below would belong to another situation.
        ASSERT_EQ(WorldBossSchedule::OtherWorldBossIsHere(), id >= kTiger) << "all servers share him on his day";
        GameConfige::_gameType = GameType::World_Boss;
        GameConfige::WorldBossStageID = id;
        BeginStage(0, team);
        int throws = 0;
        // Runs until the team has fallen or 600 seconds have passed. It doesn't look at the boss's
        // life, which is checked only at the end.
        for (float time = 0; time < 600 && HasAnimals(true); time += kFrame) {
            NodeList able = Battle().Animals(true);
            std::erase_if(able, [](const Ref<Node>& node) { return !node || !Battle().CanAniamlAttack(*node); });
            if (Battle().GameState() == GameState::WaitingForLeftInput && Battle().IsLeftToMove() && !able.empty()) {
                // The counter of throws also picks the thrower, so the able animals take turns:
                // with four of them the fifth throw is the first one's again.
                ShootAt(*able[static_cast<size_t>(throws++) % able.size()],
                    WorldBossBattleManager::Instance().BossATK()->GetBodyTrans());
            }
            Step(kFrame);
        }
        const float damage = WorldBossBattleManager::Instance().SumDamage;
        if (all) {
            std::puts(Format("world boss {0}\t{1} throws\tdamage {2:0}", id, throws, damage).c_str());
        }
        EXPECT_GE(throws, 4) << id;
        EXPECT_GT(damage, kSeen) << id;
        EXPECT_GT(WorldBossBattleManager::Instance().BossATK()->Hp, 0) << id << ": nobody beats him";
    }
}

/// Each of the first stages falls to something else: the top rope, which wins the first, holds too long in the others.
TEST_F(Balance, TheFirstStagesAskForDifferentThrows)
{
    constexpr int kCat = 101000, kSheep = 102000, kHamster = 105000, kTopRope = 15000;
    struct Idea {
        uint32_t stage;
        int thrower, part;
    };
    constexpr Idea kIdeas[] = {
        { 1, kCat, kTopRope }, { 2, kCat, 6000 }, // a rope below
        { 3, kHamster, 12000 }, // an animal
        { 4, kSheep, 16000 }, // half a board
        { 5, kSheep, 16002 }, // a knot
    };
    // Tells how many throws of that animal a part would take. The weapon is made only to ask for
    // its damage and then taken back, so nothing flies and one battle can answer several
    // questions. A part with 300 Hp and a damage of 120 gives 2.5, which is within the limit of 3.
    const auto hits = [](int thrower, int part) {
        AttackManage& arm = AttackManage::Instance();
        arm.AnimalAttacker = Part(thrower).GetNode();
        arm.InstantiteWeapon();
        const float damage = arm.weapon->Get<Weapon>()->DamageOn(Part(part));
        arm.PlayerCancleAttack();
        return Part(part).Hp / damage;
    };
    for (const auto& [stage, thrower, part] : kIdeas) {
        Reset();
        BeginStage(static_cast<int>(stage), NewcomersTeam(TableStage::Instance()[stage]->stage_level));
        StepUntil(GameState::WaitingForLeftInput);
        EXPECT_LE(hits(thrower, part), 3) << stage;
        // In the first stage the top rope is the solution itself, so it can't be asked to hold
        // there.
        if (part != kTopRope) {
            EXPECT_GT(hits(kCat, kTopRope), 5) << stage;
        }
    }
}

/// Who wins a stage by the cat's same drag, over and over, needs another one for the next.
TEST_F(Balance, TheDragThatWinsAStageDoesntWinItsNeighbour)
{
    constexpr int kMost = 7; // throws
    // Makes the same throw up to seven times and tells whether the right side has lost all its
    // animals. The fixed seed leaves stage and angle as the differences between two calls.
    const auto wins = [&](uint32_t stage, float degrees) {
        Reset();
        const Util::RepeatableRandom chance(1);
        FormationData team = NewcomersTeam(1);
        // The level 1 above is just a start; this raises the team to the power of the stage.
        RaiseTo(team, TableStage::Instance()[stage]->need_power);
        BeginStage(static_cast<int>(stage), team);
        for (int thrown = 0; thrown < kMost && HasAnimals(false); ++thrown) {
            StepUntil(GameState::WaitingForLeftInput);
            // Done again before each throw, so that the enemy's blows between the throws never add
            // up and the cat stays able to throw.
            for (const Ref<ATKAndDamage>& part : Battle().Parts(true)) {
                part->Hp = 50000; // nothing but the drag decides
            }
            AttackManage& arm = AttackManage::Instance();
            arm.AnimalAttacker = Part(101000).GetNode();
            arm.InstantiteWeapon();
            arm.ReleaseStone(Rotate({ 1, 0 }, degrees));
            Step(1);
            // Waits until the throw has won or the turn has passed to the right. The enemy's turn
            // is then played by StepUntil() at the start of the next round.
            for (float time = 0; time < 60 && HasAnimals(false) && Battle().IsLeftToMove(); time += kFrame) {
                Step(kFrame);
            }
        }
        return !HasAnimals(false);
    };
    constexpr uint32_t kKnot = 7, kTopRope = 8;
    constexpr float kAtTheKnot = 32, kAtTheTopRope = 47;
    // Four fights make the cross check: each angle must win its own stage and fail at the other.
    EXPECT_TRUE(wins(kKnot, kAtTheKnot));
    EXPECT_FALSE(wins(kTopRope, kAtTheKnot));
    EXPECT_TRUE(wins(kTopRope, kAtTheTopRope));
    EXPECT_FALSE(wins(kKnot, kAtTheTopRope));
}

/// The cat cuts ropes: one throw must not win a stage, wherever it goes, for a team that has just the power for it.
TEST_F(Balance, NoStageFallsToTheFirstThrow)
{
    std::vector<uint32_t> stages { 1, 13, 16, 24, 26 };
    std::vector<int> angles { 38, 48, 64 }; // degrees; the last two lead to the top rope
    if (BalanceScore::OfAll()) {
        stages = Stages();
        // Replaces the sample by 41 angles, 20 to 60 degrees. The 64 of the sample is not among
        // them.
        angles.resize(41);
        std::iota(angles.begin(), angles.end(), 20);
    }
    for (const uint32_t stage : stages) {
        for (const int degrees : angles) {
            Reset();
            const Util::RepeatableRandom chance(1);
            FormationData team = NewcomersTeam(1);
            const int level = RaiseTo(team, TableStage::Instance()[stage]->need_power);
            // RaiseTo() returns the level it has reached for the team. If that is 1 the cat still
            // gets 2; from 2 on nothing changes.
            team.actorsDic.Get(1)->level = std::max(level, 2); // a lesson has raised the cat
            BeginStage(static_cast<int>(stage), team);
            StepUntil(GameState::WaitingForLeftInput);
            AttackManage& arm = AttackManage::Instance();
            arm.AnimalAttacker = Part(101000).GetNode();
            arm.InstantiteWeapon();
            arm.ReleaseStone(Rotate({ 1, 0 }, static_cast<float>(degrees)));
            // Not asserted, as a battle won by this throw need not reach the enemy's turn. The
            // next line then finds no animals and names stage and angle.
            StepUntil(GameState::WaitingForRightInput);
            EXPECT_TRUE(HasAnimals(false)) << stage << " at " << degrees;
        }
    }
}

}
