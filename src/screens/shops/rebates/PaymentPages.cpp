/*
 * Draws the pages for a day's first payment and for a single large payment. Each Refresh takes the
 * claim state from the player's purchases and gives the claim button two actions: one requests the
 * reward, the other leads to the shop. DailyFirstPage also draws a row of chests for paying on a
 * number of days. OncePurchasePage stores its main prize in curWeaponType, which the preview
 * button uses later.
 */
#include "base/Log.h"
#include "core/player/PlayerPurchases.h"
#include "core/player/TreasureData.h"
#include "engine/input/ClickListener.h"
#include "net/requests/GiftRequests.h"
#include "screens/role/treasure/TreasureViews.h"
#include "screens/shops/rebates/RebatePages.h"
#include "screens/shops/rebates/UI_EventPurchaseRebate.h"
#include "settings/EventSettings.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/Event15Tables.h"
#include "tables/room/ItemTables.h"
#include "ui/kit/Kit.h"
#include "util/text/TimeText.h"

void DailyFirstPage::Refresh()
{
    static constexpr int kAward = 4;
    ShowFreeBox(EEventType::MeiRiShouChong);
    ShowRestOf(EEventType::MeiRiShouChong, Util::GetTime03Simple02);
    Kit::ShowItems(Ui("FR_Rewards"), GameDefines::MeiRiShouChongAward);
    Kit::ShowClaim(
        Ui("Claim"), Rebates::DailyFirstClaim(),
        [this] { Send([] { NetManager::RequestGetPurchaseEventAward(kAward, 0, 0); }); },
        [] { Rebates::GoShopping(); });
    // Progress is capped at the full length: with a length of 7, a count of 9 shows as 7/7.
    Kit::ShowProgress(Ui("FR_Progress"),
        std::min(PlayerPurchases::Instance().MeiRiShouChongProgress, GameDefines::MeiRiShouChongMaxLength),
        GameDefines::MeiRiShouChongMaxLength);
    Kit::Fill(Ui("ExtraChestParent"), GameDefines::MeiRiShouChongBigAwardKey,
        [this](View chest, int days) { ShowChest(chest, days); });
}

void DailyFirstPage::ShowChest(View chest, int days)
{
    // The chests share their request with the daily award and differ in the first argument, 5 here
    // and 4 there; the second tells which chest is meant.
    static constexpr int kAward = 5;
    const Kit::Claim state = Rebates::DailyFirstChest(days);
    chest["LB_Num"].Text(Kit::Words("{0}天", days));
    chest["red_notice_obj"].Show(state == Kit::Claim::Ready);
    chest["SP_Got"].Show(state == Kit::Claim::Taken);
    // The handler keeps the state from the time of drawing, so a chest that becomes ready can be
    // claimed only after the next Refresh.
    chest["BT_Chest"].Click([this, state, days] {
        if (state == Kit::Claim::Ready) {
            Send([days] { NetManager::RequestGetPurchaseEventAward(kAward, days, 0); });
        }
    });
    // The explanation starts hidden and shows only while the chest is held down. This works in
    // every state, apart from the click that claims.
    const View description = chest["LB_Des"].Hide().Text(Kit::Words("首充满{0}天可开启宝箱", days));
    ClickListener::On(chest["BT_Chest"].GetNode()).onPress.Set([description](Node&, bool down) {
        description.Show(down);
    });
}

void OncePurchasePage::Refresh()
{
    static constexpr int kMonthBags = 3;
    const int state = PlayerPurchases::Instance().OncePurchaseRebateState;
    ShowRestOf(EEventType::OncePurchase, Util::GetTime03Simple02);
    // A state above kOnceUnpaid counts as paid, and kOnceTaken also as taken. This comes before
    // the return below, so the claim button works even without a row for the pictures.
    Kit::ShowClaim(
        Ui("Claim"), Kit::ClaimOf(state > Rebates::kOnceUnpaid, state == Rebates::kOnceTaken),
        [this] { Send([] { NetManager::RequestOncePurchase648Reward(); }); }, [] { Rebates::GoShopping(kMonthBags); });
    const auto activity = TableMainActivity::Instance().GetCurData(EEventType::OncePurchase);
    const auto show
        = activity ? TableEvent15_shopshow::Instance().GetConfig(EEventType::OncePurchase, activity->Group) : nullptr;
    if (!show || show->Reward.empty() || show->Reward[0].empty()) {
        return;
    }
    // The first item of the first reward is the main prize. It is kept in the page because
    // OnClickWeaponView has no access to the row.
    curWeaponType = show->Reward[0][0];
    Ui("SP_MainPicture").Picture(show->EventBg);
    Ui("LB_WeaponName").Text(Kit::ItemName(curWeaponType));
    Ui("LB_Price").Text(Kit::Words("单笔充值{0}元即可领取", show->PriceShow));
    Kit::ShowItems(Ui("FR_Rewards"), show->Reward);
    const auto owned = TreasureData::Instance().GetMyTreasureData(curWeaponType);
    // The button is hidden only when the player has a record of this treasure with a level of 0 or
    // less.
    Ui("BT_Info").Show(!owned || owned->level > 0).Click([this] { OnClickWeaponView(); });
}

void OncePurchasePage::OnClickWeaponView()
{
    if (!TableItem::Instance().GetData(curWeaponType)) {
        Log::Error("{0}：tableitem不存在此id", curWeaponType);
        return;
    }
    // The preview hangs under the centre node of the owning screen, not under this page.
    const View centre = View(Owner<UI_EventPurchaseRebate>().GetNode())["an_center"];
    TreasureViews::PopPreview(Kit::PageNode(centre, "FR_WeaponView"), curWeaponType, {});
}
