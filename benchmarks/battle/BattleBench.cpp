#include "tests/battle/HeadlessBattle.h"

#include <benchmark/benchmark.h>
#include <chrono>

namespace {

double Now() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

/// A stage in which every turn breaks a rope or an animal, from the set-up to the result.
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
                for (const bool left : { true, false }) {
                    const Ref<Node> last = battle.Animals(left).empty() ? Ref<Node>() : battle.Animals(left).back();
                    if (last && turn % 2 == left) {
                        ATKAndDamage& atk = *last->Get<ATKAndDamage>();
                        atk.TakeDamage(DamageInfo::Direct(atk.Hp), DamageType::石头, true, false);
                    }
                }
            }
        }
    }
    state.counters["simulated_s_per_s"] = benchmark::Counter(played, benchmark::Counter::kIsRate);
    state.counters["busiest_frame_ms"] = busiest * 1000;
}
BENCHMARK(WholeBattle)->Unit(benchmark::kMillisecond)->Iterations(3);

}
