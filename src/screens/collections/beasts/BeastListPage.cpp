/*
 * Shows every kind of beast in two grids and turns spare pieces into goods. BeastListPage draws
 * from the player's beasts and the order of BeastShelf::Kinds; a card either asks to make its
 * beast or opens its details. BeastPieceExchange keeps its own copy of the spare pieces, whose
 * selectCount the buttons change before the whole pop-up is redrawn. The choice is sent only by
 * OnPieceChangeClick, and the list is renewed when EID_UpdateGoodData comes.
 */
#include "screens/collections/beasts/BeastListPage.h"

#include "core/events/Collections.h"
#include "core/events/Player.h"
#include "features/collections/BeastManager.h"
#include "features/collections/beasts/BeastShelf.h"
#include "net/requests/CollectionRequests.h"
#include "screens/collections/beasts/BeastLook.h"
#include "screens/collections/beasts/UI_Beast.h"
#include "tables/collections/BeastTables.h"
#include "ui/kit/Kit.h"
#include "util/goods/ItemLook.h"

void BeastListPage::Initialize()
{
    Ui("BT_Transform").Click([this] {
        Kit::Pop(Kit::PageOf<BeastPieceExchange>(*GetNode().Parent(), "FR_Transform").GetNode());
    });
}

void BeastListPage::Open()
{
    Show();
    Kit::ScrollTo(Ui("Grid_Unlocked"));
    Kit::ScrollTo(Ui("Grid_Locked"));
}

void BeastListPage::OnShow() { RefreshOn({ EID_BeastInfoUpdate, EID_UpdateGoodData }); }

void BeastListPage::Refresh()
{
    const auto& owned = BeastManager::Instance().beastInfoList;
    const std::vector<const DataBeastDetail*> kinds = BeastShelf::Kinds();
    Ui("FR_LineTop").Show(!owned.empty())["LB_Count"].Text(Format("{0}/{1}", owned.size(), kinds.size()));
    Ui("BT_Transform")
        .Show(std::ranges::any_of(owned, [](const auto& beast) { return BeastShelf::IsAtTopStar(*beast); }))
        .Dot(!BeastShelf::SparePieces().empty());

    // Everything before the first kind the player lacks goes to the upper grid, the rest to the
    // lower. This holds only while Kinds puts all owned kinds first: an owned one after a missing
    // one would land among the locked.
    const auto missing = std::ranges::find_if(kinds, [](const DataBeastDetail* kind) {
        return !BeastManager::Instance().GetBeastInfo(static_cast<int>(kind->typeId));
    });
    const auto fill = [this](View card, const DataBeastDetail* kind) { ShowKind(card, *kind); };
    // The round brackets matter: with braces this would be a vector of two iterators instead of
    // the kinds between them.
    Kit::Fill(Ui("Grid_Unlocked"), std::vector(kinds.begin(), missing), fill);
    Kit::Fill(Ui("Grid_Locked"), std::vector(missing, kinds.end()), fill);
    constexpr float kUpperRow = 138, kLowerRow = -134;
    // With no beast owned the upper heading is hidden, and the lower one moves up from -134 to
    // 138.
    Ui("FR_LineDown").Show(missing != kinds.end()).GetNode().SetPosition({ 0, owned.empty() ? kUpperRow : kLowerRow });
}

void BeastListPage::ShowKind(View card, const DataBeastDetail& kind)
{
    const int typeId = static_cast<int>(kind.typeId);
    const Ptr<BeastInfo> owned = BeastManager::Instance().GetBeastInfo(typeId);
    // Makeable means not owned and with enough pieces: for a makeNeed of 50, 49 pieces open the
    // details and 50 send the request to make it.
    const bool makeable = !owned && BeastShelf::Pieces(typeId) >= kind.makeNeed;
    card.GetNode().SetName(ToText(typeId));
    BeastLook::ShowKind(card, kind);
    BeastLook::ShowPieces(card["FR_Chip"], typeId);
    // A kind that isn't owned has no BeastInfo, so a fresh one stands in for the state mark.
    BeastLook::ShowState(card["FR_State"], owned ? *owned : BeastInfo {});
    card["SP_Beast"].Tint(owned || makeable ? "paper-light" : "lilac-shade");
    if (owned) {
        BeastLook::ShowGrowth(card, owned->level, owned->star);
    } else {
        card["FR_Star"].Hide();
        card["FR_Level"].Hide();
    }
    card.Click([this, typeId, makeable] {
        if (makeable) {
            Owner<UI_Beast>().SendChange([=] { NetManager::RequestBeastMake(typeId); });
        } else {
            Owner<UI_Beast>().RefreshBeastDetail(typeId);
        }
    });
}

void BeastPieceExchange::Initialize()
{
    Ui("BT_All").Click([this] { OnPieceAllSelectClick(); });
    Ui("BT_Cancel").Click([this] { OnPieceCancelClick(); });
    Ui("BT_Transform").Click([this] { OnPieceChangeClick(); });
}

void BeastPieceExchange::OnShow()
{
    Listen(EID_UpdateGoodData, EventCallBack::Of<&BeastPieceExchange::RefreshBeastPieceChange>(this));
    RefreshBeastPieceChange();
}

// Replaces the list, and with it whatever was selected, on each change of the player's goods. The
// cells are refilled right after, because their clicks hold indexes into the list.
void BeastPieceExchange::RefreshBeastPieceChange()
{
    _selectPieceList = BeastShelf::SparePieces();
    ShowPieceListUI();
}

void BeastPieceExchange::ShowPieceListUI()
{
    Kit::Fill(Ui("Spare"), _selectPieceList, [this](View cell, const BeastPieceInfo& piece, int index) {
        // The clicks keep the index, not the piece, since the list they point into can be
        // replaced.
        const auto place = static_cast<size_t>(index);
        Kit::ShowItem(cell["Item"], piece.itemId);
        cell["LB_Name"].Text(Kit::ItemName(piece.itemId));
        cell["LB_Selected"].Text(Format("{0}/{1}", piece.selectCount, piece.totalCount));
        cell["BT_Add"].Click([this, place] { OnPieceAddClcik(place); });
        cell["BT_Reduce"].Show(piece.selectCount > 0).Click([this, place] { OnPieceDeleteClick(place); });
    });
    // One of the two buttons shows at a time: "all" while nothing is selected, "cancel" from the
    // first piece on.
    Ui("BT_All").Show(!AnySelected());
    Ui("BT_Cancel").Show(AnySelected());
    ShowPieceCanGet();
}

void BeastPieceExchange::ShowPieceCanGet()
{
    // Counted from the selected list on each redraw, so the promised goods follow every tap. The
    // line shows even with nothing selected, as long as there are spare pieces.
    const BeastShelf::Yield yield = BeastShelf::YieldOf(_selectPieceList);
    Ui("LB_StoneTips")
        .Show(!_selectPieceList.empty())
        .Text(Kit::Words("可获得{0}", Format("{0} x{1}", Kit::ItemName(yield.itemId), yield.count)));
}

void BeastPieceExchange::OnPieceAddClcik(size_t place)
{
    BeastPieceInfo& piece = _selectPieceList.at(place);
    // Stops at what the player has: with 5 of 5 selected, a further tap leaves 5.
    piece.selectCount = std::min(piece.selectCount + 1, piece.totalCount);
    ShowPieceListUI();
}

void BeastPieceExchange::OnPieceDeleteClick(size_t place)
{
    BeastPieceInfo& piece = _selectPieceList.at(place);
    piece.selectCount = std::max(piece.selectCount - 1, 0);
    ShowPieceListUI();
}

void BeastPieceExchange::OnPieceAllSelectClick()
{
    // With no spare pieces the loop below has nothing to change, so only the message is seen.
    if (_selectPieceList.empty()) {
        Kit::Say(Kit::Words("没有需要转化的碎片"));
    }
    for (BeastPieceInfo& piece : _selectPieceList) {
        piece.selectCount = piece.totalCount;
    }
    ShowPieceListUI();
}

void BeastPieceExchange::OnPieceCancelClick()
{
    for (BeastPieceInfo& piece : _selectPieceList) {
        piece.selectCount = 0;
    }
    ShowPieceListUI();
}

bool BeastPieceExchange::AnySelected() const
{
    return std::ranges::any_of(_selectPieceList, [](const BeastPieceInfo& piece) { return piece.selectCount > 0; });
}

void BeastPieceExchange::OnPieceChangeClick()
{
    if (!AnySelected()) {
        // Two reasons for nothing being selected, told apart: there are no spare pieces, or none
        // has been picked.
        Kit::Say(_selectPieceList.empty() ? Kit::Words("没有需要转化的碎片") : Kit::Words("请选择要转化的碎片"));
        return;
    }
    // Two lists in step, joined by commas, without the pieces left at 0. Items 11, 12 and 13 with
    // 3, 0 and 2 selected give "11,13" and "3,2". A piece must enter both or neither, or the
    // counts shift to other items.
    std::string ids, counts;
    for (const BeastPieceInfo& piece : _selectPieceList) {
        if (piece.selectCount > 0) {
            ids += (ids.empty() ? "" : ",") + ToText(piece.itemId);
            counts += (counts.empty() ? "" : ",") + ToText(piece.selectCount);
        }
    }
    // The strings are captured by reference, so the request has to be built before this method
    // returns.
    Send([&] { NetManager::RequestBeastPieceChange(ids, counts); });
}
