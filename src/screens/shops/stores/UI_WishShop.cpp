/*
 * Runs the wish shop as four tabbed pages: a daily award with picks, missions, gifts, and goods
 * sorted by category. Each page draws itself from the tables and the player's records, and does so
 * again on EID_WishShopChanged, so the views hold next to no state. The daily picks live in
 * PlayerEvents, and the goods page alone remembers something, its category. The screen around them
 * wires the tabs, picks the page to open with and keeps the dots on two of the tabs.
 */
#include "screens/shops/stores/UI_WishShop.h"

#include "core/events/Shops.h"
#include "core/player/EventRecords.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerLevel.h"
#include "features/HowType.h"
#include "features/UnLockType.h"
#include "features/missions/Unlocking.h"
#include "features/shops/stores/LimitShopItemAdapter.h"
#include "features/shops/stores/WishMissions.h"
#include "features/shops/stores/WishPurchases.h"
#include "net/requests/FestivalRequests.h"
#include "platform/PurchaseManager.h"
#include "screens/shops/stores/StorePage.h"
#include "screens/tips/UI_Tips.h"
#include "tables/ClientConfigTables.h"
#include "tables/events/WishTables.h"
#include "tables/shops/RechargeTables.h"
#include "ui/framework/OpenHow.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/UI_NetMask.h"
#include "ui/kit/Kit.h"
#include "util/Jumps.h"
#include "util/Time.h"
#include "util/goods/Items.h"

namespace {

// Gives the pages their shared subscription; OnShow is final, so a page has just its own Refresh
// and Initialize to fill in.
class WishShopPage : public Page {
    void OnShow() final { RefreshOn({ EID_WishShopChanged }); }
};

/// One award is fixed, and three more are picked from six.
class WishDailyPage final : public WishShopPage {
    static constexpr size_t kPicks = 3, kChoices = 6;
    // The ids run on from 3306628, so the order of the names must stay as it is.
    enum Texts { kAlwaysGiven = 3306628, kNoMorePicks, kTooFewPicks, kPicked };

    void Initialize() override
    {
        Ui("FR_Fixed/BT_Refuse").Click([] { Kit::Say(Kit::Words(kAlwaysGiven)); });
    }

    void Refresh() override
    {
        const PlayerEvents& player = PlayerEvents::Instance();
        // The row follows the level recorded for the day and not the player's present level.
        // Without a row the page keeps what it showed.
        const auto row = TableWishDaily::Instance().GetDataByLevel(player.todayWishShopLevel);
        if (!row) {
            return;
        }
        ShowChoice(Ui("FR_Fixed/BT_Refuse"), row->FixedAward.at(0), true);
        Ui("LB_SelectTips").Text(Kit::Words(kPicked, std::ssize(player.wishShopWishList)));
        // The award counts as reached from the start, so the button answers even with too few
        // picks, and Take then says how many there are. The grey picture below is a hint and
        // blocks nothing.
        Kit::ShowClaim(Ui("FR_Claim"), Kit::ClaimOf(true, player.todayWishShopGet), [this] { Take(); });
        Ui("BT_Get").Picture(player.wishShopWishList.size() == kPicks ? "ui-btn" : "ui-btn-grey");
        IntLists choices = row->Select;
        // The minimum lets resize cut the list but not pad it with empty rewards, on which
        // ShowChoice would fail.
        choices.resize(std::min(choices.size(), kChoices));
        Kit::Fill(Ui("Grid"), choices, [this](View card, const Ints& reward, int index) {
            ShowChoice(card, reward, std::ranges::count(PlayerEvents::Instance().wishShopWishList, index) > 0);
            // GetOrAdd keeps a card that is filled again from gaining a second counter.
            card.Click([this, index] { Toggle(index); }).GetNode().GetOrAdd<CountsTaps>();
        });
    }

    static void ShowChoice(View card, const Ints& reward, bool picked)
    {
        // A reward is an item id followed by a count, so it needs two entries.
        Kit::ShowItem(card["FR_Item"], reward.at(0), reward.at(1));
        card["LB_Name"].Text(Kit::ItemName(reward[0]));
        card["SP_Gou"].Show(picked);
    }

    // The record is changed before the redraw because Refresh reads the picks from there.
    void SetPicks(const Ints& picks)
    {
        PlayerEvents::Instance().wishShopWishList = picks;
        Refresh();
    }

    void Toggle(int index)
    {
        // A copy, since SetPicks overwrites the record and the old picks are needed to go back to.
        const Ints before = PlayerEvents::Instance().wishShopWishList;
        Ints picks = before;
        if (PlayerEvents::Instance().todayWishShopGet) {
            return;
        }
        // Nothing erased means that the index wasn't picked yet, so it is added. From {0, 4} a tap
        // on 4 leaves {0}, and a tap on 2 gives {0, 4, 2}; a further tap on 5 makes four and is
        // refused, with the record untouched.
        if (std::erase(picks, index) == 0) {
            picks.push_back(index);
        }
        if (picks.size() > kPicks) {
            Kit::Say(Kit::Words(kNoMorePicks));
        } else {
            // The new picks show before the request goes out, and the second callback puts the old
            // ones back. That one holds its copy by value because it may run after this method has
            // returned; the first refers to locals and so has to run during the call.
            Send(
                [&] {
                    SetPicks(picks);
                    NetManager::RequestWishShopDailyAwardChooseChanged(picks);
                },
                [this, before] { SetPicks(before); });
        }
    }

    void Take()
    {
        if (const Ints& picks = PlayerEvents::Instance().wishShopWishList; picks.size() != kPicks) {
            Kit::Say(Kit::Words(kTooFewPicks, std::ssize(picks)));
        } else {
            Send([] { NetManager::RequestWishShopDailyAward(); });
        }
    }
};

class WishMissionPage final : public WishShopPage {
    void Refresh() override
    {
        std::vector<const DataWishMission*> missions;
        for (const DataWishMission& mission : TableWishMission::Instance().Values()) {
            if (WishMissions::bMissionUnlocked(mission)) {
                missions.push_back(&mission);
            }
        }
        // Claimable missions come first, then those under way, then the rest, and those not open
        // last. Openness is tested first, so a closed mission sinks whatever its state. The sort
        // is stable and keeps the table's order within a rank.
        std::ranges::stable_sort(missions, {}, [](const DataWishMission* mission) {
            const int state = WishMissions::TaskOf(*mission).State;
            return !WishMissions::bMissionOpen(*mission) ? 4
                : state == WishMissions::Claimable       ? 1
                : state == WishMissions::UnderWay        ? 2
                                                         : 3;
        });
        Kit::Fill(
            Ui("FR_List"), missions, [this](View row, const DataWishMission* mission) { ShowMission(row, *mission); });
    }

    void ShowMission(View row, const DataWishMission& mission)
    {
        const PlayerEvents::TaskData task = WishMissions::TaskOf(mission);
        // The target is the second entry of MissionValue, which must therefore hold two.
        const int target = mission.MissionValue.at(1);
        // Just a mission that is both unfinished and closed waits: it shows its time in place of
        // the button. One at 5 of 5 keeps its button even when closed, while one at 3 of 5 loses
        // it.
        const bool reached = task.Step >= target, waits = !reached && !WishMissions::bMissionOpen(mission);
        row["SP_Function"].Picture(mission.MissionIcon);
        row["SP_Ongoing"].Show(WishMissions::bMissionOpen(mission));
        row["LB_Name"].Text(Kit::Words(mission.MissionName));
        row["LB_Open"].Text(Kit::Words(mission.MissionDay));
        row["LB_Mission"].Text(Kit::Words(mission.MissionDes, target));
        row["LB_Time"].Show(waits).Text(Kit::Words(mission.MissionTime));
        Kit::ShowProgress(row["LB_Times"], task.Step, target);
        Kit::ShowItems(row["Grid"], mission.MissionAward);
        const auto claim = [this, id = static_cast<int>(mission.ID)] {
            Send([id] { NetManager::RequestWishShopMissionAward(id); });
        };
        const auto go = [unlock = mission.Unlock, jump = mission.JumpUI] {
            // The jump is made only if the function behind it is unlocked.
            if (Util::IsUnlockFunctionAndTips(unlock, false)) {
                Util::SkipCommonFunction(jump);
            }
        };
        Kit::ShowClaim(row["FR_Claim"].Show(!waits),
            Kit::ClaimOf(reached, reached && task.State == WishMissions::Claimed), claim, go);
    }
};

class WishGiftPage final : public WishShopPage {
    void Refresh() override
    {
        auto gifts = TableWishGift::Instance().GetDatasByLevel(PlayerLevel::Instance().Level);
        // ShowGift reads the cost from the recharge row without a check, so gifts lacking such a
        // row must go before the list is filled.
        std::erase_if(
            gifts, [](const DataWishGift* gift) { return !TableRecharge::Instance().GetData(gift->RechargeID); });
        // False sorts before true, so sold-out gifts go to the end; within both groups the ID
        // decides.
        std::ranges::sort(
            gifts, {}, [](const DataWishGift* gift) { return std::pair(WishPurchases::SoldOut(*gift), gift->ID); });
        Kit::Fill(Ui("FR_List"), gifts, [this](View card, const DataWishGift* gift) { ShowGift(card, *gift); });
    }

    void ShowGift(View card, const DataWishGift& gift)
    {
        constexpr int kFirstKind = 3306635, kFirstCount = 3306638, kMoney = 20452;
        // Kind 0 means no limit and hides both labels. The others pick their texts by offset, so
        // kind 2 reads 3306636 and 3306639; the cap keeps higher kinds from running past the texts
        // for a month.
        const int kind = std::min<int>(gift.LimitType.at(0), LimitPeriod::Month);
        const float cost = TableRecharge::Instance().GetData(gift.RechargeID)->cost;
        card["LB_Name"].Text(Kit::Words(gift.GiftName));
        Kit::ShowItems(card["FR_Award"], gift.Award);
        card["SP_Type"].Show(kind > 0);
        if (card["LB_Tip"].Show(kind > 0).Shown()) {
            card["SP_Type"].Text(Kit::Words(kFirstKind + kind - 1));
            const int limit = gift.LimitType.size() > 1 ? gift.LimitType[1] : 0;
            const int bought = WishPurchases::Count(gift.ID);
            card["LB_Tip"].Text(Kit::Words(kFirstCount + kind - 1, bought, limit));
        }
        const bool soldOut = WishPurchases::SoldOut(gift);
        card["BT_Geted"].Show(soldOut);
        // Of the three marks and buttons exactly one shows: sold out, free or for money. A free
        // gift is requested from the server directly, a paid one goes through the platform's
        // purchase.
        card["BT_Free"].Show(cost == 0 && !soldOut).Click([this, id = static_cast<int>(gift.ID)] {
            Send([id] { NetManager::RequestWishShopBuy(id, 1); });
        });
        card["BT_Buy"].Show(cost != 0 && !soldOut).Text(Kit::Words(kMoney, cost)).Click([product = gift.RechargeID] {
            PurchaseManager::Instance().Purchase(product, {});
        });
    }
};

class WishGoodsPage final : public WishShopPage {
public:
    /// With the first category.
    void Begin() { _category.clear(); }

private:
    static StoreOffer OfferOf(const DataWishShop& row)
    {
        constexpr int kLeftByKind = 3306640;
        // The offer carries the first item and the first price; Refresh draws the other prices
        // beside it.
        StoreOffer offer { static_cast<int>(row.ID), row.Items.at(0).at(0), row.Items[0].at(1),
            { row.Price.at(0).at(0), row.Price[0].at(1) } };
        offer.left = WishPurchases::Left(row.ID, row.LimitType);
        // The kind of limit is read only where a limit exists; otherwise the text is blank.
        offer.limitText = offer.left ? Kit::Words(kLeftByKind + row.LimitType[0], *offer.left) : "";
        return offer;
    }

    void Refresh() override
    {
        // The rows are grouped by category, and the separate list keeps the categories in the
        // order in which the table first names them. Rows above the player's level are left out,
        // so a category made up of those alone gets no chip.
        Dict<std::string, std::vector<const DataWishShop*>> shopDic;
        std::vector<std::string> categories;
        for (const DataWishShop& row : TableWishShop::Instance().Values()) {
            if (row.UserLevel <= PlayerLevel::Instance().Level) {
                // The test has to come before the push below, or no category would ever be listed.
                if (shopDic[row.Tyoe].empty()) {
                    categories.push_back(row.Tyoe);
                }
                shopDic[row.Tyoe].push_back(&row);
            }
        }
        // A cleared category, as after Begin, or one that has no rows now gives way to the first.
        if (!shopDic.Contains(_category) && !categories.empty()) {
            _category = categories.front();
        }
        Kit::Fill(Ui("FR_Buttons"), categories, [this](View chip, const std::string& category) {
            // The category is captured by value because the list it comes from ends with this
            // Refresh.
            ShowStoreChip(chip, Kit::Words(category), category == _category, [this, category] {
                _category = category;
                Refresh();
                Kit::ScrollTo(Ui("FR_List"));
            });
        });
        Kit::Fill(Ui("FR_List"), shopDic.Get(_category), [this](View card, const DataWishShop* row) {
            ShowStoreOffer(card, OfferOf(*row));
            // The first price is already in the offer. Stepping past it requires at least one
            // entry in Price.
            Kit::Fill(card["FR_MorePrices"], IntLists(row->Price.begin() + 1, row->Price.end()),
                [](View tag, const Ints& price) { Kit::ShowPrice(tag, { price.at(0), price.at(1) }); });
            card.Click([this, row] { OnClickGoods(*row); });
        });
    }

    void OnClickGoods(const DataWishShop& row)
    {
        constexpr int kSoldOut = 3306649;
        // The count is chosen later, after this method may have returned; the row is held by
        // reference and belongs to the table.
        const auto buy = [this, &row](int count) {
            // The price is widened before it is multiplied: 50000 times 100000 is 5000000000,
            // which an int can't hold.
            const auto total
                = [=](const Ints& price) { return Kit::Price { price.at(0), int64_t { price.at(1) } * count }; };
            const Kit::Price stones = total(row.Price.at(0));
            // The first price is checked by itself so that a shortage leads to the ways of getting
            // that item. The second test then goes through the prices and stops at the first one
            // that can't be paid.
            if (Kit::Owned(stones.item) < stones.count) {
                OpenHow(HowType::WishShopStone);
            } else if (std::ranges::all_of(row.Price, &Kit::CanPay, total)) {
                Send([&] { NetManager::RequestWishShopBuy(static_cast<int>(row.ID), count); });
            }
        };
        if (const StoreOffer offer = OfferOf(row); offer.SoldOut()) {
            Kit::Say(Kit::Words(kSoldOut));
        } else {
            AskStoreCount(offer, { this, buy });
        }
    }

    std::string _category;
};

}

void UI_WishShop::Initialize()
{
    Ui("SP_BackIcon").Click([this] { Close(); });
    Ui("Sp_Intro").Click([] { UI_Tips::Instance()->ShowIntroPanel(EIntroDes::WishShop, {}); });
    Tabs& tabs = Tabs::On(Ui("FR_Pages"));
    // The order of these four is what target_frame counts on in OnPanelOpen.
    tabs.Add<WishDailyPage>(Ui("BT_Daily"), "FR_Daily");
    tabs.Add<WishMissionPage>(Ui("BT_Mission"), "FR_Mission");
    tabs.Add<WishGiftPage>(Ui("BT_Gift"), "FR_Gift");
    tabs.Add<WishGoodsPage>(Ui("BT_Shop"), "FR_Shop");
}

void UI_WishShop::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    // The category is cleared before the pages are drawn, so each opening starts from the first
    // one.
    Kit::PageOf<WishGoodsPage>(Ui("FR_Pages"), "FR_Shop").Begin();
    if (const auto* wish = dynamic_cast<const OpenParamEventPanel*>(param.Get())) {
        // Frames count from one and tabs from zero: frame 3 selects tab 2, the gifts.
        Tabs::On(Ui("FR_Pages")).Select(wish->target_frame - 1);
    }
    RefreshOn({ EID_WishShopChanged });
    Screen::OnPanelOpen(param);
}

void UI_WishShop::Refresh()
{
    // The dot stays until the day's award has been taken, even while the picks are incomplete.
    Ui("BT_Daily").Dot(!PlayerEvents::Instance().todayWishShopGet);
    Ui("BT_Mission").Dot(WishMissions::Notice());
}
