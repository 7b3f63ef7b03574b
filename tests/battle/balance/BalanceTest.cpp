#include "features/modes/TrialTowerManager.h"
#include "tables/modes/TrialTables.h"
#include "tests/battle/BattleFixture.h"
#include "tests/battle/balance/Marksman.h"

namespace {

/// Fights of a team that has just the power that the battle asks for. Whoever writes the tables has all of them fought,
/// each so many times:
///
///     BALANCE=20 ./test --gtest_filter='Balance*'
class Balance : public BattleFixture {
protected:
    /// What most players hang up, all of one level.
    static FormationData TeamOf(int power)
    {
        constexpr std::pair<int, int> kAnimals[]
            = { { 1, 10001 }, { 2, 10028 }, { 5, 10020 }, { 8, 10019 }, { 9, 10011 }, { 12, 10025 } };
        FormationData team = Formation();
        for (const auto& [place, type] : kAnimals) {
            team.actorsDic.Get(place)->typeId = type;
        }
        RaiseTo(team, power);
        return team;
    }
    static void Shoot()
    {
        AITacticManager& tactics = AITacticManager::Instance();
        tactics.ResetAttacker();
        if (const Maybe<Node> animal = tactics.Attacker()) {
            const Maybe<Node> aimed = tactics.AimTarget();
            ShootAt(*animal, aimed ? aimed : Util::GetTraget(*animal->Get<AnimalATKAndDamage>()));
        }
        tactics.ResetAttacker();
    }
    /// Until one side has lost its animals.
    void Fight(BalanceScore& score)
    {
        const auto alive = [](bool left) {
            return std::ranges::any_of(Battle().Animals(left),
                [](const Ref<Node>& animal) { return animal && animal->Get<ATKAndDamage>()->Hp > 0; });
        };
        for (float time = 0; time < 1200 && alive(true) && alive(false); time += kFrame) {
            if (Battle().GameState() == GameState::WaitingForLeftInput && Battle().IsLeftToMove()) {
                Shoot();
            }
            Step(kFrame);
        }
        score.Add(alive(true), Battle().Turns() / 2 + 1);
    }
    BalanceScore ClimbFloor(uint32_t floor)
    {
        BalanceScore score;
        for (int seed = 1; seed <= BalanceScore::Times(); ++seed) {
            Reset();
            const Util::RepeatableRandom chance(seed);
            const DataTrial& row = *TableTrial::Instance()[floor];
            GameConfige::_gameType = GameType::Stage_Trial_Tower;
            GameConfige::battleSpecialType = static_cast<BattleSpecialType>(static_cast<int>(row.special_rules.at(0)));
            GameConfige::battleSpecialParam = row.special_rules.at(1);
            TrialTowerManager::Instance().CurrentBatttleID = static_cast<int>(floor);
            BeginStage(0, TeamOf(row.power_value));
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
            BeginStage(static_cast<int>(stage), TeamOf(TableStage::Instance()[stage]->need_power));
            Fight(score);
        }
        return score;
    }
};

TEST_F(Balance, OfTheTower)
{
    const uint32_t last = BalanceScore::OfAll() ? static_cast<uint32_t>(TableTrial::Instance().Values().size()) : 13;
    for (uint32_t floor = BalanceScore::OfAll() ? 1 : last; floor <= last; ++floor) {
        ClimbFloor(floor).Judge(Format("floor {0}", floor));
    }
}

TEST_F(Balance, OfTheStages)
{
    for (uint32_t stage = BalanceScore::OfAll() ? 1 : 12; stage <= (BalanceScore::OfAll() ? 24u : 12u); ++stage) {
        if (TableStage::Instance()[stage]->type == static_cast<int>(GameType::Stage_tree)) {
            PlayStage(stage).Judge(Format("stage {0}", stage));
        }
    }
}

}
