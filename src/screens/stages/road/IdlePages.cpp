/*
 * Runs the chest of finds, the rest of a stage that was fought, and the taking of the finds.
 * IdleWatch keeps no timer: on each frame it works the times out anew from the stays in PlayerHome
 * and the replay times of the stage. A click on a chest opens IdleFindsPage, which redraws with
 * each tick of the second. Its button sends the finds flying to the bag, holds _flight for as
 * long, and asks for the award when that time is over.
 */
#include "screens/stages/road/IdlePages.h"

#include "base/Numbers.h"
#include "core/player/PetRecords.h"
#include "core/player/PlayerHome.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerStages.h"
#include "core/player/StageRecords.h"
#include "net/requests/MissionRequests.h"
#include "screens/home/yard/ItemFlight.h"
#include "screens/stages/StageRows.h"
#include "screens/stages/StageWidgets.h"
#include "screens/stages/UI_StageNew.h"
#include "screens/stages/pages/QuickBattlePage.h"
#include "tutorial/Guiding.h"
#include "ui/kit/Kit.h"
#include "util/Shortcuts.h"
#include "util/Time.h"
#include "util/goods/ItemLook.h"
#include "util/text/TimeText.h"

#include <cmath>

namespace {

constexpr int kEquipmentLesson = 4400, kItemOfTheLesson = 161011;
constexpr float kFlight = 0.9f; // seconds in which the finds reach the bag

/// Since the earliest stay on a stage beyond that one; 0 without any.
int IdleSeconds(int beyondStage)
{
    int seconds = 0;
    for (const Ptr<HangUpInfo>& stay : PlayerHome::Instance().hangUpEquipList) {
        if (stay->stageID > beyondStage) {
            // The longest stay counts, not the sum: stays begun 300 and 900 seconds ago give 900.
            seconds = std::max(seconds, ToInt((Util::GetCurrentDateTime() - DateTime(stay->startTime)).TotalSeconds()));
        }
    }
    return seconds;
}

IntLists IdleFinds()
{
    // During the lesson the finds are one fixed item, whatever PlayerHome holds.
    if (Util::BGuidingType(kEquipmentLesson)) {
        return { { kItemOfTheLesson, 1 } };
    }
    IntLists finds;
    for (const auto& [item, amount] : PlayerHome::Instance().GetHangUpGiftDic()) {
        finds.push_back({ item, ToInt(amount) });
    }
    return finds;
}

double SecondsStoodOn(int stageId)
{
    double seconds = 0;
    for (const Ptr<HangUpInfo>& stay : PlayerHome::Instance().hangUpInfos) {
        // An end of 0 marks a stay that still goes on, so it is measured up to now.
        const DateTime end = stay->endTime == 0 ? Util::GetCurrentDateTime() : DateTime(stay->endTime);
        const double stood = (end - DateTime(stay->startTime)).TotalSeconds();
        seconds += stay->stageID == stageId ? std::max(stood, 0.) : 0; // the server's clock may be ahead by a moment
    }
    return seconds;
}

}

// --- the chest and the wait

void IdleWatch::Initialize()
{
    _idleChests = Ui("Scollview/FR_ChestGet");
    _tPrograss = Ui("FR_Bottom/FR_Progress");
    _battle = Ui("FR_Bottom/BT_Battle");
    const Node& chests = _idleChests.GetNode();
    for (size_t i = 0; i < chests.ChildCount(); ++i) {
        View(*chests.Child(i)).Click([this] {
            Kit::PageOf<IdleFindsPage>(Owner<UI_StageNew>().GetNode(), "an_center/FR_Return").Show();
        });
    }
}

/// The chest grows with the time spent on the later stages.
void IdleWatch::CheckAndShowBoxGetUI()
{
    constexpr int kEarlyStages = 12, kNewPlayerMinutes = 60;
    constexpr int kGrowsAt[] = { 600, 1800, 7200, 21600 }; // seconds
    // upper_bound counts the thresholds already reached: 599 seconds give 0, 600 give 1 and 21600
    // give 4. The node of the chests therefore needs five children, as the size is also the index
    // of the child below.
    const auto size = static_cast<size_t>(std::ranges::upper_bound(kGrowsAt, IdleSeconds(kEarlyStages)) - kGrowsAt);
    // In the first 60 minutes online the finger points after 600 seconds, the early stages
    // included; later it waits for the largest chest.
    const bool points = PlayerScores::Instance().SumOnlineMinutes < kNewPlayerMinutes ? IdleSeconds(0) >= kGrowsAt[0]
                                                                                      : size == std::size(kGrowsAt);
    StageWidgets::ShowOnly(_idleChests, static_cast<int>(size));
    View(*_idleChests.GetNode().Child(size))["Finger"].Show(points && !Util::IsGuiding());
}

/// A bar stands in for the battle button until the stage may be fought again.
void IdleWatch::UpdateHangUpTime()
{
    constexpr int kLastWithoutWait = 5;
    CheckAndShowBoxGetUI();
    const auto stage = PlayerStages::Instance().stageInfo->stageDic.Get(StageRows::HangUpStage());
    double left = 0, span = 1;
    if (stage && StageRows::HangUpStage() > kLastWithoutWait && !Util::IsGuiding()) {
        const double ofStay = stage->replayCD - SecondsStoodOn(StageRows::HangUpStage());
        const double ofReplay = (stage->replayLocalEndTime - Util::GetCurrentDateTime()).TotalSeconds();
        // The longer of the two waits holds, and the span must come from the same one. A replayCD
        // of 300 with 100 seconds stood leaves 200; against 50 left of the replay time, 200 wins
        // and the bar stands at 100 of 300.
        left = std::max(ofStay, ofReplay);
        span = ofStay > ofReplay ? stage->replayCD
                                 : (stage->replayLocalEndTime - stage->replayLocalStartTime).TotalSeconds();
    }
    _battle.Show(left <= 0);
    if (_tPrograss.Show(left > 0).Shown()) {
        Kit::ShowProgress(_tPrograss, ToInt(span - left), ToInt(span));
        // Rounded up, so that 0.3 seconds read as 1 and the text isn't at zero while the bar still
        // shows.
        _tPrograss.Text(Util::GetTime02(ToInt(std::ceil(left))));
    }
}

// --- the finds

View IdleFindsPage::OfScreen(std::string_view name) const { return View(Owner<UI_StageNew>().GetNode())[name]; }

void IdleFindsPage::Initialize()
{
    Ui("SP_Close").Click([this] { Hide(); });
    Ui("FR_Bg/SP_BgMask").Click([this] { Hide(); });
    Ui("BT_Quick").Click([this] { OpenQuickBattle(); });
    Ui("BT_OK").Click([this] { OnHangupAwardClick(); });
}

void IdleFindsPage::UpdateHangUpGet()
{
    IntLists finds = IdleFinds();
    // The highest quality comes first, and finds of equal quality keep the order they were listed
    // in.
    std::ranges::stable_sort(finds, std::greater(), [](const Ints& find) { return Util::GetItemColor(find[0]); });
    Kit::ShowItems(Ui("Finds"), finds);
    Ui("FR_Time").Text(Util::GetTime(IdleSeconds(0)));
}

void IdleFindsPage::OnHangupAwardClick()
{
    constexpr int kNothingFound = 450401, kTakeAll = 2, kTakeInLesson = 4;
    IntLists finds = IdleFinds();
    if (finds.empty() && !Util::IsGuiding()) {
        Kit::Say(Kit::Words(kNothingFound));
        return;
    }
    // Gold is left out of the flight only; the request at the end is sent for gold alone as well.
    std::erase_if(finds, [](const Ints& find) { return find[0] == Kit::kGold; });
    if (!finds.empty()) { // gold alone leaves the preview open
        Hide();
    }
    for (const Ints& find : finds) {
        ItemFlight::Fly(find[0], OfScreen("FR_ChestGet").GetNode(), OfScreen("FR_Bottom/BT_Bag").GetNode());
    }
    _flight.Hold(Owner<UI_StageNew>(), kFlight);
    // The type is settled at the click and handed over by value. The routine is static, so after
    // the wait it reads nothing from the page, which may be hidden by then.
    StartOnApp(this, SendGetHangupAward(Util::BGuidingType(kEquipmentLesson) ? kTakeInLesson : kTakeAll));
}

Routine IdleFindsPage::SendGetHangupAward(int type)
{
    co_await Seconds(kFlight);
    NetManager::RequestOnHookAward(type, 0);
}

void IdleFindsPage::OpenQuickBattle()
{
    Hide();
    Kit::PageOf<QuickBattlePage>(OfScreen("an_center"), "FR_QuickBattle").Show();
}
