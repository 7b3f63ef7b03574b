/*
 * Trades souls for the stock that a unit's next level lacks. CostCount sets the amount for the
 * drawing and the request alike and reads the player's data on each call, so the request follows
 * what is owned at the click.
 */
#include "screens/room/unit/UnitSoulBox.h"

#include "core/player/PlayerTutorial.h"
#include "core/player/UnitData.h"
#include "net/requests/UnitRequests.h"
#include "screens/room/RoomGuide.h"
#include "screens/room/UI_MyroomNew.h"
#include "screens/room/unit/UnitDetail.h"
#include "tables/room/ItemTables.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/framework/OpenHow.h"
#include "ui/kit/Kit.h"
#include "util/goods/Items.h"

void UnitSoulBox::Initialize()
{
    for (const char* closer : { "SP_BgMask", "BT_Close", "BT_Cancel" }) {
        Ui(closer).Click([this] { Hide(); });
    }
    Ui("BT_Okay").Click([this] { Exchange(); });
}

void UnitSoulBox::OnShow()
{
    // Opening the box is what completes the lesson; no exchange is needed.
    if (!PlayerTutorial::Instance().isNewbeeFinished(RoomGuide::kSoulLesson)) {
        NewbeeGuide::Instance().SendStepToServer(RoomGuide::kSoulLesson);
    }
}

int UnitSoulBox::CostCount() const
{
    // Needs an owned unit. If the level costs 10 and 4 are in stock, 6 are lacking: 20 souls give
    // 6, and 2 souls give 2. A stock of 12 would give -2, which becomes 0.
    const int lacking = Unit().LevelCost().stock - Unit().Owned()->pieceCount;
    return std::clamp(lacking, 0, Util::GetGoodCountByItemId(Unit().Base().Row().soulId));
}

void UnitSoulBox::Refresh()
{
    constexpr int kNoSouls = 530225, kOffer = 530226;
    const RoomUnit base = Unit().Base();
    const int soul = base.Row().soulId, owned = Util::GetGoodCountByItemId(soul);
    for (const auto& [cell, item] : { std::pair("FR_ItemLeft", soul), { "FR_ItemRight", base.Row().itemId } }) {
        Kit::ShowItem(Ui(cell), item);
        Ui(cell)["LB_Num"].Text(Format("x{0}", CostCount()));
    }
    if (const auto item = TableItem::Instance().GetData(soul)) {
        Ui("SP_SoulIcon").Picture(item->icon);
    }
    Ui("LB_Count").Text(Format("x{0}", owned));
    Ui("LB_Content")
        .Text(owned > 0 ? Kit::Words(kOffer, CostCount(), Kit::ItemName(soul), base.Name()) : Kit::Words(kNoSouls));
}

void UnitSoulBox::Exchange()
{
    constexpr int kSouls = 17;
    if (CostCount() < 1) {
        OpenHow(kSouls);
        return;
    }
    UnitDetail& detail = Room().Detail();
    // The answer goes to the detail window, since this box hides right after asking.
    NetManager::RequestChangeSoul(
        Unit().typeId, Unit().isAnimal, CostCount(), { &detail, [&detail] { detail.Redraw(); } });
    Hide();
}
