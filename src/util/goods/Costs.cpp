/*
 * Tells whether the player can afford a price, starts purchases, and works out limits and states
 * for shops and sweeps. A check such as MoneyEnough compares the balance with the cost and, when
 * it falls short, may open a message that leads to more, so it belongs to the moment of paying.
 * SeedEoungh, EnoughCostByType and the IsCanBuy functions only answer. CanBuy and BuyGO are built
 * on the first kind. Balances are read here but not reduced; purchases are asked for through
 * NetManager.
 */
#include "util/goods/Costs.h"

#include "base/Json.h"
#include "core/EventManager.h"
#include "core/events/Shops.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerHome.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerPurchases.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerShops.h"
#include "core/player/PlayerVip.h"
#include "core/player/PlayerWallet.h"
#include "engine/storage/Preferences.h"
#include "features/Giftpack.h"
#include "features/HowType.h"
#include "features/UnLockType.h"
#include "features/events/EventData.h"
#include "features/shops/stores/MainShop.h"
#include "net/requests/ProfileRequests.h"
#include "net/requests/PurchaseRequests.h"
#include "net/requests/ShopRequests.h"
#include "protocol/MessageEvents.h"
#include "services/AudioManager.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"
#include "settings/PlayerSettings.h"
#include "settings/ShopSettings.h"
#include "settings/UnitSettings.h"
#include "tables/ClientConfigTables.h"
#include "tables/ranks/GradeTables.h"
#include "tables/room/ItemTables.h"
#include "tables/shops/ShopTables.h"
#include "tables/shops/VipTables.h"
#include "ui/framework/OpenHow.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/framework/Overlays.h"
#include "ui/widgets/FloatWord.h"
#include "util/Messages.h"
#include "util/Time.h"
#include "util/goods/Items.h"
#include "util/goods/Prices.h"
#include "util/text/Language.h"
#include "util/text/TableText.h"

#include <nlohmann/json.hpp>

#include <algorithm>

namespace {

constexpr int kYes = 84;
constexpr int kNo = 1516;

// item types that prices name
constexpr int kMoneyType = 4;
constexpr int kDiamondType = 5;
constexpr int kRmbDiamondType = 13;
constexpr int kWishCrystalType = 123;

/// Tells the player what is missing; "yes" leads to where it can be got. Always false: the caller stops.
bool Short(int text, Callback<> getMore)
{
    Util::ShowMessageYesNo(TipType::OkayAndCancel, Util::GetLanguageStr(text), Util::GetLanguageStr(kYes),
        Util::GetLanguageStr(kNo), std::move(getMore));
    return false;
}

/// The same, unless the store is looking at the game: then nothing may lead to a purchase.
bool ShortUnlessAudit(int text, Callback<> getMore)
{
    return !GameDefines::APPLE_AUDIT && Short(text, std::move(getMore));
}

int64_t Balance(EMoneyType type)
{
    const PlayerWallet& wallet = PlayerWallet::Instance();
    const PlayerBag& bag = PlayerBag::Instance();
    switch (type) {
    case EMoneyType::PrayCoin:
        return wallet.PrayCoin;
    case EMoneyType::HoodleCoin:
        return wallet.HoodleCoin;
    case EMoneyType::LuckyCoin1:
        return wallet.LuckyCoin1;
    case EMoneyType::LuckyCoin2:
        return wallet.LuckyCoin2;
    case EMoneyType::LuckyCoin3:
        return wallet.LuckyCoin3;
    case EMoneyType::SummonXRCoin:
        return bag.SummonXRCoin();
    case EMoneyType::SummonSSRCoin:
        return bag.SummonSSRCoin();
    case EMoneyType::GoldCatCoin:
        return bag.GoldCatCoin();
    case EMoneyType::SilverCatCoin:
        return bag.SilverCatCoin();
    case EMoneyType::CopperCatCoin:
        return bag.CopperCatCoin();
    case EMoneyType::DiceCoin:
        return bag.DiceCoin();
    case EMoneyType::Money:
        return wallet.Money;
    case EMoneyType::Diamond:
        return wallet.Diamond;
    case EMoneyType::RMBDiamond:
        return wallet.RmbDiamond;
    case EMoneyType::Lollipop:
        return wallet.Lolipop;
    case EMoneyType::ExchangeBox:
        return wallet.ExchangeBox;
    }
    // Below any price, so an unlisted type fails even for a need of 0. A new currency needs its
    // own case above.
    return -1; // not enough for anything
}

// The id must have a row in TableItem. Money and both kinds of diamond go through checks that can
// open a message, while too few wish crystals fail silently.
bool CanPay(int itemId, int count)
{
    const auto item = TableItem::Instance()[static_cast<uint32_t>(itemId)];
    switch (item->itemtype) {
    case kMoneyType:
        return Util::MoneyEnough(count);
    case kRmbDiamondType:
        return Util::RMBDiamondEnough(count);
    case kDiamondType:
        return Util::DiamondEnough(count);
    case kWishCrystalType:
        return Util::GetGoodCountByItemId(itemId) >= count;
    default:
        Log::Error("ERROR:无法识别的货币类型：{0}", Util::GetLanguageStr(item->itemName_id));
        // A type without a case doesn't stop the purchase here; the log is the only trace.
        return true;
    }
}

void OfferMoreVit(int max)
{
    constexpr int kEnough = 530335;
    constexpr int kAsk = 530332;
    constexpr int kCancel = 530333;
    constexpr int kGo = 530334;
    // GetMoreVitVipLevel names the VIP level to reach. A player who has it gets only a floating
    // text; others are asked whether to open the VIP screen.
    const int level = TableVIPNew::Instance().GetMoreVitVipLevel(max);
    if (PlayerVip::Instance().VIPLevelNew >= level) {
        FloatWord::text(Util::GetLanguageStr(kEnough));
    } else if (!GameDefines::APPLE_AUDIT) {
        Util::ShowMessageYesNo(TipType::OkayAndCancel, Format(Util::GetLanguageStr(kAsk), level),
            Util::GetLanguageStr(kGo), Util::GetLanguageStr(kCancel), [] { OpenScreen(UIID_VipNew); });
    }
}

}

namespace Util {

bool MoneyEnough(int64_t nCost)
{
    return PlayerWallet::Instance().Money >= nCost
        || ShortUnlessAudit(530166, [] { PurchaseFrames::Instance()->ShowResources(1); });
}

bool DiamondEnough(int nCost)
{
    return PlayerWallet::Instance().Diamond >= nCost
        || ShortUnlessAudit(10222, [] { OpenScreen(UIID_MissionAndAchieve); });
}

bool RMBDiamondEnough(int nCost)
{
    constexpr int kRecharge = 19;
    return PlayerWallet::Instance().RmbDiamond >= nCost || ShortUnlessAudit(530167, [] {
        auto param = MakePtr<OpenParamEventPanel>();
        param->target_frame = kRecharge;
        OpenScreen(UIID_Event, param);
    });
}

bool LolipopEnough(int nCost)
{
    return PlayerWallet::Instance().Lolipop >= nCost || ShortUnlessAudit(83, [] {
        auto param = MakePtr<OpenParamEventCandy>();
        param->openShare = true;
        OpenScreen(UIID_EventCandy, param);
    });
}

bool GuildMedalEnough(int nCost, Callback<> notenough)
{
    return PlayerWallet::Instance().GuildMedalCounts >= nCost || ShortUnlessAudit(20627, std::move(notenough));
}

bool bSeedEoungh(int nCost)
{
    // Short rather than ShortUnlessAudit, so this message appears with APPLE_AUDIT set as well.
    return SeedEoungh(nCost) || Short(530168, [] { OpenHow(HowType::Seed); });
}

// The silent half of bSeedEoungh; IsCanBuyShopSeedBox relies on it to ask without opening
// anything.
bool SeedEoungh(int nCost) { return PlayerWallet::Instance().Seed >= nCost; }

bool FestivalMoneyEnough(int nCost)
{
    constexpr int kShort = 20403;
    const bool enough = PlayerWallet::Instance().festivalMoney >= nCost;
    if (!enough) {
        FloatWord::text(GetLanguageStr(kShort));
    }
    return enough;
}

bool HeroChestTicketEnough(int nCost, bool isShopNew)
{
    if (GetGoodCountByItemId(GameDefines::HeroCallItemId) >= nCost) {
        return true;
    }
    // With isShopNew the shortage goes out as an event; otherwise OpenHow is used, though not with
    // APPLE_AUDIT set. Both ways the answer is false, so the caller must stop.
    if (isShopNew) {
        auto param = MakePtr<HeroCallBuyParam>();
        param->isOpen = true;
        EventManager::Instance().SendEvent(EID_HeroCallBuyCountUpdate, param);
    } else if (!GameDefines::APPLE_AUDIT) {
        OpenHow(HowType::HeroChestTicket);
    }
    return false;
}

bool EnoughCostByType(EMoneyType type, int64_t need) { return Balance(type) >= need; }

bool CanBuy(const IntLists& priceList)
{
    // Each price is [item id, count]. all_of stops at the first that can't be paid, so two
    // shortages don't open two messages. An empty list can be bought.
    return std::all_of(
        priceList.begin(), priceList.end(), [](const Ints& price) { return CanPay(price.at(0), price.at(1)); });
}

bool CanBuy(std::string_view price) { return CanBuy(GetArticle_Int_List(price)); }

void BuyGO(
    Maybe<const DataShopItem> item, ActionCallback callback, int _priceType, int _price, int selectUnlockPriceType)
{
    if (!item) {
        return;
    }
    // _priceType decides for both values: with 0 the item's own price and type apply and _price is
    // ignored; otherwise _price and _priceType replace them together.
    const int cost = _priceType != 0 ? _price : item->price;
    bool canPay = false;
    switch (static_cast<EMoneyType>(_priceType != 0 ? _priceType : item->pricetype)) {
    case EMoneyType::Money:
        canPay = MoneyEnough(cost);
        break;
    case EMoneyType::Diamond:
        canPay = DiamondEnough(cost);
        break;
    case EMoneyType::RMBDiamond:
        canPay = RMBDiamondEnough(cost);
        break;
    case EMoneyType::Lollipop:
        canPay = LolipopEnough(cost);
        break;
    // Any other currency leaves canPay false: nothing is sent, and callback isn't passed on.
    default:
        break;
    }
    if (canPay) {
        NetManager::BuyShopItem(
            static_cast<int>(item->id), cost, item->number.at(0), selectUnlockPriceType, std::move(callback));
    }
    AudioManager::Instance().play(AudioFile::start);
}

void PurchaseByRMBAppStore(std::string_view receiptData) { NetManager::PurchaseByRMBAppStore(0, receiptData); }

int GetVitMaxCount(int level)
{
    const auto unlock = TableUnlockLevel::Instance()[UnLockType::PVEBattle];
    const Ints& perLevel = GameDefines::VitMaxLevelArr;
    // With { 100, 2 } and an unlock at 5, level 12 gives 100 + 2 * 7 = 114. std::max keeps a level
    // below 5 at 100. Without the unlock row only the grade's share is left.
    const int base = unlock ? perLevel.at(0) + perLevel.at(1) * std::max(level - unlock->unlockParam, 0) : 0;
    return base + ToInt(PlayerLevel::Instance().GetGradeParamByType(static_cast<int>(GradeType::VitMax)));
}

void CheckAndBuyVit()
{
    constexpr int kTitle = 3307001;
    constexpr int kSomeLeft = 3307002;
    constexpr int kNoneLeft = 3307003;
    constexpr int kPaidDiamonds = 80004;
    constexpr int kStamina = 80002;
    constexpr int kAmount = 60;
    const int max = GameDefines::VitBuyMax();
    const int bought = PlayerHome::Instance().vitBoughtCount;
    const int cost = Prices::Rising(GameDefines::VitPriceArr, bought);
    const int text = bought >= max ? kNoneLeft : kSomeLeft;
    ShowMessageWithItem(
        Format(GetLanguageStr(text), max - bought, max), { kPaidDiamonds, cost }, { kStamina, kAmount },
        [max, cost] {
            // The count is read again because it may have changed while the message was open. max
            // and cost are copies from the moment it opened, since the locals may be gone by now.
            if (PlayerHome::Instance().vitBoughtCount >= max) {
                OfferMoreVit(max);
            } else if (RMBDiamondEnough(cost)) {
                NetManager::RequestBuyVit();
            }
        },
        cost == 0, GetLanguageStr(kTitle));
}

float GetCanUseGradeParam(GradeType type)
{
    const PlayerLevel& player = PlayerLevel::Instance();
    const float granted = player.GetGradeParamByType(static_cast<int>(type));
    // What is left of a grade's grant: 3 granted and 1 used give 2. Without a grant the answer is
    // 0, whatever was used.
    return granted > 0 ? granted - static_cast<float>(player.GradeUsedDic.Get(static_cast<int>(type))) : 0;
}

bool CanGradeOpenShopBox(GradeType type)
{
    // A use must be left in any case; the three boxes below must also have reached their free
    // time.
    if (ToInt(GetCanUseGradeParam(type)) < 1) {
        return false;
    }
    const PlayerShops& player = PlayerShops::Instance();
    const DateTime now = GetCurrentDateTime();
    switch (type) {
    case GradeType::RareBoxFreeCount:
        return now >= player.shopBoxFreeTime1;
    case GradeType::LagendBoxFreeCount:
        return now >= player.shopBoxFreeTime2;
    case GradeType::EpicBoxFreeCount:
        return now >= player.shopBoxFreeTime3;
    default:
        return true;
    }
}

int GetBoxOpenMaxCount()
{
    const int grade = EventData::Instance().GetPlayerGradeId();
    const IntLists& prices = GameDefines::ShopMoneyBoxPrice;
    // price.at(1) is the grade a row asks for: rows for 1, 3 and 6 give a player of grade 4 two
    // openings.
    return static_cast<int>(
        std::count_if(prices.begin(), prices.end(), [=](const Ints& price) { return price.at(1) <= grade; }));
}

bool IsCanBuyShopMoneyBox()
{
    const MainShop::MoneyChest chest = MainShop::SuperMoneyChest();
    // The price is tested first because the last comparison dereferences it. The wallet is
    // compared directly, as MoneyEnough could open a message.
    return chest.price && !chest.limitReached && chest.wait == 0 && PlayerWallet::Instance().Money >= *chest.price;
}

bool IsCanBuyShopSeedBox()
{
    // Positions in priceArr, which needs at least ten entries for a VIP chest. A player whose
    // group has no row gets false.
    constexpr size_t kPrice = 1;
    constexpr size_t kVipPrice = 9;
    const auto group = TableChampionConfig::Instance()[static_cast<uint32_t>(PlayerScores::Instance().Group())];
    return group && SeedEoungh(group->priceArr.at(PlayerVip::Instance().IsChestVip() ? kVipPrice : kPrice));
}

int GetSweepMaxCount(int, int stageType)
{
    if (stageType == 1) {
        return GameDefines::CommonStageSweepMax;
    }
    return GameDefines::EliteStageSweepParam.at(0)
        + ToInt(PlayerLevel::Instance().GetGradeParamByType(static_cast<int>(GradeType::AdventureChange)));
}

std::string PetMoneyConvert(int64_t money)
{
    // Division drops the rest: 9999 stays as it is, 10000 becomes 10k, 12999 becomes 12k, 9999999
    // becomes 9999k and 10000000 becomes 10m.
    if (money <= 9'999) {
        return ToText(money);
    }
    return money <= 9'999'999 ? ToText(money / 1'000) + "k" : ToText(money / 1'000'000) + "m";
}

bool GetFirstPayAward()
{
    // Every state must begin with 2, and an empty list passes. Each text has to yield at least one
    // number for at(0).
    const Strings& states = PlayerPurchases::Instance().CanGetFirstRechargeAwardStateNew;
    return std::all_of(
        states.begin(), states.end(), [](const std::string& state) { return GetArticle_Int(state).at(0) == 2; });
}

bool CanShowGiftPackage()
{
    const int today = GetCurrentDateTime().DayOfYear();
    if (Preferences::GetInt("LastClickIgnoreGiftPackageDay") == today) {
        return false;
    }
    const auto shown = ReadJson<nlohmann::json>(Preferences::GetString("ShowGiftPackInfoJson"));
    // A record that is no object or comes from another day counts as nothing shown yet. is_object
    // comes first because value() throws on anything else.
    if (!shown.is_object() || shown.value("dayOfYear", 0) != today) {
        return true;
    }
    const std::string packs = shown.value("packs", "");
    const auto& offers = PlayerShops::Instance().giftPackList;
    // On the same day, one offer not yet named in packs is enough to show them again; without
    // offers the answer is false.
    return std::any_of(offers.begin(), offers.end(),
        [&](const Ptr<Giftpack>& offer) { return !Text::Contains(packs, offer->_礼包内容); });
}

}
