/*
 * Keeps the clock, battery and delay display current while a live battle is the topmost screen.
 * Tick does the periodic work and OnFrame only the showing and hiding. Each visible Tick starts a
 * ping routine, which later adds its result to pingQueue; the text shows the average of what has
 * arrived so far.
 */
#include "screens/tips/BattleStatusBar.h"

#include "app/BattleScene.h"
#include "app/SceneLoadManager.h"
#include "engine/storage/Variables.h"
#include "engine/web/Ping.h"
#include "engine/widget/Sprite.h"
#include "screens/tips/UI_Tips.h"
#include "settings/GameConfige.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/Boxes.h"
#include "util/Device.h"

#include <numeric>

namespace {

bool IsFightOnTop()
{
    return SceneLoadManager::Instance().GetCurrentScene<BattleScene>() != nullptr && !GameConfige::isReplay()
        && UIFactory::Instance().GetFinalPushEUIResID() == UIID_BattleMain;
}

}

/// It leaves at once with the fight, not a second later.
void BattleStatusBar::OnFrame() { GetNode().SetActive(IsFightOnTop()); }

void BattleStatusBar::Tick()
{
    GetNode().SetActive(IsFightOnTop());
    // Outside a fight nothing below runs, so no pings are sent and the battery countdown stands
    // still.
    if (!GetNode().Active()) {
        return;
    }
    SetText("LB_Time", DateTime::LocalNow().ToString("HH:mm"));
    RefreshBattery();
    StartOnApp(this, tryPingEverySec());
    const int ping = getAvaagePing();
    const std::string_view format = ping < 100 ? "[83FF6C]{0} ms[-]"
        : ping < 500                           ? "[FDEB00]{0} ms[-]"
                                               : "[E81717]{0} ms[-]";
    constexpr int kWeakSignal = 20277;
    // Each visible tick uses up one from the shared counter: set to 3, it replaces the delay with
    // the warning for three ticks.
    const bool weak = UI_Tips::signalNotGood-- > 0;
    SetText("LB_timeout", weak ? Kit::Words(kWeakSignal) : Format(format, ping));
}

void BattleStatusBar::RefreshBattery()
{
    constexpr int kTicks = 60;
    constexpr float kLow = 0.2f;
    // The battery is read on the first visible tick, then 60 ticks are skipped before the next
    // reading.
    if (updatebattery_level_tick > 0) {
        --updatebattery_level_tick;
        return;
    }
    updatebattery_level_tick = kTicks;
    const float level = Util::GetBatteryLevel();
    const View battery = Ui("battery_life");
    battery["Foreground"].Picture(level > kLow ? "UI_NewStyle_Battery_Green" : "UI_NewStyle_Battery_Red");
    battery["Foreground"].Get<Sprite>()->SetFillAmount(level);
}

Routine BattleStatusBar::tryPingEverySec()
{
    constexpr size_t kKept = 10;
    constexpr int kLost = 500; // milliseconds
    constexpr int kPolls = 7;
    if (pingQueue.size() > kKept) {
        pingQueue.pop_front();
    }
    // Shared with the callback, so an answer that comes after the routine has stopped waiting
    // still has somewhere to be written.
    const Ptr<std::optional<int>> time = MakePtr<std::optional<int>>();
    const Ref<Ping> ping = Ping::Start(Variables::GetText("ping_address", "1.1.1.1"));
    ping->WhenDone([ping, time] { *time = ping->Time(); });
    // Waits at most 7 * 0.1 = 0.7 seconds and leaves early when the answer is there.
    for (int polls = 0; polls < kPolls && !time->has_value(); ++polls) {
        co_await Seconds(0.1f);
    }
    // No answer, or a negative time, counts as 500 ms. Nine pings of 50 and one lost average (450
    // + 500) / 10 = 95, which is still green.
    pingQueue.push_back(time->has_value() && **time >= 0 ? **time : kLost);
}

int BattleStatusBar::getAvaagePing() const
{
    // Shown until the first ping has finished; it also avoids dividing by zero.
    constexpr int kUnknown = 20;
    return pingQueue.empty()
        ? kUnknown
        : std::accumulate(pingQueue.begin(), pingQueue.end(), 0) / static_cast<int>(pingQueue.size());
}
