#include "tests/battle/HeadlessBattle.h"

#include <benchmark/benchmark.h>
#include <ctime>

namespace {

double Now() { return static_cast<double>(std::clock()) / CLOCKS_PER_SEC; } // of the processor

/// Knocks out an animal of one side. The longest battle has one such hit in a turn.
void Hit(bool left)
{
    for (const Ref<Node>& animal : NodeList(HeadlessBattle::Battle().Animals(left))) {
        ATKAndDamage& atk = *animal->Get<ATKAndDamage>();
        if (atk.Hp > 0) {
            atk.TakeDamage(DamageInfo::Direct(atk.Hp), DamageType::石头, true, false);
            return;
        }
    }
}

/// A stage from its first turn to its result. Nothing is drawn.
void WholeBattle(benchmark::State& state)
{
    HeadlessBattle game;
    double busiest = 0;
    double played = 0;
    for (auto _ : state) {
        state.PauseTiming();
        game.Reset();
        game.Begin(HeadlessBattle::Formation());
        state.ResumeTiming();
        GameManager& battle = HeadlessBattle::Battle();
        int turn = battle.Turns();
        while (battle.GameState() != GameState::Victory && battle.GameState() != GameState::GameOver) {
            const double start = Now();
            game.Step(HeadlessBattle::kFrame);
            busiest = std::max(busiest, Now() - start);
            played += HeadlessBattle::kFrame;
            if (battle.Turns() != turn) {
                turn = battle.Turns();
                Hit(turn % 2 == 0);
            }
        }
    }
    state.counters["simulated_s_per_s"] = benchmark::Counter(played, benchmark::Counter::kIsRate);
    state.counters["busiest_frame_ms"] = busiest * 1000;
}
BENCHMARK(WholeBattle)->Unit(benchmark::kMillisecond)->Iterations(2);

}
