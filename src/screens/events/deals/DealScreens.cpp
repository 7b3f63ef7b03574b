/*
 * Supplies the two kinds of daily pack tab and registers them along with the daily discount tab.
 * Both kinds join a table of packs with the player's state from EventData into the Offer that
 * their base class draws, and send claims through their own request. They differ in card product,
 * length and texts, and the new kind adds a purchase of the whole day and a mark on diamond
 * awards.
 */
#include "families/DealScreens.h"
#include "features/events/EventData.h"
#include "net/requests/GiftRequests.h"
#include "platform/PurchaseManager.h"
#include "screens/events/deals/DailyDiscountTab.h"
#include "screens/events/deals/DailyPackTab.h"
#include "tables/events/Calendar.h"
#include "tables/shops/DailyRechargeTables.h"
#include "ui/kit/Kit.h"

namespace {

// Refresh draws the base's view first and then wires the card button, which lies outside what the
// base handles.
class OldDailyPackTab final : public DailyPackTab {
public:
    void Refresh() override { RefreshDailyRecharge(); }

private:
    void RefreshDailyRecharge()
    {
        ShowOffer();
        Ui("FR_Buy/BT_Buy").Click([this] { ShowDailyWeekBuyUI(); });
    }

    // Built from EventData on every call, so callers see the state as it is then and must not
    // expect changes to a returned copy to last.
    Offer Today() const override
    {
        const EventData& events = EventData::Instance();
        Offer offer { .group = events.dailyGroup,
            .packs = {},
            .hasCard = events.buyWeekCard,
            .cardStart = events.weekCardStartTime,
            .cardProduct = 90000,
            .cardDays = 7,
            .daysLeftText = 530318 };
        for (const DataDailyRecharge* row : TableDailyRecharge::Instance().GetListByGroup(offer.group)) {
            // The table gives product and awards, the state gives id and taken. A row for which no
            // state is found is left out, so the tab can show fewer packs than the table lists.
            if (const auto state = events.GetDailyRechargeInfo(static_cast<int>(row->id))) {
                offer.packs.push_back({ state->id, row->rechargeId, row->award, state->isGet });
            }
        }
        return offer;
    }

    // type goes out as its number: 1 for the single pack with this id, 2 for all packs, where the
    // caller passes 0 as the id.
    void Claim(ClaimType type, int id) const override { NetManager::RequestDailyRechargeAward(type, id); }
};

/// It also sells all of one day's packs at once.
class NewDailyPackTab final : public DailyPackTab {
public:
    void Refresh() override { RefreshDailyRechargeNew(); }

private:
    void RefreshDailyRechargeNew()
    {
        constexpr int kWholeDay = 90009; // a product
        const EventData& events = EventData::Instance();
        // The card is on sale while this separate activity runs. Outside it the tip and the button
        // are hidden, but a card already held still works, as ShowOffer does not look at this
        // flag.
        const bool sellsCard = Calendar::Runs(EEventType::MeiRiTeHui158);
        ShowOffer();
        Ui("FR_OnekeyFinish").Show(events.dailyOneKeyBuy > 0);
        Ui("FR_Buy/LB_Tip").Show(sellsCard);
        Ui("FR_Buy/BT_AllBuy").Show(sellsCard).Click([this] { ShowDailyWeekBuyUI(); });
        // Goes away once the day's purchase is recorded. Its product is paid for directly and does
        // not pass through Offer or Claim.
        Ui("FR_Buy/BT_OneKeyBuy")
            .Show(!events.IsToadyPurchaseGet())
            .Text(Kit::Words("全部 {0}", PurchaseManager::PriceText(kWholeDay)))
            .Click([] { PurchaseManager::Instance().Purchase(kWholeDay); });
    }

    Offer Today() const override
    {
        const EventData& events = EventData::Instance();
        Offer offer { .group = events.dailyGroupNew,
            .packs = {},
            .hasCard = events.buyWeekCardNew,
            .cardStart = events.weekCardStartTimeNew,
            .cardProduct = 90010,
            .cardDays = 10,
            .daysLeftText = 3319202 };
        for (const auto* row : TableEvent11_DailyRechargeTableNew::Instance().GetListByGroup(offer.group)) {
            if (const auto state = events.GetDailyRechargeInfoNew(static_cast<int>(row->ID))) {
                offer.packs.push_back({ state->id, row->RechargeID, row->RewardString, state->isGet });
            }
        }
        return offer;
    }

    void Claim(ClaimType type, int id) const override { NetManager::RequestDailyRechargeAwardNew(type, id); }

    // Replaces the base's plain list in order to mark diamonds in paid packs as doubled; free
    // packs show the same award without the mark.
    void ShowAwards(const View& cells, const Pack& pack) const override
    {
        IntLists awards = pack.awards;
        // The cells read award[0] and award[1], so shorter entries must go first. Erasing works on
        // a copy and leaves the pack's own list as it was.
        std::erase_if(awards, [](const Ints& award) { return award.size() < 2; });
        Kit::Fill(cells, awards, [paid = pack.product > 0](View cell, const Ints& award) {
            Kit::ShowItem(cell, award[0], award[1]);
            cell["FR_Double"].Show(paid && award[0] == Kit::kDiamonds);
        });
    }
};

}

void AddDealScreens(ComponentTable& all)
{
    all.Add<OldDailyPackTab>("FR_Detail_22_136LiBao");
    all.Add<NewDailyPackTab>("FR_Detail_22_New136LiBao");
    all.Add<DailyDiscountTab>("FR_Detail_38_MeiRiZhekou");
}
