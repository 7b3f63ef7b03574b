/*
 * Measures battles at two levels: the simulation alone, fought to its end, and the whole client,
 * run through RunProgram with a Walker that logs in and then plays inside the callback. The
 * simulation benchmarks report simulated seconds per measured second. The client ones gather the
 * thread time of each frame or the peak of picture bytes, and reset managers and variables once
 * the program has returned, before another benchmark runs in the same process.
 */
#include "app/Options.h"
#include "app/Program.h"
#include "app/SceneLoadManager.h"
#include "app/selfplay/Walker.h"
#include "benchmarks/battle/PlayStage.h"
#include "engine/host/Host.h"
#include "engine/host/Machine.h"
#include "engine/render/Pictures.h"
#include "engine/widget/Interface.h"
#include "tests/battle/weapons/RandomBattle.h"
#include "tests/battle/weapons/Throwing.h"
#include "ui/framework/UIFactory.h"
#include "util/Random.h"
#include "util/battle/BattleStart.h"

#include <benchmark/benchmark.h>
#include <ctime>
#include <numeric>

namespace {

/// Six against six, both sides shooting by themselves, without a screen.
void WholeBattle(benchmark::State& state)
{
    // Log messages are dropped while the battles run, so that writing them doesn't count in the
    // time. The former sink goes back at the end.
    const Log::Sink sink = Log::SetSink([](auto...) { });
    HeadlessBattle game;
    const Util::RepeatableRandom chance(1);
    double played = 0;
    for (auto _ : state) {
        state.PauseTiming();
        game.Reset();
        state.ResumeTiming();
        game.Begin(HeadlessBattle::Formation());
        if (!game.PlayToEnd([&] { played += HeadlessBattle::kFrame; })) {
            state.SkipWithError("The battle didn't end");
        }
    }
    // kIsRate divides the sum by the measured time: 120 simulated seconds in 2 measured ones show
    // as 60. The resets don't count, as the timer is paused for them.
    state.counters["simulated_s_per_s"] = benchmark::Counter(played, benchmark::Counter::kIsRate);
    Log::SetSink(sink);
}
BENCHMARK(WholeBattle)->Unit(benchmark::kMillisecond)->Iterations(3);

/// The same between any animals and boards, with a prop for every throw.
void RandomBattles(benchmark::State& state)
{
    const Log::Sink sink = Log::SetSink([](auto...) { });
    RandomBattle game;
    double played = 0;
    int seed = 0;
    for (auto _ : state) {
        state.PauseTiming();
        game.Reset();
        state.ResumeTiming();
        // The seed goes up before each battle, so the ten iterations play seeds 1 to 10, and every
        // run of the benchmark plays the same ones.
        if (!game.Play(++seed, [&] { played += HeadlessBattle::kFrame; })) {
            state.SkipWithError("The battle didn't end");
        }
    }
    state.counters["simulated_s_per_s"] = benchmark::Counter(played, benchmark::Counter::kIsRate);
    Log::SetSink(sink);
}
BENCHMARK(RandomBattles)->Unit(benchmark::kMillisecond)->Iterations(10);

/// What each frame takes while a barrage flies and a rain of meteors falls.
std::vector<double> PlayFireworks(Walker& walker, int stage)
{
    Util::LoadPVEBattleScene(stage);
    walker.Await("the first turn", [] {
        // Loading is asked about first: GameManager::Instance() is a pointer and isn't followed
        // before the scene stands.
        return !SceneLoadManager::Instance().IsLoading()
            && GameManager::Instance()->GameState() == GameState::WaitingForLeftInput;
    });
    const Util::RepeatableRandom chance(1);
    GameManager& battle = *GameManager::Instance();
    AnimalATKAndDamage& thrower = *battle.Animals(true).front()->Get<AnimalATKAndDamage>();
    thrower.AddContinueDamage({ ._buffType = BuffType::弹幕, ._damage = 5, ._damageCounts = 2 });
    Throwing::ThrowAt(thrower, battle.Animals(false).back()->Get<ATKAndDamage>()->GetBodyTrans().WorldPosition());
    // This has to follow the throw, since the prop goes to the weapon that is current by then.
    battle.CurrentWeapon()->Get<Weapon>()->OnGetProp(PropType::流星火雨, true, 5);
    std::vector<double> frames;
    // Frames count only while a weapon is in the list; waiting for the next turn would pull the
    // median down.
    while (!battle.weaponList.empty() && !battle.IsOver()) {
        const double start = Machine::ThreadSeconds();
        Host::Instance().RunAhead(0.001f); // one frame
        frames.push_back(Machine::ThreadSeconds() - start);
    }
    return frames;
}

/// The whole client against the stand-in, in its first battle after the start: screen, faces, bars and effects, with
/// all the geometry that SDL would be handed.
void BattleFrames(benchmark::State& state, std::vector<double> (*play)(Walker&, int))
{
    constexpr int kSixAgainstSix = 24;
    const TempFolder device;
    Options options;
    options.headless = true;
    // Declared outside the callback because the figures are worked out after RunProgram has
    // returned. Each iteration overwrites it, which loses nothing with a single iteration.
    std::vector<double> frames;
    RunProgram(options, [&] {
        Walker walker("");
        walker.LogIn();
        walker.Await("the home screen", [] { return UIFactory::Instance().GetFinalPushEUIResID() == UIID_Main; });
        walker.Pass(2);
        for (auto _ : state) {
            frames = play(walker, kSixAgainstSix);
        }
    });
    ResetAllManagers();
    Variables::Reload();
    // A frame stands for 1 / FrameRate simulated seconds. At 60 a second, 600 frames are 10 s; if
    // they took 2 s of thread time, the counter shows 5.
    state.counters["simulated_s_per_s"]
        = static_cast<double>(frames.size()) / Host::Instance().FrameRate() / std::reduce(frames.begin(), frames.end());
    std::ranges::sort(frames);
    // Relies on the sorting above: of 101 frames this is index 50, and the last is the dearest.
    // `play` must have returned at least one frame.
    state.counters["median_frame_ms"] = frames[frames.size() / 2] * 1000;
    state.counters["busiest_frame_ms"] = frames.back() * 1000;
}
// PlayStage has a third parameter, and a default argument isn't part of a function's type, so the
// lambda is what fits it to the pointer with two.
BENCHMARK_CAPTURE(BattleFrames, WholeStage, [](Walker& walker, int stage) { return PlayStage(walker, stage); })
    ->Unit(benchmark::kMillisecond)
    ->Iterations(1);
BENCHMARK_CAPTURE(BattleFrames, RainAndBarrage, PlayFireworks)->Unit(benchmark::kMillisecond)->Iterations(1);

/// The most that pictures take on the way through three battles, of which the last is on a larger display.
void PictureMemory(benchmark::State& state)
{
    constexpr double kMegabyte = 1 << 20;
    const TempFolder device;
    Options options;
    options.headless = true;
    size_t peak = 0;
    // PlayStage calls this after each frame. The peak is never set back, so the 1080p figure can't
    // be lower than the 720p one, which is why the latter is stored before the display grows.
    const auto note = [&] { peak = std::max(peak, Pictures::Instance().Bytes()); };
    RunProgram(options, [&] {
        Walker walker("");
        walker.LogIn();
        walker.Await("the home screen", [] { return UIFactory::Instance().GetFinalPushEUIResID() == UIID_Main; });
        for (auto _ : state) {
            PlayStage(walker, 1, note);
            PlayStage(walker, 2, note);
            state.counters["peak_720p_MB"] = static_cast<double>(peak) / kMegabyte;
            Interface::SetScreen({ 1920, 1080 });
            PlayStage(walker, 3, note);
            state.counters["peak_1080p_MB"] = static_cast<double>(peak) / kMegabyte;
            state.counters["budget_1080p_MB"] = static_cast<double>(Pictures::Instance().Budget()) / kMegabyte;
        }
    });
    Interface::SetScreen({ 1280, 720 });
    ResetAllManagers();
    Variables::Reload();
}
BENCHMARK(PictureMemory)->Unit(benchmark::kMillisecond)->Iterations(1);

}
