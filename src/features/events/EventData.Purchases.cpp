/*
 * Turns the lists and flags that replies leave in EventData into answers: what can be claimed, how
 * much was or can still be bought, which shops are unlocked. Lookups go by id, and an item missing
 * from its list counts as bought zero times. UpdatePurchase is the only method here that changes
 * the object's fields. The opening gifts keep their state on the device instead: SetOpenServerNew
 * writes the seen ids to Preferences, and UnseenOpenServerGifts reads them back.
 */
#include "features/events/EventData.h"

#include "core/player/PlayerDaily.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerPurchases.h"
#include "engine/storage/Preferences.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/SigninTables.h"
#include "tables/room/ItemTables.h"
#include "tables/shops/DailyRechargeTables.h"
#include "tables/shops/GiftTables.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "util/Time.h"
#include "util/Witness.h"
#include "util/text/ServerText.h"

namespace {

constexpr int kClaimable = 1;

template <class Entry> Maybe<const Entry> EntryWithId(const std::vector<Entry>& entries, int id)
{
    const auto found = std::ranges::find(entries, id, &Entry::id);
    return found == entries.end() ? nullptr : &*found;
}

int BoughtAmong(const std::vector<SaleGiftBagInfo>& entries, int id)
{
    const auto entry = EntryWithId(entries, id);
    return entry ? entry->boughtCount : 0;
}

// Tests the level only, not whether the activity is running now. An id without a table row counts
// as locked.
bool IsActivityUnlocked(int activityId)
{
    const auto activity = TableMainActivity::Instance().GetData(activityId);
    return activity && activity->unlockLevel <= PlayerLevel::Instance().Level;
}

// The player's ID is part of the key, so accounts on one device keep separate lists of seen gifts.
std::string SeenGiftsKey() { return Format("{0},OpenServer", PlayerProfile::Instance().ID); }

}

void EventData::UpdatePurchase(std::string_view firstPurchaseStr, std::string_view totalPurchaseStr)
{
    // Each list is replaced as a whole, not merged, and independently of the other.
    if (!firstPurchaseStr.empty()) {
        firstPurchase = ServerText::Numbers(firstPurchaseStr);
    }
    if (!totalPurchaseStr.empty()) {
        totalPurchase = ServerText::Numbers(totalPurchaseStr);
    }
}

// Only the first entry decides, here and in IsFirstAllGet; both are false while the list is empty.
bool EventData::IsFirstCanGet() const { return !firstPurchase.empty() && firstPurchase[0] == kClaimable; }
bool EventData::IsFirstAllGet() const { return !firstPurchase.empty() && firstPurchase[0] > kClaimable; }
bool EventData::IsTotalCanGet() const { return std::ranges::count(totalPurchase, kClaimable) > 0; }

bool EventData::IsTotalAllGet() const
{
    // An empty list counts as all claimed, unlike in IsFirstAllGet.
    return std::ranges::all_of(totalPurchase, [](int state) { return state > kClaimable; });
}

// --- gift bags

int EventData::GetSaleBoughtCount(const DataSaleGiftBag& bag) const
{
    // With a limit of 3 and 1 bought this gives 2; a bag that is not in saleList yet gives the
    // full limit.
    return bag.limitBuyNum - BoughtAmong(saleList, static_cast<int>(bag.id));
}

bool EventData::IsSaleShopActive() const
{
    return static_cast<bool>(TableMainActivity::Instance().GetCurData(EEventType::DayWeekMonth));
}

bool EventData::HasFreeBag(int kind) const
{
    return IsSaleShopActive() && Witness::Any(TableSaleGiftBag::Instance().Values(), [&](const auto& bag) {
        // The hundreds of the id tell the kind: bag 203 is of kind 2, the weekly one.
        return static_cast<int>(bag.id) / 100 == kind && bag.price <= 0 && GetSaleBoughtCount(bag) > 0;
    });
}

// --- daily deals

Maybe<const DailyRechargeInfo> EventData::GetDailyRechargeInfo(int id) const
{
    return EntryWithId(dailyRechargeList, id);
}

Maybe<const DailyRechargeInfo> EventData::GetDailyRechargeInfoNew(int id) const
{
    return EntryWithId(dailyRechargeListNew, id);
}

bool EventData::IsToadyAwardAllGet() const { return std::ranges::all_of(dailyRechargeList, &DailyRechargeInfo::isGet); }

bool EventData::IsToadyAwardAllGetNew() const
{
    return std::ranges::all_of(dailyRechargeListNew, &DailyRechargeInfo::isGet);
}

bool EventData::IsCanGetDailyAward() const
{
    // An empty list counts as all claimed, so nothing is offered before the entries have arrived.
    return buyWeekCard && weekCardStartTime < Util::GetCurrentDateTime() && !IsToadyAwardAllGet();
}

bool EventData::IsCanGetDailyAwardNew() const
{
    // A running card opens all entries. Without one only the first entry counts, so the order of
    // dailyRechargeListNew matters.
    if (buyWeekCardNew && weekCardStartTimeNew < Util::GetCurrentDateTime()) {
        return !IsToadyAwardAllGetNew();
    }
    return !dailyRechargeListNew.empty() && !dailyRechargeListNew[0].isGet; // the free one
}

bool EventData::IsToadyPurchaseGet() const
{
    return std::ranges::any_of(dailyRechargeListNew, [](const DailyRechargeInfo& entry) {
        const auto row = TableEvent11_DailyRechargeTableNew::Instance().GetData(entry.id);
        // Entries whose RechargeID is not above 0 are left out, so claiming the free one does not
        // count as a purchase.
        return entry.isGet && row && row->RechargeID > 0;
    });
}

bool EventData::IsDailyFirstReached() const
{
    // The group is kept as text; if it is no number, the goal counts as not reached, and
    // BDailyFirstCan and BDailyFirstGeted are both false.
    const auto group = ParseNumber<int>(dailyGroupNew);
    const auto row = group ? TableEvent11_DailyFirstRecharge::Instance().GetDataByGroup(*group) : nullptr;
    return row && dailyRechargeCount >= row->Progress;
}

// --- limit and treasure shops

int EventData::GetLimitShopBoughtCount(int activityId, int id) const
{
    const auto bought = limitShopDic.Find(activityId);
    return bought ? BoughtAmong(*bought, id) : 0;
}

int EventData::GetTreasureBoughtCount(int id) const
{
    for (const auto& shop : treasureShopDic) {
        // The activity is not known here, so all shops are searched and the first with this id
        // answers, even with a count of 0. Ids therefore have to differ between the shops.
        if (const auto entry = EntryWithId(shop.value, id)) {
            return entry->boughtCount;
        }
    }
    return 0;
}

bool EventData::IsOpenLimitShop() const
{
    return std::ranges::any_of(limitShopDic, [](const auto& shop) { return IsActivityUnlocked(shop.key); });
}

bool EventData::IsOpenFate() const
{
    return std::ranges::any_of(PlayerPurchases::Instance().FateIdList, IsActivityUnlocked);
}

void EventData::SkipToLimitShop(int activityType) const
{
    constexpr int kLimitShopPage = 5;
    for (const auto& shop : limitShopDic) {
        const auto activity = TableMainActivity::Instance().GetData(shop.key);
        // The type is the third part of Group, hence the size test before the index. A part that
        // is no number matches no type.
        if (activity && activity->Group.size() >= 3 && ParseNumber<int>(activity->Group[2]) == activityType) {
            auto param = MakePtr<OpenParamEventPanel>();
            param->target_frame = kLimitShopPage;
            param->subParam = shop.key;
            OpenScreen(UIID_EventPurchaseRebate, param);
        }
    }
}

// --- gifts of the server's opening

std::vector<int> EventData::UnseenOpenServerGifts() const
{
    const std::vector<int> seen = ServerText::Numbers(Preferences::GetString(SeenGiftsKey()));
    std::vector<int> unseen;
    for (const DataOpenServerGift* gift : TableOpenServerGift::Instance().GetDataListByGroup(openServerGroup)) {
        const auto id = static_cast<int>(gift->id);
        // If the group holds gifts 1, 2 and 3 and "1,2" is stored, only 3 is returned.
        if (std::ranges::count(seen, id) == 0) {
            unseen.push_back(id);
        }
    }
    return unseen;
}

bool EventData::CanShowOpenServerNew() const { return !UnseenOpenServerGifts().empty(); }

void EventData::SetOpenServerNew()
{
    // New ids are appended and old ones stay, so gifts of earlier groups remain seen. The unseen
    // ids are collected before anything is stored; afterwards CanShowOpenServerNew is false until
    // the group has further gifts.
    std::string seen = Preferences::GetString(SeenGiftsKey());
    for (const int id : UnseenOpenServerGifts()) {
        seen += (seen.empty() ? "" : ",") + ToText(id);
    }
    Preferences::SetString(SeenGiftsKey(), seen);
}

int EventData::GetOpenServerBoughtCount(int id) const { return BoughtAmong(openServerList, id); }

std::optional<EventData::SignInData> EventData::GetSignInData() const
{
    const PlayerDaily& player = PlayerDaily::Instance();
    const DateTime now = Util::GetCurrentDateTime();
    int ahead = -player.CumulativeSigninDays; // days from the last one signed
    for (const auto* row : TableCumulativeSignin::Instance().GetListByTurn(player.CumulativeSigninTurn)) {
        // The increment has to stay first in the condition, as it must count rows that are skipped
        // too. After 3 signed days, rows 1 to 3 give -2 to 0 and are passed over; row 4 gives 1.
        if (++ahead < 1 || !row->isShow || row->awardList.empty()) {
            continue;
        }
        if (const auto item = TableItem::Instance().GetData(row->awardList[0])) {
            const bool isToday = ahead == 1 && !player.IsCumulativeSigninToday;
            // If today is signed already, the next row has ahead = 1 and its wait ends one day
            // after the refresh time.
            const TimeSpan wait = Util::GetLogicRefreshTime(now).AddDays(ahead) - now;
            return SignInData { item->icon, row->name, isToday ? 0 : ToInt(wait.TotalSeconds()) };
        }
    }
    return std::nullopt;
}
