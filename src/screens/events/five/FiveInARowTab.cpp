/*
 * Draws a board of missions with an award for each complete line and column, and sends the claims.
 * Showing or refreshing the tab goes through InitTask, which draws the cells and then selects the
 * first; each selection moves the two marker bars and fills the award blocks of its line and
 * column. Threads, blocks and the award list all take their state from BoardAwardOf, so they agree
 * with one another. Progress lives in EventData and is requested when it is empty.
 */
#include "screens/events/five/FiveInARowTab.h"

#include "core/events/Events.h"
#include "engine/widget/Sprite.h"
#include "engine/widget/Tween.h"
#include "features/events/EventData.h"
#include "net/requests/FestivalRequests.h"
#include "tables/events/Calendar.h"
#include "tables/missions/NewcomerTables.h"
#include "ui/kit/Kit.h"
#include "util/text/TimeText.h"

namespace {

constexpr int kBoardSide = 5;

/// Of a cell's index; it may be missing.
Maybe<const DataMissionDetail_WuZi> BoardMission(int index)
{
    // Bounded above only, so the index must not be negative. A table shorter than the board leaves
    // its last cells without a mission.
    const auto missions = TableMissionDetail_WuZi::Instance().Values();
    return index < std::ssize(missions) ? &missions[static_cast<size_t>(index)] : nullptr;
}

// Progress is keyed from 1 while cells count from 0, so cell 0 reads key 1.
int BoardProgress(int index) { return EventData::Instance().wuziProgressDic.Get(index + 1); }

// The defaults stand for an award without a row: no items, nothing done and not yet claimable, so
// callers need no separate check.
struct BoardAward {
    IntLists items;
    int done = 0; // of its missions
    Kit::Claim state = Kit::Claim::NotYet;
};

// Ids start at 1, one above the row's index, so an id below 1 must not be passed.
BoardAward BoardAwardOf(int awardId)
{
    const auto rows = TableMissionExtra_WuZi::Instance().Values();
    if (awardId > std::ssize(rows)) {
        return {};
    }
    const DataMissionExtra_WuZi& row = rows[static_cast<size_t>(awardId - 1)];
    const EventData& events = EventData::Instance();
    const int done = events.CountWuZiDone(row.require);
    // Measured against the row's own list of missions: with five required, four done is not yet
    // enough, and five is ready unless already taken.
    return { row.award, done, Kit::ClaimOf(done >= std::ssize(row.require), events.CheckWuZiLianZhuGet(awardId)) };
}

void ShowBoardCell(View cell, int index)
{
    const auto mission = BoardMission(index);
    const bool complete = mission && BoardProgress(index) >= mission->Target();
    cell["Complete"].Show(complete);
    cell["NotComplete"].Show(mission && !complete);
    if (!mission) {
        return;
    }
    cell["Complete/SP_AnimalIcon"].Picture(mission->missionIcon);
    cell["NotComplete/SP_AnimalIcon"].Picture(mission->missionIcon);
    // Divided as floats, since 3 / 5 in integers would leave the bar empty. A target of 0 is
    // raised to 1 to avoid dividing by zero, and 7 of 5 is clamped to a full bar.
    const float share = static_cast<float>(BoardProgress(index)) / static_cast<float>(std::max(mission->Target(), 1));
    cell["SP_Progressbar"].Get<Sprite>()->SetFillAmount(std::clamp(share, 0.f, 1.f));
}

}

void FiveInARowTab::Initialize()
{
    Ui("BT_GetReward").Click([this] { ClickOnGetAward(); });
}

/// Selects the first mission.
void FiveInARowTab::InitTask()
{
    // The board comes first, because the selection looks its cell up in the grid by index.
    RefreshWuZi();
    ClickOnChess(0);
}

void FiveInARowTab::OnShow()
{
    InitTask();
    // The board is drawn at once from what is held; empty progress then asks the server for it.
    if (EventData& events = EventData::Instance(); events.wuziProgressDic.Empty()) {
        events.IsInUIRequest = true;
        Send([] { NetManager::RequestWuZiLianZhuUpdate(0, 0, 0); });
    }
}

void FiveInARowTab::Refresh()
{
    Tick();
    InitTask();
    if (Ui("Page_Get").Shown()) {
        ShowAwardList();
    }
}

void FiveInARowTab::Tick()
{
    constexpr int kOver = 20450;
    const int seconds = Calendar::SecondsLeft(EEventType::WuZiLianZhu);
    Ui("FR_Rule/LB_Time").Text(seconds > 0 ? Util::GetTime03Simple03(seconds) : Kit::Words(kOver));
}

void FiveInARowTab::RefreshWuZi()
{
    Kit::FillRows(Ui("FR_Chess/grid"), kBoardSide * kBoardSide, [this](View cell, int index) {
        ShowBoardCell(cell, index);
        cell.Click([this, cell, index] {
            ClickOnChess(index);
            // Popped for a tap alone; the selection made by InitTask calls ClickOnChess directly
            // and stays still.
            Pop(cell["FR_Selected"].GetNode());
        });
    });
    for (int awardId = 1; awardId <= 2 * kBoardSide; ++awardId) {
        // Ready and taken awards both show their thread, so it stays after the claim.
        Ui("FR_Threads")[ToText(awardId)].Show(BoardAwardOf(awardId).state != Kit::Claim::NotYet);
    }
}

void FiveInARowTab::ClickOnChess(int index)
{
    constexpr int kTitles = 4; // one for each difficulty
    const View board = Ui("FR_Chess/grid");
    // The old cell is hidden before the new one is shown, so tapping the selected cell again
    // leaves it selected.
    board[ToText(std::exchange(_selected, index))]["FR_Selected"].Hide();
    const View cell = board[ToText(index)];
    cell["FR_Selected"].Show();
    // Each bar takes one coordinate from the cell and the other from the board's middle, so it
    // runs across the board through the cell.
    const Vec2 place = cell.GetNode().WorldPosition(), middle = Ui("FR_Chess").GetNode().WorldPosition();
    Ui("SP_Line").GetNode().SetWorldPosition({ middle.x, place.y });
    Ui("SP_Column").GetNode().SetWorldPosition({ place.x, middle.y });
    AwardBtnType(index / kBoardSide + 1, index % kBoardSide + 1);

    const auto mission = BoardMission(index);
    const View detail = Ui("MissionDetail").Show(mission != nullptr);
    if (!mission) {
        return;
    }
    detail["SP_Icon"].Picture(mission->missionIcon);
    detail["LB_Des"].Text(Kit::Words(mission->missionDes, Format("{0}/{1}", BoardProgress(index), mission->Target())));
    for (int star = 1; star <= kTitles; ++star) {
        detail[Format("LB_Title_{0}", star)].Text(Kit::Words(mission->missionName)).Show(star == mission->missionStar);
    }
}

void FiveInARowTab::AwardBtnType(int line, int column)
{
    ShowAwardBlock(Ui("FR_Reward_1"), line, line);
    ShowAwardBlock(Ui("FR_Reward_2"), column, column + kBoardSide);
}

void FiveInARowTab::ShowAwardBlock(View block, int number, int awardId)
{
    constexpr int kDoneOfFive = 450613, kAlreadyTaken = 10131;
    const BoardAward award = BoardAwardOf(awardId);
    const bool hasItem = !award.items.empty() && award.items[0].size() > 1;
    block["LB_Count"].Number(number);
    Kit::ShowItem(block["FR_Item"], hasItem ? award.items[0][0] : 0, hasItem ? award.items[0][1] : 0);
    block["BT_Unfinish"].Show(award.state == Kit::Claim::NotYet)["LB_Button"].Text(Kit::Words(kDoneOfFive, award.done));
    block["BT_Get"].Show(award.state == Kit::Claim::Ready).Click([this, awardId] { Bt_ReceiveClick(awardId); });
    block["BT_Finished"].Show(award.state == Kit::Claim::Taken).Click([] { Kit::Say(Kit::Words(kAlreadyTaken)); });
}

void FiveInARowTab::ClickOnGetAward()
{
    Kit::Pop(Ui("Page_Get"));
    ShowAwardList();
    int first = 0;
    // If no award is ready, first stops at 10, and 10 % 10 brings the list back to its top.
    while (first < 2 * kBoardSide && BoardAwardOf(first + 1).state != Kit::Claim::Ready) {
        ++first;
    }
    Kit::ScrollTo(Ui("Awards"), first % (2 * kBoardSide));
}

void FiveInARowTab::ShowAwardList()
{
    const int count = std::min(static_cast<int>(TableMissionExtra_WuZi::Instance().Values().size()), 2 * kBoardSide);
    Kit::FillRows(Ui("Awards"), count, [this](View row, int index) {
        const BoardAward award = BoardAwardOf(index + 1);
        const bool isLine = index < kBoardSide;
        const int number = index % kBoardSide + 1;
        row["awardLabel"].Text(Kit::Words(
            isLine ? "完成棋牌第{0}横排所有任务即可领取奖励" : "完成棋牌第{0}竖排所有任务即可领取奖励", number));
        const float offset = 18.f * static_cast<float>(number - 3); // on the little board
        row["SP_Mark"].GetNode().SetPose(isLine ? Vec2 { 0, -offset } : Vec2 { offset, 0 }, isLine ? 0 : 90);
        Kit::Fill(row["Reward"], award.items, [](View cell, const Ints& item) {
            Kit::ShowItem(cell, item.at(0));
            cell["LB_Num"].Text(Format("X{0}", item.at(1)));
        });
        Kit::ShowProgress(row["Slider"], award.done, kBoardSide);
        row["HaveGot"].Show(award.state == Kit::Claim::Taken);
        row["Not_Complete"].Show(award.state == Kit::Claim::NotYet);
        row["BT_Receive"].Show(award.state == Kit::Claim::Ready).Click([this, index] { Bt_ReceiveClick(index + 1); });
    });
}

/// The reply raises no event; the hub's refresh redraws this page and the red dots. A claim leaves the mission
/// selected.
void FiveInARowTab::Bt_ReceiveClick(int awardId)
{
    // The redraw runs InitTask, which sets _selected to 0, so the index must be saved before the
    // event is sent.
    const ActionCallback onReply(this, [this](auto&&) {
        const int selected = _selected;
        EventManager::Instance().SendEvent(EID_RefreshEvent, nullptr, true);
        ClickOnChess(selected);
    });
    Send([&] { NetManager::RequestWuZiLianZhuGetList(awardId, onReply); });
}
