/*
 * Runs a two-page pop-up of purchase awards with a video preview that can be enlarged. Choosing a
 * tab sets _type and leads to Refresh, which redraws the red dots and fills both pages while
 * showing only the chosen one. The claim buttons take their state from EventData, and a claim is
 * sent with the page's type and a position counted from 1.
 */
#include "screens/shops/offers/UI_EventPurchase.h"

#include "core/events/Shops.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerPurchases.h"
#include "engine/storage/Preferences.h"
#include "features/events/EventData.h"
#include "net/requests/GiftRequests.h"
#include "screens/shops/offers/HubDoor.h"
#include "settings/Animals.h"
#include "settings/EventSettings.h"
#include "tables/events/Calendar.h"
#include "ui/kit/Kit.h"
#include "ui/motion/Video.h"

namespace {

// The key carries the player's id, so several accounts on one device each keep their own mark of
// having seen the second page.
std::string TotalSeenKey() { return Format("{0}TotalPurchase", PlayerProfile::Instance().ID); }

void GoAndPay() { Calendar::Runs(EEventType::smallCard) ? OpenHubAt(HubPage::SmallCard) : OpenScreen(UIID_Event); }

}

void UI_EventPurchase::Initialize()
{
    Tabs& tabs = Tabs::On(Ui("TableContainer"));
    tabs.Add(Ui("BT_First"), [this] { OnSelectIndexChanged(kFirst); });
    tabs.Add(Ui("BT_Total"), [this] { OnSelectIndexChanged(kTotal); });
    Ui("Gif").Click([this] { Enlarge(true); });
    for (const std::string_view way : { "GifBig/SP_Mask", "FR_Enlarged", "BT_Shrink" }) {
        Ui(way).Click([this] { Enlarge(false); });
    }
    for (const std::string_view preview : { "Gif", "GifBig" }) {
        Util::VideoPlayHD(Animals::Type(Species::Lion), true, Ui(preview)["VideoGif"].GetNode());
    }
}

void UI_EventPurchase::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    RefreshOn({ EID_EventPurchaseUpdate });
    Enlarge(false);
    // Tabs are selected by the order in which Initialize added them, so 0 is the first page
    // although kFirst is 1.
    Tabs::On(Ui("TableContainer")).Select(0);
    Screen::OnPanelOpen(param);
}

void UI_EventPurchase::Enlarge(bool enlarged)
{
    Ui("Gif").Show(!enlarged);
    Ui("GifBig").Show(enlarged);
}

void UI_EventPurchase::OnSelectIndexChanged(Type type)
{
    _type = type;
    // Written before Refresh, since RefreshRedpoint reads it back and would otherwise still light
    // the dot for an unseen page.
    if (type == kTotal) {
        Preferences::SetInt(TotalSeenKey(), 1);
    }
    Refresh();
}

void UI_EventPurchase::Refresh()
{
    RefreshRedpoint();
    RefreshPurchase();
}

void UI_EventPurchase::RefreshRedpoint()
{
    const EventData& events = EventData::Instance();
    Ui("BT_First").Dot(events.IsFirstCanGet());
    Ui("BT_Total").Dot(events.IsTotalCanGet() || Preferences::GetInt(TotalSeenKey()) < 1);
}

void UI_EventPurchase::RefreshPurchase()
{
    Ui("FirstUI").Show(_type == kFirst);
    Ui("TotalUI").Show(_type == kTotal);
    ShowAward(Ui("FirstUI"), kFirst, 0);
    ShowAward(Ui("FR_Total_1"), kTotal, 0);
    ShowAward(Ui("FR_Total_2"), kTotal, 1);
}

/// The awards of the second page follow that of the first in the settings.
void UI_EventPurchase::ShowAward(View page, Type type, size_t index)
{
    const std::vector<IntLists>& awards = GameDefines::EventFirstPurchaseAwardList;
    // Place 0 belongs to the first page; indices 0 and 1 of the second page take places 1 and 2. A
    // place beyond the end of the settings shows an empty grid.
    const size_t place = type == kFirst ? 0 : index + 1;
    Kit::ShowItems(page["Grid"], place < awards.size() ? awards[place] : IntLists());
    RefreshButtonState(page["Claim"], type, index);
}

void UI_EventPurchase::RefreshButtonState(View button, Type type, size_t index)
{
    const EventData& events = EventData::Instance();
    const std::vector<int>& states = type == kFirst ? events.firstPurchase : events.totalPurchase;
    // A missing state reads as 0, neither claimable nor taken. State 1 can be claimed once the
    // total paid is at least 1, and anything above 1 counts as taken.
    const int state = index < states.size() ? states[index] : 0;
    Kit::ShowClaim(
        button, Kit::ClaimOf(state == 1 && PlayerPurchases::Instance().TotalPurchaseRMB >= 1, state > 1),
        [this, type, index] { OnGetClick(type, index); }, GoAndPay);
}

void UI_EventPurchase::OnGetClick(Type type, size_t index)
{
    Send([=] { NetManager::RequestEventPurchaseAward(type, static_cast<int>(index) + 1); });
}
