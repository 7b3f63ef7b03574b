/*
 * Shows three offers, each as owned or still for sale, and the gift for holding them. Initialize
 * wires the buttons once from kThreeCards; RefreshUI asks each row's owned function again whenever
 * the screen shows, is returned to or hears EID_ThreeCardRefresh. Claiming just sends a request.
 */
#include "screens/events/festival/UI_ThreeCard.h"

#include "core/events/Events.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerShops.h"
#include "core/player/PlayerVip.h"
#include "features/events/HubAwards.h"
#include "net/requests/ShopRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/shops/offers/HubDoor.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"

namespace {

// These rows drive both the wiring and the redraw, so the two cannot disagree. The third counts as
// owned when its remaining days exceed HubAwards::kOpenerForGood; with fewer days left it is still
// offered.
constexpr struct {
    std::string_view row;
    HubPage soldAt;
    EUIResID offer; // what the card's picture opens
    bool (*owned)();
} kThreeCards[] = {
    { "FR_Item_1", HubPage::SmallCard, UIID_EventMounth_1, [] { return PlayerVip::Instance().IsChestVip(); } },
    { "FR_Item_2", HubPage::BigCard, UIID_EventMounth_2, [] { return PlayerVip::Instance().IsBattleVip(); } },
    { "FR_Item_3", HubPage::SmallCard, UIID_EventMounth_1,
        [] { return PlayerShops::Instance().RestAutoChestDays > HubAwards::kOpenerForGood; } },
};

}

void UI_ThreeCard::Initialize()
{
    constexpr int kOwned = 20400;
    for (const auto& card : kThreeCards) {
        Ui(card.row)["BT_Skip"].Click([page = card.soldAt] {
            OpenHubAt(page);
            QoDataAnalyticsManager::Instance().OnEvent("UI_SanJuan_Click");
        });
        Ui(card.row)["BT_Finish"].Click([] { Kit::Say(Kit::Words(kOwned)); });
        Ui(card.row)["SP_Card"].Click([offer = card.offer] { OpenScreen(offer); });
    }
    Ui("SP_Exit").Click([this] { Close(); });
    Ui("FR_Finish/BT_Get").Click([this] { Send([] { NetManager::RequestGetThreeCardAward(); }); });
}

void UI_ThreeCard::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Screen::OnPanelOpen(param);
    Listen<&UI_ThreeCard::RefreshUI>(EID_ThreeCardRefresh);
    PlayerDaily::Instance().HasOpenThreeCard = true;
    QoDataAnalyticsManager::Instance().OnEvent("UI_SanJuan_Open");
}

void UI_ThreeCard::RefreshUI()
{
    for (const auto& card : kThreeCards) {
        const bool owned = card.owned();
        Ui(card.row)["BT_Skip"].Show(!owned);
        Ui(card.row)["BT_Finish"].Show(owned);
    }
    // The gift does not follow from the three flags above: HubAwards decides whether it waits.
    Ui("FR_Finish").Show(HubAwards::ThreeCardsWait());
}
