/*
 * Times the bag while it holds 2,000 pieces of equipment: opening its panel, and scrolling its
 * list. Both benchmarks hand their loop to WithFullBag, which starts the headless program, logs
 * in, fills the bag, opens the panel once and then calls the loop. The loop thus runs inside
 * RunProgram, and the managers are reset after RunProgram has returned.
 */
#include "app/Options.h"
#include "app/Program.h"
#include "app/selfplay/Walker.h"
#include "core/player/GoodData.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerLevel.h"
#include "engine/controls/ScrollView.h"
#include "engine/host/Host.h"
#include "engine/storage/Variables.h"
#include "engine/widget/Interface.h"
#include "tests/TempFolder.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/View.h"

#include <benchmark/benchmark.h>

namespace {

constexpr float kBagFrame = 0.99f / 60; // seconds

/// At home with 2,000 pieces of equipment, after the bag has been opened once.
void WithFullBag(const std::function<void()>& work)
{
    constexpr int kGoods = 2000, kFirstItem = 16101, kParts = 8, kQualities = 7;
    const TempFolder device;
    Options options;
    options.headless = true;
    RunProgram(options, [&] {
        Walker walker("");
        walker.LogIn();
        walker.Await("the home screen", [] { return UIFactory::Instance().GetFinalPushEUIResID() == UIID_Main; });
        for (int i = 0; i < kGoods; ++i) {
            auto good = MakePtr<GoodData>();
            good->uid = kGoods + i;
            // Part and quality vary together: i = 9 gives 16101 + 1 + 200 = 16302. As 8 and 7
            // share no divisor, 56 different items come before the first one repeats.
            good->itemId = kFirstItem + i % kParts + i % kQualities * 100;
            good->count = 1;
            good->strongLevel = i % 30;
            PlayerBag::Instance().goodList.push_back(good);
        }
        PlayerBag::Instance().OwnEquipmentGrid = kGoods;
        PlayerLevel::Instance().Level = 60;
        UIFactory::Instance().PushGamePanel(PackView);
        walker.Pass(1);
        work();
    });
    ResetAllManagers();
    Variables::Reload();
}

/// Up to the end of its first frame. It has 50 ms.
void OpenFullBag(benchmark::State& state)
{
    WithFullBag([&] {
        for (auto _ : state) {
            // The panel is open whenever an iteration begins, left so by WithFullBag or by the
            // round before. Closing it and the half second after that stay out of the measured
            // time.
            state.PauseTiming();
            UIFactory::Instance().PopGamePanel(PackView);
            Host::Instance().RunAhead(0.5f);
            state.ResumeTiming();
            UIFactory::Instance().PushGamePanel(PackView);
            Host::Instance().RunAhead(kBagFrame);
        }
    });
}
BENCHMARK(OpenFullBag)->Unit(benchmark::kMillisecond)->Iterations(20);

/// Each frame brings a new line of cells into view. It has 2 ms.
void ScrollFullBag(benchmark::State& state)
{
    constexpr float kLine = 124;
    WithFullBag([&] {
        const Ref<ScrollView> list = *View(Interface::Root())["ItemsPanle"]["Scrollview"].Get<ScrollView>();
        for (auto _ : state) {
            // The list does not turn back: 300 iterations ask for 37,200 in all, so with a smaller
            // kGoods it may reach its end before the loop is done.
            list->MoveRelative({ 0, kLine });
            Host::Instance().RunAhead(kBagFrame);
        }
    });
}
BENCHMARK(ScrollFullBag)->Unit(benchmark::kMillisecond)->Iterations(300);

}
