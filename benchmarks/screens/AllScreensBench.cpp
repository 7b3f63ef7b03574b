/*
 * Opens each screen that can lie over the home screen, to find the slowest ones and the memory
 * that they and three battles take. AsVeteran runs the headless client and passes on a Walker that
 * has logged in. Between two screens ComeHome leads back to the home screen, so that each opening
 * starts from the same place. Times are those of this thread, taken by Timed around single frames
 * or a run of them.
 */
#include "app/MainScene.h"
#include "app/Options.h"
#include "app/Program.h"
#include "benchmarks/battle/PlayStage.h"
#include "engine/host/Engine.h"
#include "engine/object/Background.h"
#include "engine/object/World.h"
#include "engine/render/Device.h"
#include "engine/storage/Variables.h"
#include "tests/TempFolder.h"
#include "ui/framework/UIConfig.h"
#include "ui/framework/UIFactory.h"

#include <benchmark/benchmark.h>

namespace {

EUIResID TopScreen() { return UIFactory::Instance().GetFinalPushEUIResID(); }

void RunOneFrame() { Host::Instance().RunAhead(0.001f); }

// Works from a battle as well as from a screen: if the current scene isn't the main one, that is
// loaded first, and then whatever lies over the home screen is closed from the top.
void ComeHome(Walker& walker)
{
    walker.Await("the end of loading", [] { return !SceneLoadManager::Instance().IsLoading(); });
    if (!SceneLoadManager::Instance().GetCurrentScene<MainScene>()) {
        MakePtr<MainScene>(UIID_Begin)->Load();
        walker.Await("the home screen", [] { return TopScreen() == UIID_Main; });
    }
    // The stack's size bounds the loop, so it ends even if the home screen never comes to the top:
    // with four screens open there are at most four pops.
    for (size_t open = UIFactory::Instance().Stack().size(); open > 0 && TopScreen() != UIID_Main; --open) {
        UIFactory::Instance().PopTopUI();
    }
    walker.Pass(0.5f);
}

/// All that can lie over the home screen. Those that need a parameter show what they do without one.
std::vector<EUIResID> ScreensOverHome()
{
    constexpr EUIResID kOfOtherScenes[] = { UIID_Main, UIID_Login, UIID_Register, UIID_Loading, UIID_BattleMain,
        UIID_ResourceUpdateCabinet, UIID_StageAccount, UIID_Account };
    std::vector<EUIResID> screens;
    for (const EUIResID id : UIConfig::AllScreens()) {
        // A screen is taken only if the component table finds its class and the list above doesn't
        // name it.
        if (ComponentTable::Instance().Find(UIConfig::GetUIConfig(id)->screenClass)
            && std::ranges::count(kOfOtherScenes, id) == 0) {
            screens.push_back(id);
        }
    }
    return screens;
}

void AsVeteran(const std::function<void(Walker&)>& play)
{
    const TempFolder device;
    Options options;
    options.headless = true;
    // Both are set before the program starts, so that they are in place at the login.
    Variables::Set("account", "veteran");
    Variables::Set("entry_popups", "0");
    RunProgram(options, [&] {
        const Log::Sink sink = Log::SetSink([](auto...) { });
        Walker walker("");
        walker.LogIn();
        walker.Await("the home screen", [] { return TopScreen() == UIID_Main; });
        play(walker);
        Log::SetSink(sink);
    });
    ResetAllManagers();
    Variables::Reload();
}

/// Milliseconds of this thread.
template <class F> double Timed(F work)
{
    const double start = Machine::ThreadSeconds();
    work();
    return (Machine::ThreadSeconds() - start) * 1e3;
}

/// The busiest frame from the tap until the screen stands, with what the server has answered.
double OpeningTime(EUIResID screen)
{
    constexpr int kFramesOfOpening = 40;
    // The push and the first frame are timed as one, since both lie between the tap and the first
    // picture. With the loop below, 41 frames are looked at.
    double busiest = Timed([=] {
        UIFactory::Instance().PushGamePanel(screen);
        RunOneFrame();
    });
    for (int frame = 0; frame < kFramesOfOpening; ++frame) {
        busiest = std::max(busiest, Timed(RunOneFrame));
    }
    return busiest;
}

/// A screen opens within 50 ms, and again within 16 ms; an idle frame has 0.3 ms. The label names the worst.
void EveryScreen(benchmark::State& state)
{
    constexpr int kIdleFrames = 120, kNamed = 3;
    // Sorted with the greatest time first, so begin() is the worst screen: 12, 48 and 30 ms are
    // kept as 48, 30, 12. A multimap keeps screens with equal times apart.
    std::map<std::string, std::multimap<double, EUIResID, std::greater<>>> figures;
    AsVeteran([&](Walker& walker) {
        for (auto _ : state) {
            for (const EUIResID screen : ScreensOverHome()) {
                figures["first_ms"].emplace(OpeningTime(screen), screen);
                // Lets the opening come to rest, so that its last frames don't count as idle ones.
                walker.Pass(2);
                const double idle = Timed([] {
                    for (int frame = 0; frame < kIdleFrames; ++frame) {
                        RunOneFrame();
                    }
                });
                // The mean and not the busiest frame: 24 ms for all 120 frames give 0.2 ms.
                figures["idle_ms"].emplace(idle / kIdleFrames, screen);
                ComeHome(walker);
                figures["again_ms"].emplace(OpeningTime(screen), screen);
                ComeHome(walker);
            }
        }
    });
    std::string worst;
    for (const auto& [name, screens] : figures) {
        // Needs at least one screen measured, as begin() is read without a test.
        state.counters[name] = screens.begin()->first;
        worst += "\n    " + name;
        for (const auto& [time, screen] : screens | std::views::take(kNamed)) {
            worst += Format(" {0} {1:0.00}", UIConfig::ScreenName(screen), time);
        }
    }
    state.counters["screens"] = static_cast<double>(figures["first_ms"].size());
    state.SetLabel(worst);
}
BENCHMARK(EveryScreen)->Unit(benchmark::kMillisecond)->Iterations(1);

/// The whole program's, with real pictures: after every screen and three battles at most 500 MB, and no more after the
/// same again. Run it alone, or it counts what other benchmarks have left.
void PeakMemory(benchmark::State& state)
{
    constexpr int kFramesBetweenPictures = 90; // drawing in software is slow
    // Neither is set back between rounds. The second round's figure is therefore never below the
    // first's, and an equal one means that the repetition needed no more memory.
    int peak = 0, frames = 0;
    const auto draw = [&] {
        DrawFrame();
        // Stands between two drawings so that background work begun by the first is finished for
        // the second, and the memory is read with its results in place.
        Background::Finish();
        DrawFrame();
        peak = std::max(peak, Machine::UsedMegabytes());
    };
    AsVeteran([&](Walker& walker) {
        Device::Use(MakeMemoryDevice(1280, 720));
        // The world's own drawing is switched off, so frames in between cost no software drawing
        // and only `draw` makes pictures.
        World::Instance().SetDrawing([] { });
        for (auto _ : state) {
            for (const char* round : { "first_round_MB", "second_round_MB" }) {
                for (const EUIResID screen : ScreensOverHome()) {
                    UIFactory::Instance().PushGamePanel(screen);
                    walker.Pass(1);
                    draw();
                    ComeHome(walker);
                }
                for (const int stage : { 4, 14, 24 }) {
                    // Draws at frames 90, 180 and so on, with the count running on from stage to
                    // stage. void() only gives the other branch the same type as draw().
                    PlayStage(walker, stage, [&] { ++frames % kFramesBetweenPictures == 0 ? draw() : void(); });
                }
                ComeHome(walker);
                state.counters[round] = peak;
            }
        }
    });
    Device::Use(nullptr);
}
BENCHMARK(PeakMemory)->Unit(benchmark::kMillisecond)->Iterations(1);

}
