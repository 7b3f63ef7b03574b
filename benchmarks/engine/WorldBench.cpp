#include "engine/object/World.h"

#include <benchmark/benchmark.h>

namespace {

class Counter : public Component {
public:
    void OnFrame() override { ++frames; }
    int64_t frames = 0;
};

Routine SleepLong() { co_await Seconds(1e9f); }

/// A frame of the world with so many component steps in it; 5,000 have to stay below 0.3 ms.
void ComponentSteps(benchmark::State& state)
{
    for (int64_t i = 0; i < state.range(0); ++i) {
        Node::Make("Node").Add<Counter>();
    }
    World::Instance().RunFrame(0.001);
    for (auto _ : state) {
        World::Instance().RunFrame(0.001);
    }
    World::Instance().Reset();
}
BENCHMARK(ComponentSteps)->Arg(0)->Arg(5000)->Unit(benchmark::kMicrosecond);

/// Ten thousand of them cost a frame nothing.
void SleepingRoutines(benchmark::State& state)
{
    for (int64_t i = 0; i < state.range(0); ++i) {
        StartOnApp(&World::Instance(), SleepLong());
    }
    for (auto _ : state) {
        World::Instance().RunFrame(0.001);
    }
    World::Instance().Reset();
}
BENCHMARK(SleepingRoutines)->Arg(0)->Arg(10000)->Unit(benchmark::kMicrosecond);

}
