/*
 * Runs the guild's buildings, its daily tasks and its shop, together with the box that sells super
 * hammers. Each page asks the server for its data when it is shown and draws itself from the
 * guild's state, again whenever the matching event arrives. Clicks check what can be checked here
 * and then send a request; the new counts come back through the events. The shop also switches the
 * wealth bar of the surrounding screen and switches it back when it is hidden.
 */
#include "screens/guild/club/GuildWorkPages.h"

#include "core/events/Guild.h"
#include "core/events/Shops.h"
#include "engine/input/Button.h"
#include "net/requests/GuildRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/guild/club/UI_Guild.h"
#include "screens/shops/stores/StorePage.h"
#include "tables/ClientConfigTables.h"
#include "tables/guild/GuildTables.h"
#include "tables/modes/ModeShopTables.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/PlayerWealthBarWidget.h"
#include "util/goods/Costs.h"
#include "util/text/FixedText.h"

namespace {

// The third place is paid for with hammers from the guild data instead of the price in its row.
constexpr int kSuperHammer = 80009, kSuperHammerPlace = 3;

// A gain is an item followed by its count; anything shorter hides the cell.
void ShowBuildingGain(View cell, const Ints& gain)
{
    if (cell.Show(gain.size() > 1).Shown()) {
        Kit::ShowItem(cell, gain[0], gain[1]);
    }
}

// The bar belongs to the screen and is shared by its pages, so a page that changes it has to set
// it back.
void ShowGuildWealth(UI_Guild& screen, ShowTheway cells)
{
    View(screen.GetNode())["WealthParent"].Get<PlayerWealthBarWidget>()->SetShowState(static_cast<int>(cells));
}

}

// --- buildings

void GuildBuildPage::OnShow()
{
    RefreshOn({ EID_GuildBuildDataUpdated, EID_GuildInfoChanged });
    NetManager::RequestGuildBuildData(MyGuild::Id());
}

void GuildBuildPage::Refresh()
{
    for (int place = 0; const DataGuildBuild* row : TableGuildBuild::Instance().getList()) {
        // The place goes up for each row, also for one that isn't drawn. It therefore stays the
        // row's position counted from 1, which names the block and is sent to the server. The test
        // of the cost lets ShowBuilding read two numbers from it.
        if (const View block = Ui().Optional(Format("BT_Hammer_{0}", ++place)); block && row->cost_str.size() > 1) {
            ShowBuilding(block, *row, place);
        }
    }
}

void GuildBuildPage::ShowBuilding(View block, const DataGuildBuild& row, int place)
{
    constexpr int kLeftToday = 20616, kUsedUp = 20563; // the last is followed by a text for each place
    const auto guild = MyGuild::Get();
    // With a limit of 3 and 1 built today, 2 are left. The label is held at 0 if the count ever
    // passes the limit.
    const int left = row.limit_daily - guild->dic_buildTimes_daily.Get(static_cast<int>(row.id));
    const Callback<> build = [this, place] { ClickBuild(place); };
    const View button = block["BT_Make"];
    ShowBuildingGain(block["FR_Item_Medal"], row.gain_pack1);
    ShowBuildingGain(block["FR_Item_Devote"], row.gain_pack2);
    block["LB_Times"].Text(Kit::Words(kLeftToday, std::max(left, 0), row.limit_daily));
    if (place == kSuperHammerPlace) {
        button["LB_Price"].Text(Format("{0}/1", guild->buildHummerCount));
        // With a hammer in stock the tap builds; without one it opens the box that sells them.
        button.Click(guild->buildHummerCount > 0 ? build : [this] { GuildPopUp::Of<GuildHammerBox>(*this).Show(); });
    } else {
        Kit::ShowPrice(button, { row.cost_str[0], row.cost_str[1] }, build);
    }
    button.Picture(left > 0 ? "ui-btn" : "ui-btn-grey");
    // This comes after both branches above, so the used-up answer is the last tap set on the
    // button. Place 2 says text 20565.
    if (left < 1) {
        button.Click([place] { Kit::Say(Kit::Words(kUsedUp + place)); });
    }
}

void GuildBuildPage::ClickBuild(int place)
{
    // The analytics event sits inside the sent action, so it is reported together with the request
    // and not for a tap that Send doesn't carry out.
    Send([place] {
        QoDataAnalyticsManager::Instance().OnEventNew(1, "4,2");
        NetManager::RequestGuildBuild_Build(place);
    });
}

void GuildHammerBox::Refresh()
{
    constexpr uint32_t kPrices = 10110; // of one, of ten, and the words of the discount
    static constexpr const char* kQuestions[] = { "是否花费{0}钻石购买1个超级锤?", "是否花费{0}钻石购买10个超级锤?" };
    const auto setting = TableClientConfig::Instance().GetData(kPrices);
    std::vector<std::string> parts = Text::Split(setting ? setting->value : "", ",");
    // Guarantees the three parts read below, even when the setting is missing or short; absent
    // ones become empty strings.
    parts.resize(3);
    Kit::ShowItem(Ui("FR_Item_Hammer"), kSuperHammer, MyGuild::Get()->buildHummerCount);
    Ui("LB_CutExtra").Text(parts[2]);
    // The offer is the number the server expects. Less one, it is the index of both the price and
    // the question, so offer 2 takes parts[1] and asks about ten hammers.
    for (const int offer : { 1, 2 }) {
        const int price = NumberOr(parts[static_cast<size_t>(offer - 1)]);
        // Tapping the price just asks; the request goes out after the player agrees.
        Kit::ShowPrice(Ui(Format("BT_Buy_{0}", offer)), { Kit::kDiamonds, price }, [offer, price] {
            Kit::Ask(
                Kit::Words(kQuestions[offer - 1], price), [offer] { NetManager::RequestGuildBuild_BuyHammer(offer); });
        });
    }
}

// --- tasks

void GuildTaskPage::OnShow()
{
    RefreshOn({ EID_GuildTaskDataUpdated });
    NetManager::RequestGuildTaskData(MyGuild::Id());
}

void GuildTaskPage::Refresh()
{
    constexpr int kNotYet = 20569;
    std::vector<const DataGuildTask*> tasks = TableGuildTask::Instance().getList();
    // Only tasks with an entry in today's progress are in play, so the lookups by ID below find
    // one.
    std::erase_if(tasks,
        [](const auto* task) { return !MyGuild::Get()->dic_taskprogress_daily.Contains(static_cast<int>(task->id)); });
    Kit::Fill(Ui("Tasks"), tasks, [this](View row, const DataGuildTask* task) {
        // The target depends on the guild's level, so the same progress can mean different things
        // after the guild has grown.
        const int id = static_cast<int>(task->id), target = task->GetTarget(MyGuild::Level());
        const int progress = MyGuild::Get()->dic_taskprogress_daily.Get(id);
        // Negative progress marks a chest that was already taken. With a target of 5, progress 3
        // is still running, 5 is ready, and -1 is taken and drawn as a full bar of 5/5.
        const Kit::Claim state = Kit::ClaimOf(progress >= target, progress < 0);
        const Callback<> open = [this, id] { Send([id] { NetManager::RequestGuildTaskOpenChest(id); }); };
        row["LB_QuestName"].Text(Util::FixedText(task->name));
        row["LB_QuestDes"].Text(Format(Util::FixedText(task->des), target));
        Kit::ShowProgress(row["FR_Progress"], progress < 0 ? target : std::min(progress, target), target);
        Kit::ShowClaim(row["Claim"], state, open);
        row["SP_ChestBgLight"].Show(state == Kit::Claim::Ready);
        // The closed chest explains itself when tapped; the ready one below opens just as the
        // claim button does.
        row["SP_Chest"].Show(progress >= 0 && progress < target).Click([] { Kit::Say(Kit::Words(kNotYet)); });
        row["SP_ChestGet"].Show(state == Kit::Claim::Ready).Click(open);
        row["SP_ChestOpen"].Show(state == Kit::Claim::Taken);
    });
}

// --- the shop

void GuildShopPage::OnShow()
{
    RefreshOn({ EID_GuildShopDataUpdated });
    ShowGuildWealth(Owner<UI_Guild>(), ShowTheway::Guild_Shop);
    NetManager::RequestGuildShopInfo(MyGuild::Id());
}

void GuildShopPage::OnHide()
{
    // The screen above is looked up with a check, as the page may be hidden when there is none to
    // restore.
    if (const auto screen = GetNode().GetAbove<UI_Guild>()) {
        ShowGuildWealth(*screen, ShowTheway::Guild);
    }
}

void GuildShopPage::Refresh()
{
    static constexpr int kLeftThisWeek = 20567;
    const Store& store = AllStores()[static_cast<size_t>(AllShopView::GuildShop)];
    Kit::Fill(Ui("FR_Goods"), store.Offers(), [this](View card, const StoreOffer& offer) {
        ShowStoreOffer(card, offer);
        const int limit = TableGuildShop::Instance().GetData(static_cast<uint32_t>(offer.id))->week_limite;
        card["LB_Tip"].Text(Kit::Words(kLeftThisWeek, std::max(offer.left.value_or(0), 0), limit));
        card.Get<Button>()->SetEnabled(false); // only its price is touched
        // The offer is copied into the tap, because the list it came from needn't outlive this
        // drawing.
        card["BT_Buy"].Click([this, offer] { ClickBuyShopitem(offer); }).GetNode().GetOrAdd<Button>();
    });
}

void GuildShopPage::ClickBuyShopitem(const StoreOffer& offer)
{
    constexpr int kSoldOut = 20568, kLocked = 20629;
    const int level = TableGuildShop::Instance().GetData(static_cast<uint32_t>(offer.id))->limit_level;
    // Keeps just the ID, so it can run after the count was chosen, when the offer may be gone.
    const Callback<int> buy(
        this, [this, id = offer.id](int count) { Send([=] { NetManager::RequestGuildShopBuy(id, count); }); });
    // Sold out is told before the level. A count is asked for only when at least two are left and
    // affordable: at a price of 30, 60 medals ask and 59 go on to a single purchase. An offer
    // without a count of what is left also goes on to the single purchase.
    if (offer.SoldOut() || MyGuild::Level() < level) {
        Kit::Say(Kit::Words(offer.SoldOut() ? kSoldOut : kLocked, level));
    } else if (offer.left > 1 && Kit::Owned(Kit::kGuildMedals) >= 2 * offer.price.count) {
        AskStoreCount(offer, buy);
    } else if (Util::GuildMedalEnough(static_cast<int>(offer.price.count),
                   { this, [this] { Owner<UI_Guild>().Select(UI_Guild::kBuildings); } })) {
        buy(1);
    }
}
