#include "screens/events/wish/GiftWin.h"

#include "net/NetManager.h"
#include "ui/framework/UIHelp.h"
#include "util/LogManager.h"

namespace {

constexpr const char* kGrid = "Scroll View/Grid";
constexpr int kFreeBox = 44;

}

void GiftWin::OnCreate()
{
    if (!GetNode().Find(kGrid)) {
        LogManager::LogError("GiftWin has no grid");
    }
    for (const char* box : { "FR_FreeBox", "FR_FreeBox/FR_Box/SP_Box" }) {
        Click(box, [] { NetManager::Instance().RequestGetFreeBox(kFreeBox); });
    }
}

Maybe<Node> GiftWin::Slot(int row, int slot)
{
    const auto grid = GetNode().Find(kGrid);
    return grid ? UIHelp::GetChild(UIHelp::GridItem(*grid, row), Format("FR_Grid_{0}", slot + 1)) : nullptr;
}

void GiftWin::UpdateOffer(int row, const Offer& offer)
{
    const auto grid = GetNode().Find(kGrid);
    if (!grid) {
        return;
    }
    Node& cell = UIHelp::GridItem(*grid, row);
    cell.SetActive(true);
    UIHelp::UpdateLabelText(cell, "BT_Buy/Label",
        offer.limit < 1 ? Format("{0}元", offer.price)
                        : Format("{0}元({1}/{2})", offer.price, offer.bought, offer.limit));
    UIHelp::SetActive(cell, "BT_Buy", !offer.soldOut);
    UIHelp::SetActive(cell, "BT_Sellout", offer.soldOut);
    UIHelp::SetActive(cell, "SP_Daily", offer.daily);
    UIHelp::RegEvent(cell, "BT_Buy", [this, row](Node&) { OnBuyClickCallback(row); });
}

void GiftWin::UpdateData(int row, int slot, const WishItem& item, bool chosen)
{
    const auto cell = Slot(row, slot);
    UIHelp::SetActive(cell, "FR_Item", chosen);
    UIHelp::SetActive(cell, "BT_Gird", !chosen);
    for (const char* button : { "BT_Gird", "FR_Item/SP_Icon" }) {
        UIHelp::RegEvent(cell, button, [this, row, slot](Node&) { OnRequestCallback(row, slot); });
    }
    if (const auto content = chosen ? UIHelp::GetChild(cell, "FR_Item") : nullptr) {
        ShowItem(*content, item);
    }
}

void GiftWin::SetActive(int row, int slot, bool on)
{
    UIHelp::SetActive(Slot(row, slot), "FR_Item", on);
    UIHelp::SetActive(Slot(row, slot), "BT_Gird", on);
}

void GiftWin::UpdateDailyAwardState(int state)
{
    UIHelp::SetActive(GetNode(), "FR_FreeBox/SP_BoxOpen", state == 2);
    UIHelp::SetActive(GetNode(), "FR_FreeBox/FR_Box", state != 2);
    UIHelp::SetActive(GetNode(), "FR_FreeBox/FR_Box/FR_RedNotice", state != 1);
}

void GiftWin::EndUpdate(int count)
{
    if (const auto grid = GetNode().Find(kGrid)) {
        UIHelp::SetGridElementActive(*grid, count);
        if (const auto layout = grid->Get<Layout>()) {
            layout->Reposition();
        }
    }
}
