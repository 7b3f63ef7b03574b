#include "app/Options.h"
#include "app/Program.h"
#include "app/selfplay/Walker.h"
#include "core/player/PlayerLevel.h"
#include "engine/host/Host.h"
#include "engine/render/Device.h"
#include "engine/storage/Variables.h"
#include "tests/TempFolder.h"
#include "ui/framework/UIFactory.h"

#include <benchmark/benchmark.h>

namespace {

constexpr int kFrameRate = 60;

bool AtHome() { return UIFactory::Instance().GetFinalPushEUIResID() == UIID_Main; }

/// A frame of the whole client at home, with the buttons of a level and all the geometry that SDL would be handed; on
/// average over a minute with its ticks. It has 0.3 ms.
void IdleHomeFrame(benchmark::State& state)
{
    const TempFolder device;
    Options options;
    options.headless = true;
    RunProgram(options, [&] {
        Walker walker("");
        walker.LogIn();
        walker.Await("the home screen", AtHome);
        PlayerLevel::Instance().Level = static_cast<int>(state.range(0));
        UIFactory::Instance().PushGamePanel(UIID_Main);
        walker.Pass(3); // until everything has popped up
        for (auto _ : state) {
            Host::Instance().RunAhead(0.99f / kFrameRate);
        }
        state.counters["triangles"] = Device::Instance().Triangles();
        if (!AtHome()) {
            state.SkipWithError("the client has left the home screen");
        }
    });
    ResetAllManagers();
    Variables::Reload();
}
BENCHMARK(IdleHomeFrame)->ArgName("level")->Arg(1)->Arg(40)->Unit(benchmark::kMillisecond)->Iterations(60 * kFrameRate);

}
