#include "screens/missions/RetrieveView.h"

#include "core/player/PlayerData.h"
#include "features/home/MainFastShowManager.h"
#include "features/missions/ResourceBackManager.h"
#include "net/NetManager.h"
#include "screens/OpenScreen.h"
#include "screens/missions/UI_ResourceReturn.h"
#include "tables/missions/ResourceTables.h"
#include "ui/kit/Kit.h"

#include <cmath>

void RetrieveView::OnShow()
{
    MainFastShowManager::Instance().SetTodayResourceBackEnter(false);
    EventManager::Instance().SendEvent(EID_MissionRepoint);
    RefreshOn({ EID_ResourceBack });
    Ui("BT_Vip").Show(UI_ResourceReturn::IsGranted()).Click([] { OpenScreen(UIID_ResourceReturn); });
}

void RetrieveView::Refresh()
{
    constexpr int kAllForGold = 3050106;
    const ResourceBackManager& missed = ResourceBackManager::Instance();
    const auto first = TableResourceBack::Instance()[1];
    Kit::Fill(
        Ui("Activities"), missed.OpenActivities(), [this](View row, ActivityType type) { onItemUpdate(row, type); });
    Ui("LB_AllGold").Text(Kit::Words(kAllForGold, first ? ToInt(first->GoldRate * 100) : 0));
    Ui("FR_AllGold").Show(!missed.HasAllGoldBuyAndNoDatas());
    Offer(Ui("BT_AllGold"), {}, CostResourceType::Gold);
    Offer(Ui("BT_AllDiamond"), {}, CostResourceType::Diamond);
}

void RetrieveView::onItemUpdate(View row, ActivityType type)
{
    const auto share = [](float rate) { return Kit::Words(3050107, ToInt(std::nearbyint(rate * 100))); };
    const ResourceBackManager& missed = ResourceBackManager::Instance();
    const DataResourceBack& data = *TableResourceBack::Instance()[static_cast<uint32_t>(type)];
    const bool goldUsed = missed.HasGoldBuy(type);
    IntLists items;
    for (const auto& [item, count] : missed.GetResourceListItems(type)) {
        items.push_back({ item, count });
    }
    row["LB_Functon"].Text(Kit::Words(data.TitleId));
    Kit::Fill(row["Awards"], items, [](View cell, const Ints& item) { Kit::ShowItem(cell, item[0], item[1]); });
    row["FR_Gold"].Show(!goldUsed)["LB_Share"].Text(share(data.GoldRate));
    row["FR_Diamond/LB_Share"].Text(share(data.DiamondRate - (goldUsed ? data.GoldRate : 0)));
    Offer(row["BT_Gold"], type, CostResourceType::Gold);
    Offer(row["BT_Diamond"], type, CostResourceType::Diamond);
}

void RetrieveView::Offer(View button, std::optional<ActivityType> type, CostResourceType currency)
{
    constexpr int kNothingLeft = 4433;
    const ResourceBackManager& missed = ResourceBackManager::Instance();
    const int cost = type ? missed.Calculate(*type, currency) : missed.Calculate(currency);
    Kit::ShowPrice(button, { currency == CostResourceType::Gold ? Kit::kGold : Kit::kDiamonds, cost }, [=, this] {
        if (type ? ResourceBackManager::Instance().HasDiamondBuy(*type) : ResourceBackManager::Instance().HasAllBuy()) {
            Kit::Say(Kit::Words(kNothingLeft));
            return;
        }
        Send([&] {
            NetManager::Instance().BuyResourceBack(
                type ? static_cast<int>(*type) : 0, cost, static_cast<int>(currency), !type);
        });
    });
}
