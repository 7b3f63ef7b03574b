/*
 * Runs the prayer chest from the wish to the lit prizes. The wished hero is read from PlayerEvents
 * through dreamID(), where 0 means none, and the slots, rates and requests all follow it.
 * OnClickBuy locks the reward window and sends the prayer; the answer starts PlayAnimation, which
 * lights each prize and then unlocks the window. Closing the screen stops the lights and unlocks
 * it too.
 */
#include "screens/shops/main/UI_DreamChest.h"

#include "core/events/Player.h"
#include "core/events/Shops.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerWallet.h"
#include "features/shops/stores/ShopPrices.h"
#include "net/ActionParam.h"
#include "net/requests/FestivalRequests.h"
#include "screens/account/UI_Get.h"
#include "screens/shops/main/ShopViews.h"
#include "tables/room/ItemTables.h"
#include "tables/shops/ChestTables.h"
#include "ui/kit/Kit.h"

namespace {

// These values are sent as the first argument of RequestPray, so their order must not change.
enum PrayerHandle { kChooseDream, kPray };
// A hero's pieces have the id after the hero's own. Before a wish, 201 and 202 stand in for the
// two.
constexpr int kNormalSlots = 9, kUnnamedHero = 201;

int dreamID() { return PlayerEvents::Instance().PrayDreamId; }

std::string PrayerSlot(int number) { return Format("FR_PopItem_{0}", number); }

int PrizeItemOf(const DataDreamChest& group) { return group.award_weight.at(0).at(0); }

// Takes an empty group as well and hides the slot then, as it does when the prize has no item row.
// The name label is optional because some slots may lack it.
void ShowPrizeGroup(const View& slot, Maybe<const DataDreamChest> group)
{
    const auto item = group ? TableItem::Instance().GetData(PrizeItemOf(*group)) : nullptr;
    if (slot.Show(item != nullptr).Shown()) {
        Kit::ShowIcon(slot["FR_Item"], group->icon, item->itemColor);
        slot.Optional("LB_PopItemName").Text(Kit::Words(group->name));
    }
}

void ReleaseRewards()
{
    if (const auto rewards = UI_Get::Instance()) {
        rewards->UnLock();
    }
}

}

void UI_DreamChest::Initialize()
{
    Ui("SP_BackIcon").Click([this] { Close(); });
    for (const char* button : { "SP_Add", "BT_Change" }) {
        Ui(button).Click([this] { OnClickChange(); });
    }
}

void UI_DreamChest::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    PlayerEvents::Instance().BShowPrayRedNotice = false;
    Ui("FR_ChangeHero").Hide();
    RefreshOn({ EID_freshPray, EID_PlayerBaseDataChanged });
    Screen::OnPanelOpen(param);
}

void UI_DreamChest::OnPanelClose()
{
    // The routine that would unlock the rewards ends here, so they must be unlocked by hand.
    StopAllRoutines();
    ReleaseRewards();
    Screen::OnPanelClose();
}

void UI_DreamChest::Refresh()
{
    const PlayerWallet& player = PlayerWallet::Instance();
    const auto& groups = TableDreamChest::Instance();
    auto normal = groups.GetNormalList();
    // Sorting by id gives each group a steady slot. With fewer than nine groups, resize adds null
    // pointers, and ShowPrizeGroup hides those slots.
    std::ranges::sort(normal, {}, &DataDreamChest::id);
    normal.resize(kNormalSlots);
    for (int number = 1; const DataDreamChest* group : normal) {
        ShowPrizeGroup(Ui(PrayerSlot(number++)), group);
    }
    const bool wishes = dreamID() > 0;
    // The tenth slot holds the hero's pieces: a wish for 205 shows group 206, no wish shows 202.
    ShowPrizeGroup(Ui(PrayerSlot(kNormalSlots + 1)), groups.GetData((wishes ? dreamID() : kUnnamedHero) + 1));
    ShowPrizeGroup(Ui("SP_MainIcon"), groups.GetData(dreamID()));
    Ui("SP_Add").Show(!wishes);
    Ui("BT_Change").Text(wishes ? Kit::Words("更换英雄") : Kit::Words("选择英雄"));
    for (const int count : { 1, 10 }) {
        const View button = Ui(Format("BT_Buy{0}", count)).Click([this, count] { OnClickBuy(count); });
        Kit::ShowPrice(button, { ShopPrices::kPrayerCoins, count });
        // Written after ShowPrice to replace its text with what is owned and needed, such as 3/10.
        button["LB_Price"].Text(Format("{0}/{1}", player.PrayCoin, count));
    }
    RefreshProgressbar();
    // While closed, the chooser is left alone; OnClickChange fills it on opening.
    if (Ui("FR_ChangeHero").Shown()) {
        RefershChangeHero();
    }
}

void UI_DreamChest::RefreshProgressbar()
{
    Kit::ShowProgress(Ui("FR_Progress"), PlayerEvents::Instance().PrayPercent, 100, "{0}%");
}

void UI_DreamChest::OnClickChange()
{
    Kit::Pop(Ui("FR_ChangeHero"));
    RefershChangeHero();
}

void UI_DreamChest::RefershChangeHero()
{
    ShowPrizeGroup(Ui("FR_HeroNow"), TableDreamChest::Instance().GetData(dreamID()));
    Ui("LB_NoHero").Show(dreamID() == 0);
    Kit::Fill(
        Ui("FR_Heroes"), TableDreamChest::Instance().GetDreamList(), [this](View cell, const DataDreamChest* hero) {
            const auto id = static_cast<int>(hero->id);
            ShowPrizeGroup(cell, hero);
            cell["SP_Now"].Show(id == dreamID());
            // The choice is not stored here: SP_Now follows dreamID() when the list is next
            // filled.
            cell.Click([this, id] { Send([id] { NetManager::RequestPray(kChooseDream, id, 0); }); });
        });
    ShowRates();
}

void UI_DreamChest::ShowRates()
{
    const auto& table = TableDreamChest::Instance();
    const int hero = dreamID() > 0 ? dreamID() : kUnnamedHero;
    auto groups = table.GetNormalList();
    // The hero and its pieces lead the list. Either row may be missing, so nulls are erased before
    // the weights are read.
    groups.insert(groups.begin(), { table.GetData(hero).Get(), table.GetData(hero + 1).Get() });
    std::erase(groups, nullptr);
    float sum = 0;
    for (const DataDreamChest* group : groups) {
        sum += static_cast<float>(group->weight);
    }
    // A rate is the group's share of all weights listed: weights 1, 4 and 15 add up to 20 and show
    // 5.0%, 20.0% and 75.0%. The total must therefore be complete before the first row is drawn.
    Kit::Fill(Ui("FR_RateList"), groups, [sum](View row, const DataDreamChest* group) {
        row["LB_ItemName"].Text(group->id == kUnnamedHero ? Kit::Words("[ff0000]指定英雄[-]")
                : group->id == kUnnamedHero + 1           ? Kit::Words("[ff0000]指定英雄碎片[-]")
                                                          : Kit::ItemName(PrizeItemOf(*group)));
        row["LB_Rate"].Text(Format("{0:0.0}%", sum > 0 ? 100 * static_cast<float>(group->weight) / sum : 0));
    });
}

void UI_DreamChest::OnClickBuy(int count)
{
    constexpr int kWishFirst = 530453;
    if (dreamID() == 0) {
        Kit::Say(Kit::Words(kWishFirst));
        return;
    }
    // No new prayer starts while the prizes of the last one are still lighting up.
    if (!Kit::CanPay({ ShopPrices::kPrayerCoins, count }) || _highlight.Running()) {
        return;
    }
    const auto playUIGet = [this](const Ptr<ActionResult>& result) {
        std::vector<int> group;
        for (const ActionResult& drawn : result->GetList("group")) {
            group.push_back(drawn.Get<int>("id"));
        }
        _highlight = StartRoutine(PlayAnimation(std::move(group)));
    };
    const auto pray = [&] {
        if (const auto rewards = UI_Get::Instance()) {
            // Locked before the request leaves, so that the rewards cannot cover the lights when
            // the answer comes.
            rewards->Lock();
        }
        NetManager::RequestPray(kPray, dreamID(), count, { this, playUIGet });
    };
    Send(pray, ReleaseRewards);
}

// The list is taken by value because the routine lives on after the answer's callback has
// returned.
Routine UI_DreamChest::PlayAnimation(std::vector<int> group)
{
    constexpr float kLit = 0.3f; // seconds
    struct Lit { // also when the screen closes meanwhile
        View mark;
        ~Lit() { mark.Hide(); }
    };
    for (const int id : group) {
        // The mark goes out at the end of each pass, so a group drawn twice in a row lights up
        // twice. Ten prizes take about 3 seconds.
        const Lit lit { FindParent(id)["FR_Bingo"] };
        ShopViews::PopUp(lit.mark);
        co_await Seconds(kLit);
    }
    ReleaseRewards();
}

// Normal groups are found by the slot whose number equals their id, so id 3 lights FR_PopItem_3.
// Ids without such a slot are the hero, shown in the middle, or its pieces in the tenth slot.
View UI_DreamChest::FindParent(int groupId) const
{
    if (const View slot = Ui("FR_Others").Optional(PrayerSlot(groupId))) {
        return slot;
    }
    return TableDreamChest::IsHero(groupId) ? Ui("FR_Main") : Ui(PrayerSlot(kNormalSlots + 1));
}
