/*
 * Decides which entries the event hub offers, and when. All() returns one constant table whose
 * rows pair an entry with a page or an action, a notice type and, where needed, a condition. The
 * conditions are plain functions that read the calendar and the player's data afresh at each call,
 * so nothing here has to be updated when those change. The four funds share FundHasMore, and each
 * hands it its own table keys, top purchase and records.
 */
#include "screens/events/hub/HubTabs.h"

#include "core/player/PlayerDaily.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerPurchases.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerVip.h"
#include "features/events/EventData.h"
#include "features/events/HubAwards.h"
#include "features/events/funds/SharedBenefits.h"
#include "screens/shops/offers/UI_Recharge.h"
#include "tables/events/Calendar.h"
#include "tables/events/FundTables.h"
#include "ui/framework/OpenScreen.h"
#include "util/Progress.h"
#include "util/Time.h"
#include "util/goods/Items.h"

namespace {

/// In an audit build the calendar runs nothing.
template <int Type> bool WhileRunning() { return Calendar::Runs(Type); }

/// A fund's tab stays for the day on which its last reward was taken, and while a benefit of its kind waits.
bool FundHasMore(std::span<const uint32_t> stages, int top, const Dict<int, int>& bought, const Dict<int, int>& states,
    const Dict<int, DateTime>& lastClaims, PlayerBenefits kind)
{
    // A stage is done only in state 3; a single stage in another state keeps the whole fund on
    // show.
    constexpr int kBothTaken = 3;
    const DateTime today = Util::GameDay();
    // Suppose the last stage is claimed today: none_of fails, finished is false and the tab stays.
    // On the next game day finished becomes true, and the tab goes unless a benefit waits. Without
    // the top purchase the fund does not count as finished, so it stays on offer.
    const bool finished = bought.Contains(top)
        && std::ranges::all_of(stages, [&](uint32_t id) { return states.Get(static_cast<int>(id)) == kBothTaken; })
        && std::ranges::none_of(lastClaims, [&](const auto& claim) { return claim.value == today; });
    return !finished || SharedBenefits::GetPlayerBenefitsNotice(kind);
}

// The calendar is asked first: outside the event, neither open stages nor a waiting benefit keeps
// the tab.
bool ShowsGrowFund()
{
    const PlayerPurchases& me = PlayerPurchases::Instance();
    const auto& table = TableGrowFund::Instance();
    return Calendar::Runs(EEventType::GrowFund)
        && FundHasMore(table.Keys(), table.GetMaxType(), me.GrowBuys, me.GrowFundDic, me.GrowAllGetTimes,
            PlayerBenefits::ChengZhangJiJin);
}

// Works as ShowsGrowFund does, but Util decides whether the fund is active.
bool ShowsTowerFund()
{
    const PlayerPurchases& me = PlayerPurchases::Instance();
    const auto& table = TableTowerFund::Instance();
    return Util::IsTowerFundActive()
        && FundHasMore(table.Keys(), table.GetMaxType(), me.TowerBuys, me.TowerFunds, me.TowerAllGetTimes,
            PlayerBenefits::WuJinShiLian);
}

// The top purchase is a group here, not a type. It must be the sort of key that RankBuys uses,
// since FundHasMore looks it up there.
bool ShowsRankFund()
{
    const PlayerPurchases& me = PlayerPurchases::Instance();
    const auto& table = TableRankFund::Instance();
    return Util::IsRankFundActive()
        && FundHasMore(table.Keys(), table.GetMaxGroup(), me.RankBuys, me.RankFunds, me.RankAllGetTimes,
            PlayerBenefits::ShengZheWeiWang);
}

bool ShowsLevelFund()
{
    const PlayerPurchases& me = PlayerPurchases::Instance();
    const auto& table = TableLevelFund::Instance();
    return Util::IsLevelFundActive()
        && FundHasMore(table.Keys(), table.GetMaxGroup(), me.LevelBuys, me.LevelFunds, me.LevelAllGetTimes,
            PlayerBenefits::MaoXianZhiZheng);
}

bool ShowsRisingStar() { return Util::GetDeltaTime(PlayerLevel::Instance().GradeEventEndTime) <= 0; }

// Both must hold: at least one day left by GetRestVIPDays, and the bigCard event running.
bool ShowsDoubleCard() { return PlayerVip::Instance().GetRestVIPDays() >= 1 && Calendar::Runs(EEventType::bigCard); }

// Three things must hold: the event, offers in the list and the buyWeekCard flag.
// ShowsNewDailyDeals asks for the first two only, with an event and a list of its own.
bool ShowsDailyDeals()
{
    const EventData& events = EventData::Instance();
    return Calendar::Runs(EEventType::MeiRiTeHui) && !events.dailyRechargeList.empty() && events.buyWeekCard;
}

bool ShowsNewDailyDeals()
{
    return Calendar::Runs(EEventType::MeiRiTeHuiNew) && !EventData::Instance().dailyRechargeListNew.empty();
}

// A taken award hides the entry, whether or not the month cards are sold.
bool ShowsThreeCards() { return !PlayerDaily::Instance().isGetThreeCardAward && HubAwards::AreMonthCardsSold(); }

/// The server tells it, with each day and each purchase.
bool ShowsOneYuanPack() { return PlayerScores::Instance().OpenOneYuanPay > 0; }

// Each screen id yields a function of its own without arguments, so its address can stand in the
// constexpr table as a row's action.
template <EUIResID Screen> void OpenScreenOf() { OpenScreen(Screen); }

/// The diamonds themselves are sold on the tab of gift bags.
void OpenGoodsForDiamonds()
{
    // The screen learns what to show from this parameter, so the type is filled in before
    // OpenScreen.
    const auto param = MakePtr<OpenRechargePanel>();
    param->type = UI_Recharge::Medal;
    OpenScreen(UIID_Recharge, param);
}

}

// The table is static constexpr, so the returned span stays valid after the call. A page name here
// must match the name its tab class is registered under, as FR_Detail_19_JingXuanLiBao does for
// the gift bags. Rows with an empty page name carry a function in the last column instead, which
// opens a screen. Where nullptr stands in place of a condition, this table sets none.
std::span<const HubTab> HubTabs::All()
{
    namespace E = EEventType;
    using N = NoticeType;
    // clang-format off
    static constexpr HubTab kTabs[] = {
        { kSignIn, "FR_Detail_1_MeiRiQianDao", 1, nullptr, N::signIn },
        { "FR_Event_5_ChengZhangJiJin", "FR_Detail_5_ChengZhangJiJin", 3, ShowsGrowFund, N::GrowthFund },
        { "FR_Event_6_HaoHuaQianDao", "FR_Detail_6_HaoHuaQianDao", 0, WhileRunning<E::EveryDayPurchase>, N::LuxurySignIn },
        { "FR_Event_8_PaiWeiXinXing", "FR_Detail_8_PaiWeiXinXing", 0, ShowsRisingStar, N::RankRisingStar },
        { "FR_Event_9_LeiJiChongZhi", "FR_Detail_9_LeiJiChongZhi", 0, WhileRunning<E::EveryWeekPurchase> },
        { "FR_Event_10_LeiJiZhaoMu", "FR_Detail_10_LeiJiZhaoMu", 0, nullptr, N::TotalRecruit },
        { kSmallCard, "FR_Detail_12_ChaoZhiYueKa", 5, WhileRunning<E::smallCard>, N::smallCard },
        { kBigCard, "FR_Detail_13_ZhiZunYueKa", 6, WhileRunning<E::bigCard>, N::bigCard },
        { "FR_Event_15_WuZiLianZhu", "FR_Detail_15_WuZiLianZhu", 0, WhileRunning<E::WuZiLianZhu>, N::FiveInARow },
        { "FR_Event_16_GuaGuaLe", "FR_Detail_16_GuaGuaLe", 7, WhileRunning<E::ScratchCard>, N::ScratchCard },
        { kGiftBags, "FR_Detail_19_JingXuanLiBao", 19, nullptr, N::SaleGiftBag },
        { "FR_Event_20_GouYuZhanLing", "FR_Detail_20_GouYuZhanLing", 20, WhileRunning<E::TuPoZhanLing>, N::JadePass },
        { "FR_Event_21_HunpoZhanLing", "FR_Detail_21_HunPoZhanLing", 0, WhileRunning<E::HunPoZhanLing>, N::SoulPass },
        { "FR_Event_22_136LiBao", "FR_Detail_22_136LiBao", 0, ShowsDailyDeals, N::DailyDeal },
        { "FR_Event_22_New136LiBao", "FR_Detail_22_New136LiBao", 41, ShowsNewDailyDeals, N::DailyDealNew },
        { "FR_Event_23_WuJinShiLian", "FR_Detail_23_WuJinShiLian", 8, ShowsTowerFund, N::TrialFund },
        { "FR_Event_24_ShuangYueKa", "FR_Detail_24_ShuangYueKa", 0, ShowsDoubleCard, N::DoubleMonthCard },
        { kHeroes, "FR_Detail_25_YingXiongJiJie", 10, WhileRunning<E::YingXiongJiJie> },
        { "FR_Event_27_ShengZheWeiWang", "FR_Detail_27_ShengZheWeiWang", 0, ShowsRankFund, N::RankFund },
        { "FR_Event_28_MaoXianZhiZheng", "FR_Detail_28_MaoXianZhiZheng", 39, ShowsLevelFund, N::LevelFund },
        { "FR_Event_29_MeRiFuLi", "FR_Detail_29_MeiRiFuLi", 0, nullptr, N::DailyVit },
        { kDiscount, "FR_Detail_38_MeiRiZhekou", 38, WhileRunning<E::DailyDiscount>, N::DailyDiscount, ShowTheway::Show_default, "discountdaily_enter" },
        { "FR_Event_39_FenShouJi", "FR_Detail_39_FenShouJi", 21, WhileRunning<E::BumperHarvestTask>, N::HarvestTask, ShowTheway::ExchangeBox, "harvestgiven_enter" },
        { "FR_Event_40_FenShouJiDuiHuan", "FR_Detail_40_FenShouJiDuiHuan", 22, WhileRunning<E::BumperHarvestExchange>, N::HarvestExchange, ShowTheway::ExchangeBox, "harvestgiven_enter" },
        { "FR_Event_41_ChuanQiBaoXiang", "FR_Detail_41_ChuanQiBaoXiang", 0, WhileRunning<E::EveryDayChest>, N::LegendChest, ShowTheway::Show_default, "logintreasurebox_enter" },
        { "FR_Event_FestivalShop", "", 0, Util::IsFestivalActive, N::festivalShop, ShowTheway::Show_default, "", OpenScreenOf<UIID_FestivalShop> },
        { "FR_Event_GroupGift", "", 0, HubAwards::HasGroupGifts, N::groupGift, ShowTheway::Show_default, "", OpenScreenOf<UIID_GroupGift> },
        { "FR_Event_OneYuan", "", 0, ShowsOneYuanPack, N::start, ShowTheway::Show_default, "", OpenScreenOf<UIID_OneYuanPay> },
        { "FR_Event_ThreeCard", "", 0, ShowsThreeCards, N::start, ShowTheway::Show_default, "", OpenScreenOf<UIID_ThreeCard> },
        { "FR_Event_Recharge", "", 0, nullptr, N::start, ShowTheway::Show_default, "", OpenGoodsForDiamonds },
        { "FR_Event_42_ShenShouQiYue", "FR_Detail_42_ShenShouQiYue", 40, WhileRunning<E::BeastFund>, N::BeastFund },
    };
    // clang-format on
    return kTabs;
}
