/*
 * Describes the stores as rows of one constant table, kStores, whose functions tell when a store
 * is open, what it offers, whether it has a notice, how to buy and where to go from it. Offers are
 * built anew on each call from a table and the purchase counts held by the player or a manager;
 * apart from the decorations, they pass through LimitedOffer, which turns a count into what is
 * left. CanPayStore stands apart: it compares a price with what the player owns and, when that
 * falls short, says so and may open the way to get more.
 */
#include "features/shops/stores/StoreTable.h"

#include "core/events/Player.h"
#include "core/events/Shops.h"
#include "core/player/PlayerGuild.h"
#include "core/player/PlayerShops.h"
#include "core/player/PlayerVip.h"
#include "features/HowType.h"
#include "features/UnLockType.h"
#include "features/guild/GVGManager.h"
#include "features/guild/club/MyGuild.h"
#include "features/home/MainFastShowManager.h"
#include "features/modes/ArenaBattleManager.h"
#include "features/modes/TrialTowerManager.h"
#include "features/shops/stores/Decorations.h"
#include "features/shops/stores/LimitShopItemAdapter.h"
#include "net/requests/ChallengeRequests.h"
#include "net/requests/GuildRequests.h"
#include "net/requests/GuildWarRequests.h"
#include "net/requests/ServiceRequests.h"
#include "net/requests/ShopRequests.h"
#include "net/requests/TrialRequests.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/EEventType.h"
#include "tables/modes/ArenaTables.h"
#include "tables/modes/ModeShopTables.h"
#include "tables/modes/TrialTables.h"
#include "tables/shops/ShopTables.h"
#include "ui/framework/OpenHow.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Boxes.h"
#include "ui/kit/Items.h"
#include "util/Time.h"
#include "util/Witness.h"
#include "util/goods/Items.h"
#include "util/text/TextTools.h"

namespace {

constexpr int kWarGold = 81142, kDreamCrystals = 81145;

void GoToGuild(int page)
{
    auto param = MakePtr<OpenGuildParam>();
    param->type = page;
    MyGuild::Exists() ? OpenScreen(UIID_Guild, param) : OpenScreen(UIID_GuildList);
}

bool HasGift(const StoreOffers& offers) { return Witness::Any(offers, &StoreOffer::IsGift); }

/// Of a row with { item, count }, { item, price } and { period, limit }. Nothing can be bought while `bought` is
/// unknown.
StoreOffer LimitedOffer(uint32_t id, const Ints& goods, const Ints& price, const Ints& limit, Maybe<const int> bought)
{
    // A negative price is taken as 0, which makes the goods free.
    StoreOffer offer { static_cast<int>(id), goods.at(0), goods.at(1), { price.at(0), std::max(price.at(1), 0) } };
    // Null means that no count is known, which differs from a count of 0. With a limit of 5, a
    // count of 2 leaves 3. A period of 0 or less means no limit, and neither left nor limitText is
    // set here.
    if (!bought) {
        offer.left = 0;
    } else if (limit.at(0) > 0) {
        offer.left = limit.at(1) - *bought;
        offer.limitText = Util::GetResidueDesStr(*bought, limit);
    }
    return offer;
}

StoreOffers DailyOffers()
{
    constexpr int kLeftToday = 450513;
    StoreOffers offers;
    for (const DataShopDailyItem& row : TableShopDailyItem::Instance().Values()) {
        const int bought = PlayerShops::Instance().ShopDailyItemsCount.Get(static_cast<int>(row.ID));
        StoreOffer offer = LimitedOffer(
            row.ID, row.ItemID, { Kit::kDiamonds, row.Price }, { LimitPeriod::Day, row.DailyLimit }, bought);
        // The day period passed above is greater than 0 and bought is a plain number, so left has
        // been set and can be read. This text replaces the one from LimitedOffer.
        offer.limitText = Kit::Words(kLeftToday, *offer.left, row.DailyLimit);
        if (offer.SoldOut()) {
            offer.limitText = Util::GetRedSpecailStr(offer.limitText);
        }
        if (PlayerVip::Instance().VIPLevelNew < row.vip) {
            offer.lockMark = Kit::Words("执照等级达到\n[ffd800]{0}级[-]解锁", row.vip);
            offer.lockText = Kit::Words("执照等级达到{0}级，可解锁更多折扣商品", row.vip);
        }
        offer.discount = row.Discount;
        offer.dot = offer.IsGift();
        // A free item goes from the list once it is used up, while a priced one stays and shows as
        // sold out.
        if (row.Price > 0 || !offer.SoldOut()) {
            offers.push_back(std::move(offer));
        }
    }
    return offers;
}

StoreOffers TrialOffers()
{
    constexpr int kNeedsFloor = 530480;
    const TrialTowerManager& tower = TrialTowerManager::Instance();
    StoreOffers offers;
    for (const DataTrialShop& row : TableTrialShop::Instance().Values()) {
        // A row without a record gives null here, and LimitedOffer then leaves nothing to buy.
        const auto bought = tower.shopInfoList.Find(static_cast<int>(row.id));
        StoreOffer offer = LimitedOffer(row.id, row.shopArr, row.priceArr, row.limitArr, bought);
        // The lock goes by currentPass, but whether the row is listed at all goes by
        // historyMaxPass below.
        if (tower.currentPass < row.needTrial) {
            offer.lockMark = Kit::Words(kNeedsFloor, row.needTrial);
            offer.lockText = Kit::Words("无尽试练通过第{0}层，可兑换更多奖励", row.needTrial);
        }
        offer.category = row.type;
        offer.discount = offer.price.count > 0 ? row.discount : 0;
        offer.dot = offer.IsGift();
        // Only limits that never begin anew take a used-up row away; with a daily, weekly or
        // monthly one it stays for the next period. An unknown count does not hide the row.
        const bool goneForGood = bought && row.limitArr.at(0) >= LimitPeriod::Ever && offer.SoldOut();
        if (tower.historyMaxPass >= row.typeName && !goneForGood) {
            offers.push_back(std::move(offer));
        }
    }
    return offers;
}

std::string TrialTalk()
{
    constexpr int kMoreOnFloor = 530479;
    const int next = TableTrialShop::Instance().GetNextUnlockTrialId(TrialTowerManager::Instance().currentPass);
    return next > 0 ? Kit::Words(kMoreOnFloor, next) : "";
}

StoreOffers GuildOffers()
{
    constexpr int kNeedsLevel = 20628;
    StoreOffers offers;
    const auto& guild = PlayerGuild::Instance().myGuildData;
    for (const DataGuildShop& row : TableGuildShop::Instance().getList()) {
        // Without guild data this is null for each row, so the list comes out empty. Past the next
        // test both guild and bought can be used without a check.
        const Maybe<const int> bought = guild ? guild->dic_shopBuyTimes_weekly.Find(static_cast<int>(row.id)) : nullptr;
        if (!bought) {
            continue;
        }
        // The price grows with each purchase: 100 with a price_up of 20 costs 160 after 3.
        StoreOffer offer = LimitedOffer(row.id, row.packinfo, { Kit::kGuildMedals, row.price + row.price_up * *bought },
            { LimitPeriod::Week, row.week_limite }, bought);
        if (guild->level < row.limit_level) {
            offer.lockMark = Kit::Words(kNeedsLevel, row.limit_level);
            offer.lockText // what is used up says that first
                = offer.SoldOut() ? "" : Kit::Words("俱乐部等级达到{0}级，可兑换更多奖励", row.limit_level);
        }
        offer.rare = row.quality_id > 0;
        offer.risen = row.price_up > 0 && *bought > 0;
        offer.dot = offer.IsGift();
        offers.push_back(std::move(offer));
    }
    return offers;
}

bool GuildNotice()
{
    const auto& guild = PlayerGuild::Instance().myGuildData;
    return guild && Witness::Any(TableGuildShop::Instance().getList(), [&](const DataGuildShop& row) {
        const int bought = guild->dic_shopBuyTimes_weekly.Get(static_cast<int>(row.id));
        // This is the same price formula as in GuildOffers, and the two have to change together. A
        // row that starts free but has a price_up is no gift after the first purchase.
        return row.price + row.price_up * bought == 0 && bought < row.week_limite;
    });
}

StoreOffers XunBaoOffers()
{
    const auto rows = TableWeaponShop::Instance().Values();
    Dict<int, int> periods;
    for (const DataWeaponShop& row : rows) {
        periods.Set(static_cast<int>(row.shopId), row.limits.at(0));
    }
    auto& records = PlayerShops::Instance().XunBaoShopItems;
    // Check works on the player's own records, not on a copy, and must run before the counts are
    // read below, or purchases of a past period would still use up the limit.
    LimitShopItemAdapter::Check(records, periods);
    StoreOffers offers;
    for (const DataWeaponShop& row : rows) {
        const auto record = records.Get(static_cast<int>(row.shopId));
        // Unlike in the trial and guild shops, a missing record means that nothing was bought yet,
        // so the row can be bought.
        const int bought = record ? record->Count : 0;
        offers.push_back(LimitedOffer(row.shopId, { row.itemId, 1 }, row.costArr, row.limits, bought));
        offers.back().dot = offers.back().IsGift();
    }
    return offers;
}

StoreOffers GVGOffers()
{
    const GVGManager& war = GVGManager::Instance();
    StoreOffers offers;
    for (const DataGVGShop& row : TableGVGShop::Instance().Values()) {
        const auto bought = war.shopInfoList.Find(static_cast<int>(row.id));
        StoreOffer offer = LimitedOffer(row.id, row.shopArr, row.priceArr, row.limitArr, bought);
        const bool affordable = Kit::Owned(offer.price.item) >= offer.price.count;
        // The dot is for goods priced in kWarGold; other currencies do not raise it.
        offer.dot = offer.price.item == kWarGold && affordable && !offer.SoldOut();
        // Goods for dream crystals appear only once the player can pay for them, and a used-up
        // limit hides a row only if it lasts for ever.
        const bool hidden = (row.limitArr.at(0) == LimitPeriod::Ever && offer.SoldOut())
            || (offer.price.item == kDreamCrystals && !affordable);
        // A row without a record stays on the list; LimitedOffer gives it 0 left, which must not
        // be read as used up.
        if (!bought || !hidden) {
            offers.push_back(std::move(offer));
        }
    }
    return offers;
}

/// Only until the shops were first shown after the login. Goods without a record are all there.
bool GVGNotice()
{
    return !MainFastShowManager::Instance().IsGVGShopFlagEnter()
        && Witness::Any(TableGVGShop::Instance().Values(), [](const DataGVGShop& row) {
               const int price = row.priceArr.at(1),
                         bought = GVGManager::Instance().shopInfoList.Get(static_cast<int>(row.id));
               // A period below 1 has no limit, so the count does not matter.
               const bool open = row.limitArr.at(0) < 1 || bought < row.limitArr.at(1);
               return open && (price == 0 || (row.priceArr[0] == kWarGold && Kit::Owned(kWarGold) >= price));
           });
}

bool GVGIsOpen()
{
    return Util::IsUnlockFunction(UnLockType::GVG) && MyGuild::Exists()
        && Util::GetCurrentDateTime() >= GVGManager::Instance().GetFirstMatchTime();
}

StoreOffers ArenaOffers()
{
    const ArenaBattleManager& arena = ArenaBattleManager::Instance();
    StoreOffers offers;
    for (const DataNewPvPShop& row : TableNewPvPShop::Instance().Values()) {
        const auto record = arena.GetShopInfoById(static_cast<int>(row.ID));
        // The pointer leads into the arena's record, so a missing record passes on as null and
        // makes the goods unavailable.
        const Maybe<const int> bought = record ? &record->boughtCount : nullptr;
        offers.push_back(LimitedOffer(row.ID, row.ShopItem, row.Price, row.LimitType, bought));
    }
    return offers;
}

bool ArenaIsOpen()
{
    return ArenaBattleManager::Instance().IsUnlockArena()
        && TableMainActivity::Instance().GetCurData(EEventType::ArenaBattle);
}

void GoToArena()
{
    auto param = MakePtr<UIArenaOpenParam>();
    param->dataType = ArenaBattleManager::Instance().curBattleType;
    OpenScreen(UIID_ArenaDetail, param);
}

// These templates make a plain function without arguments out of a constant, in the form that the
// rows of kStores take.
template <int Function> bool FunctionIsOpen() { return Util::IsUnlockFunction(Function); }
template <EUIResID Id> void GoToScreen() { OpenScreen(Id); }

// AllStores hands the stores out in the order of these rows. The entries are functions rather than
// results, so each call sees the player's present state. Fields that a row leaves out, such as
// OnShow or Talk, keep the defaults of Store, and a caller has to expect that.
constexpr Store kStores[] = {
    { .ViewID = AllShopView::DailyShop,
        .ButtonName = "BT_DailyItem",
        .PanelName = "an_center_DailyItem",
        .wealth = ShowTheway::Shop,
        .changed = EID_GiftPackageChanged,
        .SelectionDisplay = [] { return true; },
        .Notice = [] { return HasGift(DailyOffers()); },
        .Offers = DailyOffers,
        .Buy = NetManager::BuyDailyItem,
        .Goto = GoToScreen<UIID_VipNew> },
    { .ViewID = AllShopView::TrialShop,
        .ButtonName = "BT_TrialTower",
        .PanelName = "an_center_TrialTower",
        .wealth = ShowTheway::Tower,
        .changed = EID_TrialTowerShopUpdate,
        .SelectionDisplay = FunctionIsOpen<UnLockType::TrialTower>,
        .Notice = [] { return TrialTowerManager::Instance().CanShowShopRedPoint(); },
        .Offers = TrialOffers,
        .Buy = NetManager::RequestTrialTowerBuy,
        .Goto = GoToScreen<UIID_TrialTower>,
        .OnShow =
            [] {
                // TrialOffers has nothing to sell without records, so while there are none, a buy
                // request for row 0 and count 0 goes out.
                if (TrialTowerManager::Instance().shopInfoList.Empty()) {
                    NetManager::RequestTrialTowerBuy(0, 0);
                }
            },
        .Talk = TrialTalk,
        .CategoryNotice = [](int type) { return TrialTowerManager::Instance().CanFreeGetShop(type); } },
    { .ViewID = AllShopView::GuildShop,
        .ButtonName = "BT_Guild",
        .PanelName = "an_center_Guild",
        .wealth = ShowTheway::Guild_Shop,
        .changed = EID_GuildShopDataUpdated,
        .SelectionDisplay = [] { return Util::IsUnlockFunction(UnLockType::Guild) && MyGuild::Exists(); },
        .Notice = GuildNotice,
        .Offers = GuildOffers,
        .Buy = NetManager::RequestGuildShopBuy,
        .Goto = [] { GoToGuild(3); }, // its buildings
        .OnShow =
            [] {
                // The request needs the guild's id, so it is left out for a player without a
                // guild.
                if (MyGuild::Exists()) {
                    NetManager::RequestGuildShopInfo(MyGuild::Id());
                }
            } },
    { .ViewID = AllShopView::XunBaoShop,
        .ButtonName = "BT_LeaderWeapon",
        .PanelName = "an_center_LeaderWeapon",
        .wealth = ShowTheway::XunbaoShop,
        .changed = EID_UpdateGoodData,
        .SelectionDisplay = FunctionIsOpen<UnLockType::TreasureCall>,
        .Notice = [] { return HasGift(XunBaoOffers()); },
        .Offers = XunBaoOffers,
        .Buy = NetManager::RequestXunbaoShopBuy,
        .Goto = GoToScreen<UIID_WeaponXunBao> },
    { .ViewID = AllShopView::GVGShop,
        .ButtonName = "BT_GVG",
        .PanelName = "an_center_GVG",
        .wealth = ShowTheway::GVGShop,
        .changed = EID_GVGShopUpdate,
        .SelectionDisplay = GVGIsOpen,
        .Notice = GVGNotice,
        .Offers = GVGOffers,
        .Buy = NetManager::RequestGVGShopUpdate,
        .Goto = [] { GoToGuild(5); } }, // its battles
    { .ViewID = AllShopView::AchieveShop,
        .ButtonName = "BT_Achievement",
        .PanelName = "an_center_Achievement",
        .wealth = ShowTheway::AchieveShop,
        .changed = EID_DecorationUpdate,
        .SelectionDisplay = FunctionIsOpen<UnLockType::Mission>,
        .Notice = Decorations::Notice,
        .Offers = Decorations::Offers,
        .Buy = [](int id, int) { NetManager::RequestAchieveShopBuy(id); },
        .Goto = Decorations::GoToAchievements,
        .Talk = Decorations::LevelLine },
    { .ViewID = AllShopView::ArenaShop,
        .ButtonName = "BT_PVP",
        .PanelName = "an_center_PVP",
        .wealth = ShowTheway::Arena,
        .changed = EID_ArenaShopUpdate,
        .SelectionDisplay = ArenaIsOpen,
        .Notice = [] { return false; },
        .Offers = ArenaOffers,
        .Buy = NetManager::RequestArenaShop,
        .Goto = GoToArena },
};

}

// The span points at constant data that lives as long as the program, so callers may keep it.
std::span<const Store> AllStores() { return kStores; }

bool AnyStoreNotice()
{
    return Witness::Any(AllStores(), [](const Store& store) { return store.Notice(); });
}

bool CanPayStore(Kit::Price total)
{
    struct Shortage {
        int item;
        const char* text;
        int how;
    };
    // Pairs a currency with its message and the page on how to get it. An item missing here still
    // works, with the general message and no page.
    static constexpr Shortage kShortages[] = {
        { Kit::kDiamonds, "钻石不足", HowType::Diamond },
        { 80020, "试炼币不足", HowType::TrialCoin },
        { 81139, "神器币不足", HowType::XunbaoShopCoin },
        { Kit::kGuildMedals, "俱乐部币不足", HowType::GuildCoin },
        { kWarGold, "黄金不足", HowType::GVGGold },
        { 81144, "许愿水晶不足", HowType::GVGCristal },
        { kDreamCrystals, "梦幻结晶不足", HowType::GVGDreamStar },
        { 112001, "蚀月精华不足", HowType::BadgeMoon },
        { 113001, "曜日精华不足", HowType::BadgeSun },
        { 80057, "成就币不足", HowType::AchieveCoin },
    };
    // Owning exactly the price is enough. Otherwise the call has a visible effect, so it belongs
    // at the moment of buying and not in a test for display.
    if (Kit::Owned(total.item) >= total.count) {
        return true;
    }
    const auto known = std::ranges::find(kShortages, total.item, &Shortage::item);
    const bool isKnown = known != std::end(kShortages);
    Kit::Say(isKnown ? Kit::Words(known->text) : Kit::Words("道具不足"));
    if (isKnown) {
        OpenHow(known->how);
    }
    return false;
}
