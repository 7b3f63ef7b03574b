#include "screens/events/festival/UI_ThreeCard.h"

#include "core/events/Events.h"
#include "core/player/PlayerData.h"
#include "net/requests/ShopRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/shops/offers/HubDoor.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kOpenerForGood = 1000; // more days than these

constexpr struct {
    std::string_view row;
    HubPage soldAt;
    bool (*owned)(const PlayerData&);
} kThreeCards[] = {
    { "FR_Item_1", HubPage::SmallCard, [](const PlayerData& me) { return me.IsChestVip(); } },
    { "FR_Item_2", HubPage::BigCard, [](const PlayerData& me) { return me.IsBattleVip(); } },
    { "FR_Item_3", HubPage::SmallCard, [](const PlayerData& me) { return me.RestAutoChestDays > kOpenerForGood; } },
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
    }
    Ui("SP_Exit").Click([this] { Close(); });
    Ui("FR_Finish/BT_Get").Click([this] { Send([] { NetManager::RequestGetThreeCardAward(); }); });
}

void UI_ThreeCard::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Screen::OnPanelOpen(param);
    Listen<&UI_ThreeCard::RefreshUI>(EID_ThreeCardRefresh);
    PlayerData::Instance().HasOpenThreeCard = true;
    QoDataAnalyticsManager::Instance().OnEvent("UI_SanJuan_Open");
}

void UI_ThreeCard::RefreshUI()
{
    const PlayerData& me = PlayerData::Instance();
    bool all = true;
    for (const auto& card : kThreeCards) {
        const bool owned = card.owned(me);
        Ui(card.row)["BT_Skip"].Show(!owned);
        Ui(card.row)["BT_Finish"].Show(owned);
        all = all && owned;
    }
    Ui("FR_Finish").Show(all && !me.isGetThreeCardAward);
    Ui("LB_Hint")
        .Show(!all || me.isGetThreeCardAward)
        .Text(Kit::Words(me.isGetThreeCardAward ? "大礼已经领走啦" : "三样都集齐，再送一份大礼"));
}
