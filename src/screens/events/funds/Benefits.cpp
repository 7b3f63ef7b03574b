/*
 * Shows how many players have bought an offer, and the awards that open at given numbers of
 * buyers. A tap on a page's box requests fresh figures, and the reply draws the frame and scrolls
 * it to the start. A claim's reply draws it again without scrolling, so the player keeps their
 * place.
 */
#include "screens/events/funds/Benefits.h"

#include "core/player/PlayerPurchases.h"
#include "features/events/funds/SharedBenefits.h"
#include "net/requests/ServiceRequests.h"
#include "screens/tips/UI_Tips.h"
#include "tables/shops/VipTables.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kBuyersSoFar = 3060021, kBuyersNeeded = 3060020; // texts

void ShowBenefit(const View& line, PlayerBenefits kind, const DataPlayerBenefits& row)
{
    const Kit::Claim state = SharedBenefits::StateOf(kind, row);
    Kit::ShowItem(line["FR_Item"], row.award.at(0).at(0), row.award.at(0).at(1));
    line["LB_Num"].Text(Kit::Words(kBuyersNeeded, row.PlayerCounts));
    line["Bt_Unfinish"].Show(state == Kit::Claim::NotYet);
    line["Bt_Got"].Show(state == Kit::Claim::Taken);
    // The handler copies the kind and the id, so it needs nothing from the row after drawing.
    line["Bt_Get"].Show(state == Kit::Claim::Ready).Click([kind, id = static_cast<int>(row.ID)] {
        NetManager::GainBenefits(kind, id, [kind](auto&&...) {
            // The reply may come after the frame was closed, and Draw calls Show, which would open
            // it again.
            if (TipFrame::Get<BenefitsFrame>().Shown()) {
                UI_Tips::Instance()->DisplayPlayerBenefitsCallback(static_cast<int>(kind));
            }
        });
    });
}

}

void RefreshBenefits(const View& page, PlayerBenefits kind)
{
    const auto number = static_cast<int>(kind);
    const View box = page["FR_Welfare"].Click([number] { UI_Tips::Instance()->DisplayPlayerBenefits(number); });
    box["LB_Num"].Text(Kit::Words(kBuyersSoFar, UI_Tips::CalPlayerBenefitsCount(number)));
    box["FR_RedNotice"].Show(SharedBenefits::GetPlayerBenefitsNotice(kind));
}

void BenefitsFrame::Draw(PlayerBenefits kind)
{
    const View frame(GetNode());
    HideOnClick({ "bg/SP_BgMask", "BT_Close" });
    Show();
    frame["SP_Wood/LB_Title"].Text(Kit::Words(kBuyersSoFar, UI_Tips::CalPlayerBenefitsCount(static_cast<int>(kind))));
    std::vector<const DataPlayerBenefits*> rows = SharedBenefits::Rows(kind);
    // False sorts before true, so taken awards sink to the end and each group runs by ID: with 1
    // taken, 2 and 3 come first.
    std::ranges::sort(rows, {}, [kind](const DataPlayerBenefits* row) {
        return std::pair(SharedBenefits::StateOf(kind, *row) == Kit::Claim::Taken, row->ID);
    });
    Kit::Fill(frame["Scroll View"], rows,
        [kind](View line, const DataPlayerBenefits* row) { ShowBenefit(line, kind, *row); });
}

void BenefitsFrame::ScrollToStart() { Kit::ScrollTo(View(GetNode())["Scroll View"]); }

int UI_Tips::CalPlayerBenefitsCount(int kind)
{
    // An offer without a record counts as having no buyers.
    const auto known = PlayerPurchases::Instance().PlayerBenefits.Find(static_cast<PlayerBenefits>(kind));
    return known ? known->count : 0;
}

void UI_Tips::DisplayPlayerBenefits(int kind)
{
    NetManager::RequestBenefits(static_cast<PlayerBenefits>(kind), [this, kind](auto&&...) {
        // Drawn first, so that the scroll acts on the new lines.
        DisplayPlayerBenefitsCallback(kind);
        TipFrame::Get<BenefitsFrame>().ScrollToStart();
    });
}

void UI_Tips::DisplayPlayerBenefitsCallback(int kind)
{
    TipFrame::Get<BenefitsFrame>().Draw(static_cast<PlayerBenefits>(kind));
}
