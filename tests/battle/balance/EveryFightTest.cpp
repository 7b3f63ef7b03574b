/*
 * Draws fights at random from a seed, lets both sides shoot by themselves and checks that each
 * fight either ends or keeps changing turns. The seed picks the mode and feeds the random numbers
 * for teams, rules and buffs, so a failing fight can be repeated by its seed alone. Play() begins
 * the fight, then steps it frame by frame, answers the match clock where there is one, and reports
 * a turn that lasts too long.
 */
#include "battle/ai/LocalAIManager.h"
#include "features/modes/RescueModeManager.h"
#include "features/modes/TrialTowerManager.h"
#include "tables/battle/AIFormationTables.h"
#include "tables/modes/RescueTables.h"
#include "tables/modes/TrialTables.h"
#include "tests/battle/weapons/RandomBattle.h"

#include <gtest/gtest.h>

namespace {

int Setting(const char* name, int usual) { return std::getenv(name) ? NumberOr(std::getenv(name)) : usual; }

/// A fight whose mode, teams, rules and buffs are drawn. Both sides shoot by themselves.
class AnyFight : public RandomBattle {
public:
    explicit AnyFight(int seed)
        : _seed(seed)
        , _random(seed)
    {
    }

    /// What is wrong with its end; empty when it has come by itself.
    std::string Play()
    {
        constexpr float kLongestTurn = 120, kLongest = 3600;
        const Util::RepeatableRandom chance(_seed);
        // The remainder of the seed picks the mode, so five seeds in a row meet each of them once:
        // 5 is a stage of the map, 1 the tower, 2 a rescue.
        static constexpr void (AnyFight::* kModes[])() = { &AnyFight::BeginOnMap, &AnyFight::Climb, &AnyFight::Rescue,
            &AnyFight::TakeChallenge, &AnyFight::Brawl };
        (this->*kModes[static_cast<size_t>(_seed) % std::size(kModes)])();
        Battle().isTuoGuan = true;
        // Read after the fight has begun, since Climb() sets it. If it changes later the tower has
        // moved on, which counts as an end like IsOver().
        const int floor = TrialTowerManager::Instance().CurrentBatttleID;
        int turn = 0;
        float turnTime = 0;
        for (float time = 0; time < kLongest; time += kFrame) {
            if (Battle().IsOver() || TrialTowerManager::Instance().CurrentBatttleID != floor) {
                return {};
            }
            // Adds a frame while the turn number stays the same and starts from 0 when it has
            // changed. exchange() returns the old number and stores the new one in the same step.
            turnTime = std::exchange(turn, Battle().Turns()) == Battle().Turns() ? turnTime + kFrame : 0;
            if (turnTime > kLongestTurn) {
                return Format("{0}: stands still in turn {1}, state {2}", _name, turn, Battle().GameState());
            }
            Step(kFrame);
            AnswerClock();
        }
        return {}; // they heal each other's blows, or throw past each other; but the turns go on
    }

private:
    // AnyRow() uses the result as an index, so the count is the number of choices and must not be
    // 0.
    int Draw(size_t count) { return _random.Next(0, static_cast<int>(count)); }
    // Returns the row by value, which matters for callers that pass a temporary list such as
    // Stages(true): a reference into it would be left dangling.
    auto AnyRow(const auto& rows) { return rows[static_cast<size_t>(Draw(rows.size()))]; }
    /// Units that nobody would put together, or a team of the program's.
    FormationData AnyTeam()
    {
        if (Draw(2) == 0) {
            return AnyFormation(_random);
        }
        FormationData team = *Util::GetJosnToFormationData(AnyRow(TablePvPAI::Instance().Values()).formation);
        for (const auto& [place, animal] : team.actorsDic) {
            // Each animal of a ready-made team gets its own star, drawn with six choices.
            animal->star = Draw(6);
        }
        return team;
    }
    std::vector<DataStage> Stages(bool ofMap) const
    {
        std::vector<DataStage> stages;
        for (const DataStage& row : TableStage::Instance().Values()) {
            const auto type = static_cast<GameType>(row.type);
            const bool onMap = row.chapter > 0 && row.stageType == 1;
            // For the map this takes tree and balloon rows; for challenges, only the balloon rows
            // that are not on it.
            if (onMap == ofMap && (type == GameType::Stage_balloon || (ofMap && type == GameType::Stage_tree))) {
                stages.push_back(row);
            }
        }
        return stages;
    }

    void BeginOnMap()
    {
        const DataStage stage = AnyRow(Stages(true));
        _name = Format("stage {0}", stage.id);
        GameConfige::_gameType = static_cast<GameType>(stage.type);
        BeginStage(static_cast<int>(stage.id), AnyTeam(), stage.analysisStageID);
    }
    void TakeChallenge()
    {
        const DataStage stage = AnyRow(Stages(false));
        _name = Format("challenge {0}", stage.id);
        GameConfige::_gameType = GameType::Stage_Daily;
        BeginStage(static_cast<int>(stage.id), AnyTeam(), stage.analysisStageID);
    }
    void Climb()
    {
        const DataTrial floor = AnyRow(TableTrial::Instance().Values());
        _name = Format("floor {0}", floor.id);
        GameConfige::_gameType = GameType::Stage_Trial_Tower;
        GameConfige::battleSpecialType = static_cast<BattleSpecialType>(static_cast<int>(floor.special_rules.at(0)));
        GameConfige::battleSpecialParam = floor.special_rules.at(1);
        TrialTowerManager::Instance().CurrentBatttleID = static_cast<int>(floor.id);
        BeginStage(0, AnyTeam());
    }
    /// With each buff in turn, and any other.
    void Rescue()
    {
        const auto buffs = TableRescueBuff::Instance().Values();
        // Rescues fall on seeds 2, 7, 12 and so on. Dividing by 5 turns these into 0, 1, 2, so
        // successive rescues go through the buffs one after the other. A change in the number of
        // modes has to change this 5 too.
        const int first = buffs[static_cast<size_t>(_seed) / 5 % buffs.size()].buffId;
        const int second = AnyRow(buffs).buffId;
        _name = Format("rescue with {0} and {1}", first, second);
        RescueModeManager::Instance().buffList = { first, second };
        GameConfige::_gameType = GameType::Stage_Rescue;
        PlayerData::Instance().enemyFormation = MakePtr<FormationData>(AnyTeam());
        BeginStage(0, AnyTeam());
    }
    void Brawl()
    {
        const int rule = AnyRow(TableBananaMode::Instance().Values()).typeid_;
        _name = Format("brawl of rule {0}", rule);
        GameConfige::_gameType = GameType::Arcade;
        GameConfige::_isPlayWithAI = true;
        GameConfige::_isPlayWithAIAtLeft = Draw(2) == 0;
        GameConfige::_specialTypeList = { static_cast<SpecialGameType>(rule) };
        // The enemy's team has to be stored before BeginStage(), which is handed only the player's
        // own.
        PlayerData::Instance().enemyFormation = MakePtr<FormationData>(AnyTeam());
        BeginStage(0, AnyTeam());
    }
    /// A match asks the server for each throw and turn.
    void AnswerClock()
    {
        if (!GameManager::HasClock()) {
            return;
        }
        // Can only set the flag, never clear it, so it is harmless to run in each frame.
        Battle()._canStartGame |= Battle().GameState() == GameState::WaitingForEmReady;
        for (const int question : { ILocalAI::SwitchTurn, ILocalAI::LetAIAttack, ILocalAI::SwitchTurnByCountdown }) {
            LocalAIManager::getInstance().onReceivePackage(question);
        }
    }

    int _seed;
    SeededRandom _random;
    std::string _name;
};

/// Whoever changes what happens in a turn has many of them fought:
///
///     FIGHTS=1000 SEED=1 tools/quick-test 'EveryFight*'
TEST(EveryFight, EndsByItself)
{
    const int first = Setting("SEED", 1);
    // The seeds follow one another from SEED on, so SEED=7 with FIGHTS=1 repeats just the fight
    // that failed as 7.
    for (int seed = first; seed < first + Setting("FIGHTS", 5); ++seed) {
        EXPECT_EQ(AnyFight(seed).Play(), "") << "SEED=" << seed;
    }
}

}
