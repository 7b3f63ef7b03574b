/*
 * Lays out one tab of the room's list: unit cells with the locked units under a dividing line, or
 * piece cells. A tab click runs through OnClickSelecte to MarkTab, which records the tab and marks
 * its button, and then to RefreshGoods, which reads the units again and redraws everything. The
 * refreshing methods share currentSelecteType, _order and _units, so these must be set before the
 * drawing starts. Switching the order sorts the units already held and redraws their cells alone.
 * Cell clicks lead on to the room's detail, its placing or a tip.
 */
#include "screens/room/formation/RoomUnitList.h"

#include "core/player/PlayerBag.h"
#include "core/player/PlayerScores.h"
#include "core/player/UnitData.h"
#include "engine/controls/ScrollView.h"
#include "engine/input/ClickListener.h"
#include "engine/input/DragForward.h"
#include "screens/items/GoodTipParam.h"
#include "screens/room/RoomGuide.h"
#include "screens/room/RoomLook.h"
#include "screens/room/UI_MyroomNew.h"
#include "screens/room/formation/RoomPlacing.h"
#include "screens/room/unit/UnitDetail.h"
#include "screens/tips/UI_Tips.h"
#include "settings/UnitSettings.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "util/Shortcuts.h"

using RoomLists::SelecteType;

namespace {

constexpr size_t Goodslenth = 4; // cells in a row
constexpr float goodsDeltaY = 171, lineHeight = 70;
constexpr int kTabs = 4;

// Looks the piece up by item id at the moment of the click rather than when the cell was drawn. If
// the bag no longer holds it, the click does nothing.
void OnClickPiece(int itemId)
{
    const GoodList& goods = PlayerBag::Instance().goodList;
    const auto found = std::ranges::find(goods, itemId, [](const Ptr<GoodData>& good) { return good->itemId; });
    if (found != goods.end()) {
        GoodTipParam tip;
        tip.good = *found;
        UI_Tips::Instance()->ShowGoodTips(tip);
    }
}

void ShowPieceCell(View cell, const RoomLists::Piece& piece)
{
    cell.GetNode().SetName(ToText(piece.itemId));
    RoomLook::ShowPicture(cell["FR_Picture"], piece.unit.Base());
    RoomLook::ShowQuality(cell["SP_UnitBg"], piece.unit.Row().quality);
    // Comes after ShowQuality, since both work on the look of SP_UnitBg. With 30 pieces of 50 the
    // cell turns lilac; with 50 of 50 it keeps its quality look.
    if (piece.count < piece.need) {
        cell["SP_UnitBg"].Tint("lilac");
    }
    RoomLook::ShowStock(cell["FR_Value"], piece.count, piece.need);
    cell["SP_Piece"].Show();
    // The unit tabs fill the same grid, so whatever ShowUnitCell may have shown is hidden here,
    // and below the press and drag handlers are cleared before the cell gets its own click.
    for (const char* part : { "LevelParent_Obj", "SP_HurtTipList", "SP_LightNewBee" }) {
        cell[part].Hide();
    }
    ClickListener& finger = ClickListener::On(cell.GetNode());
    finger.onPress.Clear();
    finger.onDrag.Clear();
    cell.Click([id = piece.itemId] { OnClickPiece(id); });
}

void ShowLockedCell(View cell, const RoomUnit& unit)
{
    constexpr int kBoardNames = 50000, kCondition = 440194, kAllowed = 4141;
    const RoomUnitRow row = unit.Row();
    const bool allowed = PlayerScores::Instance().Group() >= row.unlockGroup;
    // The offset keeps the names of animals and boards apart when their type ids are equal: type 7
    // gives "7" for the animal and "50007" for the board.
    cell.GetNode().SetName(ToText(unit.typeId + (unit.isAnimal ? 0 : kBoardNames)));
    RoomLook::ShowPicture(cell["FR_Picture"], unit);
    cell["FR_Request"].Show(!allowed).Text(Kit::Words(kCondition));
    cell["LB_Des"].Text(Kit::Words(allowed ? kAllowed : row.unlockTextId));
}

}

// The result is dereferenced unchecked, so the list must hang somewhere below a UI_MyroomNew.
UI_MyroomNew& RoomUnitList::Room() const { return *GetNode().GetAbove<UI_MyroomNew>(); }

void RoomUnitList::OnCreate()
{
    const View frame = GetNode();
    _list = frame["ScrollView"];
    // Kept before anything moves the grid. RefreshGoods always shifts from this position, so
    // repeated refreshes do not add up.
    _firstRow = _list["grid_unLock"].GetNode().Position();
    // The buttons are named "1" to "4", and the number is cast straight to SelecteType, so the
    // names and the enum values must stay in step.
    for (int tab = 1; tab <= kTabs; ++tab) {
        frame["FR_Buttons"][ToText(tab)].Click([this, tab] { OnClickSelecte(static_cast<SelecteType>(tab)); });
    }
    frame["BT_Switch"].Click([this] { OnClickSwitch(); });
    frame["BT_GroupDetail"].Click([] { OpenScreen(UIID_UIGroupDetail); });
    for (const View& ground : { frame, _list }) {
        ground.Click([this] { Room().OnClickBg(); });
    }
}

void RoomUnitList::SetScrollable(bool scrollable) { _list.Get<ScrollView>()->SetScrollable(scrollable); }

void RoomUnitList::ScrollToStart() { _list.Get<ScrollView>()->ResetPosition(); }

void RoomUnitList::SelectFirstTab() { MarkTab(SelecteType::All); }

// Records and marks the tab without filling any cells; the caller has to follow with RefreshGoods.
// The list scrolls back only when the tab really changes, which includes the first call, coming
// from Null.
void RoomUnitList::MarkTab(SelecteType chosen)
{
    if (std::exchange(currentSelecteType, chosen) != chosen) {
        ScrollToStart();
    }
    for (int tab = 1; tab <= kTabs; ++tab) {
        const View button = View(GetNode())["FR_Buttons"][ToText(tab)];
        button["FR_D"].Show(static_cast<SelecteType>(tab) == chosen);
        button["FR_U"].Show(static_cast<SelecteType>(tab) != chosen);
    }
}

void RoomUnitList::OnClickSelecte(SelecteType tab)
{
    // Read before OnClickBg runs, so that it tells whether a slot was selected when the click
    // came. If one was, the click counts as a click on the background and the tab stays.
    const bool offered = Room().Placing().SlotSelected();
    Room().OnClickBg();
    if (!offered && tab != currentSelecteType) {
        MarkTab(tab);
        RefreshGoods();
        // MarkTab has already scrolled, but that was before the grids were refilled for the new
        // tab.
        ScrollToStart();
    }
}

void RoomUnitList::OnClickSwitch()
{
    Room().OnClickBg();
    // Steps to the next order and wraps round to 0 after the last. The counts and the locked units
    // do not depend on the order, so they are not refreshed.
    _order = static_cast<RoomLists::Order>((static_cast<int>(_order) + 1) % RoomLists::kOrders);
    RefreshAnimalsAndBoards();
}

void RoomUnitList::RefreshGoods(bool keepsOrder)
{
    constexpr float kTopLine = 64; // has nothing to say of pieces
    const bool pieces = currentSelecteType == SelecteType::Peieces;
    _order = keepsOrder ? _order : RoomLists::Order::Power;
    _units = RoomLists::Owned(currentSelecteType);
    // Has to come before RefreshLockedAnimalsAndBoards, which reads the grid's position to place
    // the line and the locked cells. On the pieces tab the grid moves up by 64.
    _list["grid_unLock"].GetNode().SetPosition(_firstRow + Vec2 { 0, pieces ? kTopLine : 0 });
    RefreshOwnCounts();
    RefreshLockedAnimalsAndBoards(_units.size());
    if (pieces) {
        RefreshPieces();
    } else {
        RefreshAnimalsAndBoards();
    }
}

void RoomUnitList::RefreshAnimalsAndBoards()
{
    for (int order = 0; order < RoomLists::kOrders; ++order) {
        // The switch has one child per order, named by its number from 0, and just the current one
        // is shown.
        _list["FR_LineTop/BT_Switch"][ToText(order)].Show(order == static_cast<int>(_order));
    }
    RoomLists::Sort(_units, _order);
    View(GetNode())["FR_None"].Hide();
    Kit::Fill(_list["grid_unLock"], _units, [this](View cell, const RoomUnit& unit) {
        cell.GetNode().SetName(ToText(unit.typeId));
        // Dragging is not forwarded from the cells while a guide is running.
        cell.GetNode().GetOrAdd<DragForward>().SetEnabled(!Util::IsGuiding());
        ShowUnitCell(cell, unit);
        Room().Placing().BindCell(cell, unit);
    });
}

void RoomUnitList::RefreshPieces()
{
    const std::vector<RoomLists::Piece> pieces = RoomLists::Pieces();
    View(GetNode())["FR_None"].Show(pieces.empty());
    Kit::Fill(_list["grid_unLock"], pieces, ShowPieceCell);
}

void RoomUnitList::RefreshLockedAnimalsAndBoards(size_t cellsAbove)
{
    const std::vector<RoomUnit> locked = RoomLists::Locked(currentSelecteType);
    // Rounds up to whole rows and keeps at least one, so an empty list still leaves a row's height
    // above the line. 9 cells give (9 + 3) / 4 = 3 rows, 8 give 2 and none gives 1.
    const size_t rows = std::max<size_t>((cellsAbove + Goodslenth - 1) / Goodslenth, 1);
    const Vec2 firstCell = _list["grid_unLock"].GetNode().Position();
    // With the first cell at y = 0 and 3 rows, nextRow is -513. The line then lies at -513 + 50.5
    // = -462.5, and the locked grid starts at -513 - 70 = -583, which leaves room for the line.
    const float nextRow = firstCell.y - goodsDeltaY * static_cast<float>(rows);
    const View line = _list["FR_Line"].Show(currentSelecteType != SelecteType::Peieces);
    line.GetNode().SetPosition({ 0, nextRow + (goodsDeltaY - lineHeight) / 2 });
    _list["grid_locked"].GetNode().SetPosition({ firstCell.x, nextRow - lineHeight });
    Kit::Fill(_list["grid_locked"], locked, [this](View cell, const RoomUnit& unit) {
        ShowLockedCell(cell, unit);
        cell.Click([this, unit] { Room().Detail().Open(unit); });
    });
}

void RoomUnitList::RefreshOwnCounts()
{
    constexpr int kOwned = 440193, kLocked = 4108;
    const bool units = currentSelecteType != SelecteType::Peieces;
    const RoomLists::Collection count = RoomLists::Count(currentSelecteType);
    _list["FR_LineTop/BT_Switch"].Show(units);
    _list["FR_LineTop/LB_Title"].Show(units).Text(Kit::Words(kOwned, count.owned, count.total));
    _list["FR_Line/LB_Title"].Text(Kit::Words(kLocked, count.total - count.owned, count.total));
}

// The unit must be one the player owns, because Owned() is dereferenced at once. Plain boards show
// neither stock nor level marks and never count as ready.
void RoomUnitList::ShowUnitCell(View cell, const RoomUnit& unit)
{
    const int stock = unit.Owned()->pieceCount, cost = unit.LevelCost().stock;
    // Enough pieces alone do not make a unit ready: at ItemHighestLevel the cell offers BT_Info
    // instead of BT_Upgrade, however large the stock.
    const bool ready = stock >= cost && unit.Level() < GameDefines::ItemHighestLevel && !unit.IsPlainBoard();
    RoomLook::ShowPicture(cell["FR_Picture"], unit);
    RoomLook::ShowQuality(cell["SP_UnitBg"], unit.Row().quality);
    RoomLook::ShowStock(cell["FR_Value"].Show(!unit.IsPlainBoard()), stock, cost);
    cell["SP_Piece"].Hide();
    cell["SP_HurtTipList"].Show(RoomLook::IsHurt(unit));
    cell["SP_LightNewBee"].Show(RoomGuide::AsksFor(unit));

    const View marks = cell["LevelParent_Obj"].Show(!unit.IsPlainBoard());
    marks["LB_Level"].Text(Kit::Level(unit.Level()));
    marks["FR_Max"].Show(ready);
    marks["LB_Upstar"].Show(unit.CanGrow());
    marks["SP_StarBg"].Show(unit.Star() > 0);
    Kit::ShowUnitStars(marks["FR_Stars"], unit.Star());

    const Callback<> openDetail = [this, unit] { Room().Detail().Open(unit); };
    // The group starts hidden, but the choice between its two buttons is made now, so the right
    // one is there once the group is shown. Both open the same detail.
    const View buttons = cell["FR_Buttons_Obj"].Hide();
    buttons["BT_Upgrade"].Show(ready).Click(openDetail);
    buttons["BT_Info"].Show(!ready).Click(openDetail);
}
