/*
 * Measures the room screen for a player who owns everything: its first opening, and frames with a
 * finger moving on its list. WithEverythingOwned starts the headless client, logs in, fills
 * PlayerData and hands over to the callback, which must finish its measuring before it returns,
 * because the program ends with it.
 */
#include "app/Options.h"
#include "app/Program.h"
#include "app/selfplay/Walker.h"
#include "core/player/GoodData.h"
#include "core/player/PlayerData.h"
#include "engine/host/Host.h"
#include "engine/host/Machine.h"
#include "engine/input/Input.h"
#include "engine/storage/Variables.h"
#include "engine/widget/Interface.h"
#include "tables/room/ItemTables.h"
#include "tables/room/UnitTables.h"
#include "tests/TempFolder.h"
#include "ui/framework/UIFactory.h"

#include <benchmark/benchmark.h>

namespace {

// 0.0165 s, just short of the 0.0167 s of a frame at 60 a second.
void RunRoomFrame() { Host::Instance().RunAhead(0.99f / 60); }

/// Every unit, and 2,000 pieces of equipment.
void OwnEverything(PlayerData& player)
{
    constexpr size_t kGoods = 2000;
    constexpr int kLevel = 20, kStock = 100, kFirstUid = 100'000, kEquipment = 27, kFirstHero = 20000;
    // Every number in the range is tried in both tables, and those that a table doesn't know are
    // passed over.
    for (int type = 10000; type < kFirstHero; ++type) {
        if (TableAnimals::Instance()[type]) {
            player.UpdateActor(type, kLevel, 0, kStock, "", "", 0, 0, "", 0, 0);
        }
        if (TableBoards::Instance()[type]) {
            player.UpdateBoard(type, kLevel, 0, kStock, "", "");
        }
    }
    const auto items = TableItem::Instance().Values();
    // Goes round the item table until the list is full: with 300 kinds of equipment the 2,000
    // pieces take seven rounds. Pieces that the player already has count too. The table must hold
    // at least one piece of equipment, or the loop never ends.
    for (size_t i = 0; player.goodList.size() < kGoods; ++i) {
        if (const DataItem& item = items[i % items.size()]; item.itemtype == kEquipment) {
            const auto piece = MakePtr<GoodData>();
            // Made from the running index and not from the item, so two pieces of the same item
            // still get different uids.
            piece->uid = kFirstUid + static_cast<int>(i);
            piece->itemId = static_cast<int>(item.id);
            piece->count = 1;
            player.goodList.push_back(piece);
        }
    }
    player.PrepareGoodDataList();
}

void WithEverythingOwned(const std::function<void(Walker&)>& measure)
{
    const TempFolder device;
    Options options;
    options.headless = true;
    RunProgram(options, [&] {
        Walker walker("");
        walker.LogIn();
        walker.Await("the home screen", [] { return UIFactory::Instance().GetFinalPushEUIResID() == UIID_Main; });
        OwnEverything(PlayerData::Instance());
        // Gives the client time to settle after the sudden riches, before the measuring begins.
        walker.Pass(3);
        measure(walker);
    });
    ResetAllManagers();
    Variables::Reload();
}

/// Its first opening up to the first drawn frame. It has 50 ms.
void OpenRoom(benchmark::State& state)
{
    WithEverythingOwned([&](Walker&) {
        for (auto _ : state) {
            UIFactory::Instance().PushGamePanel(UIID_MyRoomNew);
            RunRoomFrame();
        }
    });
}
// One iteration only, as a second one would no longer be the first opening.
BENCHMARK(OpenRoom)->Unit(benchmark::kMillisecond)->Iterations(1);

/// A finger goes to and fro from a cell of the list: sideways it drags the unit, upward it scrolls. No frame may take
/// over 2 ms.
void RoomFingerFrame(benchmark::State& state)
{
    constexpr Vec2 kCell { 133, 30 };
    constexpr float kSpeed = 0.05f; // radians a frame
    const Vec2 reach = state.range(0) ? Vec2 { 0, 300 } : Vec2 { -600, 0 };
    WithEverythingOwned([&](Walker& walker) {
        UIFactory::Instance().PushGamePanel(UIID_MyRoomNew);
        walker.Pass(2);
        Input::FingerDown(0, Interface::ToScreen(kCell));
        float phase = 0;
        double longest = 0;
        for (auto _ : state) {
            const double start = Machine::ThreadSeconds();
            // The share of `reach` swings between 0 and 1 and is back at 0 after about 63 frames
            // (pi / 0.05). At a phase of pi / 6 it is 0.5, which puts a sideways finger 300 to the
            // left of the cell.
            Input::FingerMove(0, Interface::ToScreen(kCell + reach * std::abs(std::sin(phase += kSpeed))));
            RunRoomFrame();
            // The longest frame is kept separately because the benchmark's own figure is an
            // average, in which one slow frame would vanish.
            longest = std::max(longest, Machine::ThreadSeconds() - start);
        }
        state.counters["longest_ms"] = longest * 1e3;
        Input::CancelFingers();
    });
}
BENCHMARK(RoomFingerFrame)->ArgName("scrolling")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->Iterations(600);

}
