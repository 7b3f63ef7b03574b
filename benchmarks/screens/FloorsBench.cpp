/*
 * Times two kinds of work at home with the account `veteran`: a red dot pass, step by step, and
 * frames in which a list scrolls. AsVeteranAtHome stores the account, starts the headless program,
 * waits for the home screen and calls the measuring code there. Once the program has returned, it
 * resets the managers and reloads the variables.
 */
#include "app/Options.h"
#include "app/Program.h"
#include "app/selfplay/Walker.h"
#include "engine/controls/ScrollView.h"
#include "engine/host/Host.h"
#include "engine/storage/Variables.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Label.h"
#include "features/home/NoticeManager.h"
#include "features/home/NoticePass.h"
#include "tests/TempFolder.h"
#include "ui/framework/UIFactory.h"
#include "ui/lists/CScrollView.h"
#include "util/DataCache.h"

#include <benchmark/benchmark.h>

namespace {

void AsVeteranAtHome(const std::function<void()>& measure)
{
    const TempFolder device;
    Options options;
    options.headless = true;
    // Set before RunProgram, so that the account is in place when the walker logs in.
    Variables::Set("account", "veteran");
    RunProgram(options, [&] {
        Walker walker("");
        walker.LogIn();
        walker.Await("the home screen", [] { return UIFactory::Instance().GetFinalPushEUIResID() == UIID_Main; });
        walker.Pass(3);
        measure();
    });
    ResetAllManagers();
    Variables::Reload();
}

/// A whole pass, with nothing cached. Each step has a frame of its own, and the slowest has 1 ms.
void RedDotPass(benchmark::State& state)
{
    using Milliseconds = std::chrono::duration<double, std::milli>;
    AsVeteranAtHome([&] {
        std::array<Milliseconds, NoticePass::kSteps> spent {};
        for (auto _ : state) {
            // Reset in each round, or a later pass could find values that an earlier one left
            // behind.
            DataCache::Reset();
            NoticePass pass(NoticeManager::Instance());
            for (int step = 0; step < NoticePass::kSteps; ++step) {
                const auto start = std::chrono::steady_clock::now();
                pass.Run(step);
                spent[step] += std::chrono::steady_clock::now() - start;
            }
        }
        // The mean of the step with the largest sum, not the worst single run: 199 rounds of 0.2
        // ms and one of 40 ms give 79.8 / 200 = 0.399 ms.
        state.counters["slowest_step_ms"] = std::ranges::max(spent).count() / static_cast<double>(state.iterations());
    });
}
BENCHMARK(RedDotPass)->Unit(benchmark::kMillisecond)->Iterations(200);

/// A frame while a recycling list rolls to and fro. With 2000 rows it may cost 1.5 times what it does with 50.
void ScrollingList(benchmark::State& state)
{
    constexpr int kFramesEachWay = 100;
    constexpr float kStep = 40;
    AsVeteranAtHome([&] {
        Node& view = Node::Make("view", &Interface::Root());
        DepthGroup& group = view.Add<DepthGroup>();
        group.SetClips(true);
        group.SetClip({}, { 400, 500 });
        ScrollView& scroll = view.Add<ScrollView>();
        CScrollView::Setup setup;
        setup.Prefab = Node::Make("row", &view).Add<Label>().GetNode();
        setup.Size = { 400, 100 };
        setup.Limit = 1;
        const auto fill = [](int index, Node& row) { row.Get<Label>()->SetText(std::to_string(index)); };
        CScrollView::ILAddComponent(view, setup).SetTotalCount(static_cast<int>(state.range(0)), fill, true);
        int frame = 0;
        for (auto _ : state) {
            // Integer division makes frames 0 to 99 go forward and 100 to 199 back, so the list
            // travels 4,000 each way, ten times there and back in 2,000 frames. Fifty rows of 100
            // are 5,000 high and the clip shows 500, which leaves 4,500 to roll: the short list
            // does not hit its end either.
            scroll.MoveRelative({ 0, frame++ / kFramesEachWay % 2 == 0 ? kStep : -kStep });
            Host::Instance().RunAhead(0.99f / 60);
        }
    });
}
BENCHMARK(ScrollingList)->ArgName("rows")->Arg(50)->Arg(2000)->Unit(benchmark::kMillisecond)->Iterations(2000);

}
