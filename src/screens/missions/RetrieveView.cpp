/*
 * Offers missed resources for gold or diamonds, either for one activity or for all at once.
 * Refresh fills the offers for everything and then a row for each open activity. Both go through
 * Offer, where an empty type stands for all, and a tap leads on to Buy with the cost that was
 * shown. The state of the purchases lives in ResourceBackManager, and EID_ResourceBack brings the
 * page up to date.
 */
#include "screens/missions/RetrieveView.h"

#include "core/events/Missions.h"
#include "features/home/MainFastShowManager.h"
#include "features/missions/ResourceBackManager.h"
#include "net/requests/PowerRankRequests.h"
#include "screens/missions/UI_ResourceReturn.h"
#include "tables/missions/ResourceTables.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"

#include <cmath>

namespace {

// Whatever is not gold is priced in diamonds.
Kit::Price BuyBackPrice(CostResourceType currency, int cost)
{
    return { currency == CostResourceType::Gold ? Kit::kGold : Kit::kDiamonds, cost };
}

}

void RetrieveView::OnShow()
{
    // The flag is cleared before the event goes out, so that whoever answers EID_MissionRepoint
    // already finds the new state.
    MainFastShowManager::Instance().SetTodayResourceBackEnter(false);
    EventManager::Instance().SendEvent(EID_MissionRepoint);
    RefreshOn({ EID_ResourceBack });
    Ui("BT_Vip").Show(UI_ResourceReturn::IsGranted()).Click([] { OpenScreen(UIID_ResourceReturn); });
}

void RetrieveView::Refresh()
{
    ShowGoldAndDiamond();
    UpdateScrollView();
}

void RetrieveView::ShowGoldAndDiamond()
{
    constexpr int kAllForGold = 3050106;
    // Row 1 stands in for all activities in the text of the gold share; without that row the text
    // shows 0.
    const auto first = TableResourceBack::Instance()[1];
    Ui("LB_AllGold").Text(Kit::Words(kAllForGold, first ? ToInt(first->GoldRate * 100) : 0));
    Ui("FR_AllGold").Show(!ResourceBackManager::Instance().HasAllGoldBuyAndNoDatas());
    Offer(Ui("BT_AllGold"), {}, CostResourceType::Gold);
    Offer(Ui("FR_BT_Onekey/BT_OneKey"), {}, CostResourceType::Diamond);
}

void RetrieveView::UpdateScrollView()
{
    Kit::Fill(Ui("Activities"), ResourceBackManager::Instance().OpenActivities(),
        [this](View row, ActivityType type) { onItemUpdate(row, type); });
}

void RetrieveView::onItemUpdate(View row, ActivityType type)
{
    // Rounded before the conversion, so a product that falls just short of 29 reads as 29.
    const auto share = [](float rate) { return Kit::Words(3050107, ToInt(std::nearbyint(rate * 100))); };
    const ResourceBackManager& missed = ResourceBackManager::Instance();
    // Dereferenced without a test: an open activity must have its row in the table.
    const DataResourceBack& data = *TableResourceBack::Instance()[static_cast<uint32_t>(type)];
    const bool goldUsed = missed.HasGoldBuy(type);
    IntLists items;
    for (const auto& [item, count] : missed.GetResourceListItems(type)) {
        items.push_back({ item, count });
    }
    row["LB_Functon"].Text(Kit::Words(data.TitleId));
    Kit::ShowItems(row["Awards"], items);
    row["FR_Gold"].Show(!goldUsed)["LB_Share"].Text(share(data.GoldRate));
    // Once gold has been used, diamonds bring only the rest. With a DiamondRate of 1 and a
    // GoldRate of 0.4 the row offers 60 percent, and 100 before that.
    row["FR_Diamond/LB_Share"].Text(share(data.DiamondRate - (goldUsed ? data.GoldRate : 0)));
    Offer(row["BT_Gold"], type, CostResourceType::Gold);
    Offer(row["BT_Diamond"], type, CostResourceType::Diamond);
}

void RetrieveView::Offer(View button, std::optional<ActivityType> type, CostResourceType currency)
{
    const ResourceBackManager& missed = ResourceBackManager::Instance();
    const int cost = type ? missed.Calculate(*type, currency) : missed.Calculate(currency);
    Kit::ShowPrice(button, BuyBackPrice(currency, cost));
    // The cost is copied into the tap, so Buy checks and sends the very number on the button, even
    // if the manager would reckon differently by then.
    button.Click([=, this] { Buy(type, currency, cost); });
}

void RetrieveView::Buy(std::optional<ActivityType> type, CostResourceType currency, int cost)
{
    constexpr int kNothingLeft = 4433, kLacksGold = 450383, kLacksDiamonds = 450384;
    const ResourceBackManager& missed = ResourceBackManager::Instance();
    // Asked before the price, so a player for whom nothing is left hears that and not that he
    // lacks money.
    if (type ? missed.HasDiamondBuy(*type) : missed.HasAllBuy()) {
        Kit::Say(Kit::Words(kNothingLeft));
    } else if (const Kit::Price price = BuyBackPrice(currency, cost); Kit::CanPay(price)) {
        Send([=] {
            // A purchase of all sends 0 as the type, and the last argument tells it from that of a
            // single activity.
            NetManager::BuyResourceBack(type ? static_cast<int>(*type) : 0, cost, static_cast<int>(currency), !type);
        });
    } else if (type) {
        Kit::Say(Kit::Words(currency == CostResourceType::Gold ? kLacksGold : kLacksDiamonds));
    }
}
