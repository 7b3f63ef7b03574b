/*
 * Draws the chest places of the home screen, one for each child of the node, found by the names
 * "0", "1" and so on. A change of the chest list redraws them all, and so does a finished
 * countdown after a short wait. A tap on a waiting or opening chest leads to ChestWindow, whose
 * callback returns to StartChest; a tap on an opened one claims it directly. Click handlers copy
 * the slot, which is just an index, so they read the state anew when they run.
 */
#include "screens/home/chests/HomeChests.h"

#include "base/Numbers.h"
#include "core/events/Home.h"
#include "core/events/Tutorial.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerShops.h"
#include "engine/widget/Tween.h"
#include "net/requests/PurchaseRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/home/UI_Main.h"
#include "screens/home/chests/ChestWindow.h"
#include "services/AudioFile.h"
#include "services/AudioManager.h"
#include "settings/ItemSettings.h"
#include "tables/room/UnitChestTables.h"
#include "tutorial/Guiding.h"
#include "tutorial/Lessons.h"
#include "ui/kit/ClickBlock.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/PlayerLook.h"
#include "util/Shortcuts.h"
#include "util/text/TimeText.h"

namespace {

/// New players' chests are counted for the statistics.
void Report(std::string_view newcomer, std::string_view usual)
{
    constexpr size_t kTotal = 6;
    constexpr int kNewcomers = 4;
    const std::vector<std::string> totals = Text::Split(PlayerShops::Instance().TotalChestTimesStr, ",");
    // The seventh entry is the total. A short list or an unreadable number gives 4, which leads to
    // the usual event.
    const int opened = totals.size() > kTotal ? NumberOr<int>(totals[kTotal], kNewcomers) : kNewcomers;
    QoDataAnalyticsManager::Instance().OnEvent(
        opened < kNewcomers ? std::string(newcomer) + totals[kTotal] : std::string(usual));
}

}

void HomeChests::OnShow()
{
    Listen(EID_UnitChestTimeDataListChanged, EventCallBack::Of<&HomeChests::UpdataChestUI>(this));
    UpdataChestUI();
}

/// While none is started, all chests have a dot.
void HomeChests::UpdataChestUI()
{
    const auto count = static_cast<int>(GetNode().ChildCount());
    // Each dot depends on all places, so this pass has to end before the drawing starts. An opened
    // chest that isn't claimed still counts as started, and then only opened chests have a dot.
    bool idle = true;
    for (int index = 0; index < count; ++index) {
        idle = idle && !ChestSlot { index }.IsStarted();
    }
    for (int index = 0; index < count; ++index) {
        const ChestSlot slot { index };
        const View place = Ui(ToText(index));
        ShowSlot(place, slot);
        place["RedPoint"].Show(slot.GetState() == (idle ? ChestSlot::State::Waiting : ChestSlot::State::Opened));
    }
}

void HomeChests::ShowSlot(View place, ChestSlot slot)
{
    using enum ChestSlot::State;
    constexpr int kHowToWin = 20342;
    const ChestSlot::State state = slot.GetState();
    // Each of the four faces is switched by the same state, so one is visible at a time and
    // whatever was shown before goes away.
    place["BT_Empty"].Show(state == Empty).Click([] { Kit::Say(Kit::Words(kHowToWin)); });
    const View waiting = place["BT_Wait"].Show(state == Waiting).Click([this, slot] { OpenChest(slot); });
    const View opened = place["BT_Opened"].Show(state == Opened).Click([this, slot] { Claim(slot); });
    const View opening = place["BT_Openning"].Show(state == Opening).Click([this, slot] {
        UI_Main::SetRedPoint(slot.index, true);
        OpenChest(slot);
    });
    if (const auto row = slot.Row()) {
        // An empty place would fall to the opened face, which is hidden then.
        const View chest = (state == Waiting ? waiting : state == Opening ? opening : opened)["SP_Chest"];
        chest.Picture(row->icon)["SP_GroupIcon"].Picture(Util::GetIconByScore(PlayerScores::Instance().Score_normal));
    }
    if (state == Waiting) {
        ShowWaiting(waiting, slot);
    } else if (state == Opening) {
        UpdateChest(opening, slot);
    }
}

void HomeChests::ShowWaiting(View face, ChestSlot slot)
{
    constexpr int kHours = 20465, kMinutes = 20466;
    face["LB_UnlockTime"].Text(slot.Duration(kHours, kMinutes));
    face["LB_Unlock"].Show(!ChestSlot::IsOpening());
    face["LB_AutoUnlock"].Show(slot.IsNextInLine());
    Tween& invitation = *face["SP_Chest"].Get<Tween>(); // to start it
    // The tween moves only while no chest is opening. Once stopped it is set back to its start, or
    // the chest would stay in the middle of a movement.
    invitation.SetEnabled(!ChestSlot::IsOpening());
    if (ChestSlot::IsOpening()) {
        invitation.SetProgress(0);
    }
}

/// The fee falls with the time.
void HomeChests::UpdateChest(View face, ChestSlot slot)
{
    face["SP_Notice"].Show(Kit::Owned(GameDefines::SecondCDItemId) > 0);
    // The redraw is left to a routine, since a chest drawn at the very end of its time might not
    // count as opened yet.
    const auto ready = [this] {
        Start(DelayUpdateChest());
        EventManager::Instance().SendEvent(EID_NewbeeGuidance_ChestReady);
    };
    // The countdown outlives this call, so it keeps its own copies of face and slot.
    Kit::Countdown(face["Label"], slot.Finish(), ready, [face, slot](int seconds) {
        face["FR_Finish/LB_Priice"].Number(slot.GetSkipFee());
        return Util::GetTime(seconds);
    });
}

/// The server's clock may be a moment behind.
Routine HomeChests::DelayUpdateChest()
{
    co_await Seconds(1);
    UpdataChestUI();
}

void HomeChests::OpenChest(ChestSlot slot)
{
    AudioManager::Instance().play(AudioFile::Game_Win);
    // The window belongs to the main screen's node, not to this page. Its callback carries the
    // slot that was tapped to StartChest.
    Kit::PageOf<ChestWindow>(Owner<UI_Main>().GetNode(), "an_center/Fr_OpenChest").Open(slot, { this, [this, slot] {
                                                                                                   StartChest(slot);
                                                                                               } });
}

void HomeChests::Claim(ChestSlot slot)
{
    // The event is sent only if Send returns true, so a tap that it turns down isn't counted.
    if (Send([slot] { NetManager::RequestUnitChest(slot.index, ChestSlot::kClaim, ChestSlot::kDiamonds); })) {
        Report("Newbee_Chest_Open_", "ChestCD_Get");
    }
}

void HomeChests::StartChest(ChestSlot slot)
{
    constexpr float kReply = 0.6f, kOpened = 0.8f; // seconds
    // Reported before the request, so the number in the event is the total from before this chest.
    Report("Newbee_Chest_Start_", "ChestCD_Start");
    NetManager::RequestUnitChest(slot.index, ChestSlot::kStart, ChestSlot::kDiamonds);
    if (Util::BGuidingType(Lessons::kChests)) {
        QoDataAnalyticsManager::Instance().OnEvent("Newbee_ClickUnlockBox");
        // Both routines run side by side: the window comes back after 0.6 seconds and clicks
        // return after 0.8, so for 0.2 seconds the window is seen but can't be tapped.
        Start(OpenBoxCDGuide(kReply, slot));
        Start(SetBoxCDGuide(kOpened));
    }
}

/// The guide shows the countdown that has just begun.
Routine HomeChests::OpenBoxCDGuide(float delay, ChestSlot slot)
{
    // The wait gives the reply time to bring the finish time. If it comes later, the window first
    // shows the chest as waiting and changes with the list.
    co_await Seconds(delay);
    OpenChest(slot);
}

/// No click comes between.
Routine HomeChests::SetBoxCDGuide(float delay)
{
    // The block lives in the routine's frame, so it lasts exactly as long as the wait.
    ClickBlock block;
    block.Hold(*this);
    co_await Seconds(delay);
}
