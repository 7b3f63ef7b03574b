/*
 * Shows where the pieces of one item come from and lets the player act on it: sweep an elite
 * stage, jump to it or follow another way. Open stores the item id, and the drawing methods read
 * it from there, so Refresh can redraw the frame at any later time without arguments. The stages
 * come from the stage table and the ways from the help table, filtered by what the player has
 * unlocked. A sweep passes the check for fights left and then the one for stamina before its
 * request is sent.
 */
#include "screens/room/frames/PieceSourcesFrame.h"
#include "screens/stages/road/StageFights.h"

#include "core/player/PlayerHome.h"
#include "core/player/PlayerStages.h"
#include "core/player/StageRecords.h"
#include "features/UnLockType.h"
#include "features/events/SpringFestivalManager.h"
#include "net/requests/StageRequests.h"
#include "screens/stages/StageRows.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"
#include "tables/HelpTables.h"
#include "tables/room/ItemTables.h"
#include "tables/shops/VipTables.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "util/Jumps.h"
#include "util/goods/Costs.h"
#include "util/goods/Items.h"
#include "util/goods/Vip.h"
#include "util/text/FixedText.h"

namespace {

constexpr int kPassItFirst = 3301349;

bool AreEliteStagesOpen() { return StageRows::HasStar(GameDefines::OpenEliteStageId, 0); }
int EliteSweepsLeft(int stageId) { return StageRows::FightsLeft(stageId, StageRows::kElite); }

/// Not while some VIP level could still buy one.
bool AreSweepsUsedUp(int stageId)
{
    // A stage without a record counts as not used up.
    const auto record = PlayerStages::Instance().GetStage(stageId);
    // The stage's own limit plus the most that a VIP level can add. With 3 and 2, a stage with no
    // fights left after 4 sweeps is not yet used up; after 5 it is.
    const int most
        = Util::GetSweepMaxCount(stageId, StageRows::kElite) + TableVIPNew::Instance().GetMaxStageCountVipLevel();
    return record && EliteSweepsLeft(stageId) < 1 && record->fightSweepCount >= most;
}

// Turns the stage's award pairs of item id and amount into what the grid shows. Pairs that are too
// short, unknown items and other item types are left out. The event parameter is added to 1: with
// 0.5, an amount of 10 is shown as 15.
IntLists ShownDrops(const DataStage& stage)
{
    constexpr int kShownTypes[] { 18, 26, 4, 10 };
    const float factor = 1 + SpringFestivalManager::Instance().GetSpringPlayParam(SpringFestivalPlay::Adventure);
    IntLists drops;
    for (const auto& drop : stage.hang_up_stage_award) {
        const auto item = drop.size() > 1 ? TableItem::Instance()[ToInt(drop[0])] : nullptr;
        if (item && std::ranges::count(kShownTypes, item->itemtype) > 0) {
            drops.push_back({ static_cast<int>(item->id), ToInt(factor * static_cast<float>(drop[1])) });
        }
    }
    return drops;
}

std::vector<const DataHow*> OpenWaysToPieces()
{
    constexpr int kPieces = 5;
    // A copy, so that erasing from it leaves the table's own list whole.
    std::vector<const DataHow*> ways = TableHow::Instance().howDic.Get(kPieces);
    std::erase_if(ways, [](const DataHow* way) {
        // A PVEBattle way whose first parameter is 1 or more leads to elite stages and needs those
        // open besides its own unlock. An unlockId of 0 means that no function has to be unlocked.
        const bool toElite = way->unlockId == UnLockType::PVEBattle && !way->param.empty() && way->param[0] >= 1;
        return (way->unlockId > 0 && !Util::IsUnlockFunction(way->unlockId)) || (toElite && !AreEliteStagesOpen());
    });
    return ways;
}

}

void PieceSourcesFrame::Open(int itemId)
{
    // Must be set before Refresh, as both halves of the frame draw from it.
    _pieceQuickId = itemId;
    Show();
    const View frame = GetNode();
    frame["SP_BgMask"].Click([this] { Hide(); });
    frame["BT_Close"].Click([this] { Hide(); });
    Refresh();
    // Asked for here and not in Refresh, so that a redraw while the frame is open does not request
    // a scroll.
    Kit::ScrollTo(frame["FR_Method"]);
}

void PieceSourcesFrame::Refresh()
{
    ShowPieceQuickLeft();
    ShowPieceQuickRight();
}

void PieceSourcesFrame::ShowPieceQuickLeft()
{
    constexpr int kHeld = 3301350;
    const View frame = GetNode();
    Kit::ShowItem(frame["FR_ItemInfo/FR_Item"], _pieceQuickId);
    frame["LB_ItemName"].Text(Kit::ItemName(_pieceQuickId));
    frame["LB_Have"].Text(Kit::Words(kHeld, Util::GetGoodCountByItemId(_pieceQuickId)));
}

void PieceSourcesFrame::ShowPieceQuickRight()
{
    const std::vector<const DataStage*> stages = TableStage::Instance().GetElitePieceList(_pieceQuickId);
    const std::vector<const DataHow*> ways = OpenWaysToPieces();
    // Stages come first, then the ways. With 3 stages and 2 ways, rows 0 to 2 are stages and row 3
    // takes ways[3 - 3], the first way. Every row holds both layouts and shows one. The lambda
    // borrows the local lists, so it must not be kept beyond this call.
    Kit::FillRows(
        View(GetNode())["FR_Method"], static_cast<int>(stages.size() + ways.size()), [&](View row, int index) {
            const auto place = static_cast<size_t>(index);
            const View stage = row["FR_Stage"].Show(place < stages.size()), way = row["FR_Way"].Show(!stage.Shown());
            if (stage.Shown()) {
                ShowStage(stage, *stages[place]);
            } else {
                ShowWay(way, *ways[place - stages.size()]);
            }
        });
}

void PieceSourcesFrame::ShowStage(View entry, const DataStage& stage)
{
    constexpr int kLeftToday = 530336;
    const int id = static_cast<int>(stage.id), stars = StageRows::Stars(id);
    entry["LB_Title"].Text(StageRows::Name(stage));
    Kit::ShowStars(entry["FR_Stars"], stars);
    entry["LB_Count"].Text(stars < 1
            ? Kit::Words(kPassItFirst)
            : Kit::Words(kLeftToday, EliteSweepsLeft(id), Util::GetSweepMaxCount(id, StageRows::kElite)));
    Kit::Fill(entry["Grid"], ShownDrops(stage), [this](View cell, const Ints& drop) {
        Kit::ShowItem(cell, drop[0], drop[1]);
        // Marks the drop that is the very piece being looked for.
        cell["SP_Point"].Show(drop[0] == _pieceQuickId);
    });
    // Affects just the picture of the buttons. A grey one still takes clicks, and CheckPieceQuick
    // then answers them. Both buttons appear only at the full number of stars.
    const bool usedUp = AreSweepsUsedUp(id);
    for (const bool all : { false, true }) {
        entry[all ? "BT_QuickBattleAll" : "BT_QuickBattle"]
            .Show(stars == StageRows::kStars)
            .Picture(usedUp ? "ui-btn-grey"
                    : all   ? "ui-btn"
                            : "ui-btn-teal")
            .Click([this, id, all] { CheckPieceQuick(id, all); });
    }
    entry["FR_Jump"].Click([this, id] { OnPieceGoOnClick(id); });
}

void PieceSourcesFrame::ShowWay(View entry, const DataHow& way)
{
    entry["LB_Title"].Text(Kit::Words(Util::WordsOf(way.typeName)));
    entry["LB_Des"].Text(Kit::Words(Util::WordsOf(way.detail)));
    entry["SP_WayIcon"].Picture(way.unlockId == UnLockType::PVEBattle ? "icon-island"
            : way.unlockId > 0                                        ? "icon-stall"
                                                                      : "icon-chest");
    // Holds the row by reference, so it must be the table's own row and not a local copy.
    const Callback<> go = [this, &way] { OnPieceQuickSkipClick(way); };
    // isBest picks which of the two buttons appears; isHideSkip at 1 or more hides both.
    entry["BT_Go"].Show(way.isBest < 1 && way.isHideSkip < 1).Click(go);
    entry["BT_BestGo"].Show(way.isBest >= 1 && way.isHideSkip < 1).Click(go);
}

// Fights left are checked before stamina, so a sweep of all is reckoned with at least one fight.
// At a cost of 12 with 3 left, sweeping all needs 36 stamina and a single sweep 12. Too little
// stamina leads to the purchase check, and no sweep is sent.
void PieceSourcesFrame::CheckPieceQuick(int stageId, bool sweepAll)
{
    if (!CheckPieceSweepCount(stageId)) {
        return;
    }
    const int left = EliteSweepsLeft(stageId);
    if (PlayerHome::Instance().vitCount < StageRows::StaminaCost(StageRows::kElite) * (sweepAll ? left : 1)) {
        Util::CheckAndBuyVit();
    } else {
        _sweep.Send([&] { NetManager::RequestPVEQuickBattle(stageId, sweepAll); });
    }
}

bool PieceSourcesFrame::CheckPieceSweepCount(int stageId)
{
    const bool anyLeft = EliteSweepsLeft(stageId) > 0;
    if (!anyLeft) {
        // The callback lets the offer hide this frame. The method still returns false, so the
        // click that led here does not go on to sweep.
        StageFights::OfferEliteFights(stageId, { this, [this] { Hide(); } });
    }
    return anyLeft;
}

void PieceSourcesFrame::OnPieceGoOnClick(int stageId)
{
    constexpr int kEliteStillShut = 3310010;
    // Two conditions, each with its own message: elite stages must be open as a whole, and this
    // stage must have its star. If both fail, the first is the one told.
    if (!AreEliteStagesOpen() || !StageRows::HasStar(stageId, 0)) {
        Kit::Say(Kit::Words(AreEliteStagesOpen() ? kPassItFirst : kEliteStillShut));
        return;
    }
    Hide();
    NetManager::RequestChangeHangUp(stageId);
    // Set here at once, without waiting for an answer to the request, so the local record already
    // names this stage when the stage screen opens.
    PlayerStages::Instance().stageInfo->curHangUpStageID = stageId;
    const auto param = MakePtr<UIStageNewOpenParam>();
    param->showEliteType = param->battleToOld = true;
    OpenScreen(UIID_StageNew, param);
}

void PieceSourcesFrame::OnPieceQuickSkipClick(const DataHow& way)
{
    Hide();
    // Missing parameters are replaced: the first by 0, the second by -1.
    Util::SkilCommonFunction(
        way.skipTo, way.param.empty() ? 0 : way.param[0], way.param.size() > 1 ? way.param[1] : -1);
}
