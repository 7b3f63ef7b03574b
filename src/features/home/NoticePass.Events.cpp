/*
 * Decides the red dots of mail, sign-in, growth awards, offers and funds. The free functions
 * compare the player's records with the tables and say whether something waits to be collected.
 * The NoticePass methods combine that with whether the event runs and hand the result to Note or
 * Store. Funds ends by storing what Found says of a list of tabs, so the steps that Note those
 * tabs belong before it.
 */
#include "features/home/NoticePass.h"

#include "base/Numbers.h"
#include "base/Text.h"
#include "core/player/EventRecords.h"
#include "core/player/RankRecords.h"
#include "core/player/SocialRecords.h"
#include "features/events/EventData.h"
#include "features/events/EventTokenManager.h"
#include "features/events/toys/ScratchCard.h"
#include "features/home/NoticeManager.h"
#include "features/home/NoticeTerms.h"
#include "features/modes/TrialTowerManager.h"
#include "screens/events/UI_Event.h"
#include "screens/events/UI_EventPurchaseRebate.h"
#include "settings/EventSettings.h"
#include "tables/events/FundTables.h"
#include "tables/events/SigninTables.h"
#include "tables/missions/NewcomerTables.h"
#include "tables/shops/ChestTables.h"
#include "tables/shops/DailyRechargeTables.h"
#include "util/Progress.h"

using namespace NoticeTerms;

namespace {

bool SignInWaits()
{
    const PlayerData& me = Me();
    if (!me.IsSignInToday) {
        return true;
    }
    const auto month = static_cast<uint32_t>(Util::GameDay().Month());
    // Measured by the number of sign-ins, not by the date: after 5 of them the row of day 5 is
    // reached and that of day 6 isn't, even on the 20th.
    const auto reached = [&](const DataSignInAward& row) { return static_cast<int>(row.day) <= me.CurMonthSigninDays; };
    const auto vipBonusWaits = [&](const DataSignInAward& row) {
        // A row with VIPLevel 0 has no bonus. One with level 3 waits for players of VIP level 3
        // and up until its id is in VipSignList.
        return row.month == month && reached(row) && row.VIPLevel > 0 && row.VIPLevel <= me.VIPLevelNew
            && !Holds(me.VipSignList, row.id);
    };
    if (TableSignInAward::Instance().First(vipBonusWaits)) {
        return true;
    }
    const auto gifts = TableSignInAward::Instance().GetTotalAwardListByMonth(month);
    for (size_t i = 0; i < gifts.size(); ++i) {
        // Gifts and their states are matched by position, so the table's order for the month has
        // to agree with the player's list.
        if (reached(*gifts[i]) && Entry(me.TotalMonthSignInGiftList, i) == 0) {
            return true;
        }
    }
    return false;
}

bool LuxurySignInWaits()
{
    const auto taken = Text::SplitViews(Me().SupperSigninStr, ',');
    for (uint32_t i = 0; i < taken.size(); ++i) {
        // Positions count from 0 and row ids from 1: in "1,0,0" the second entry belongs to row 2,
        // which waits once today's purchases reach its needRmb. Rows beyond the end of the text
        // aren't considered.
        const auto row = TableSupperSignin::Instance().GetData(i + 1);
        if (row && taken[i] == "0" && Me().TotalTodayPurchaseRMB >= row->needRmb) {
            return true;
        }
    }
    return false;
}

bool RisingStarWaits()
{
    // Both times are cut to whole seconds before the subtraction, so an event ending at 10.2 s
    // still runs at 10.9 s: 10 - 10 is 0, which passes.
    const int64_t secondsLeft = Me().GradeEventEndTime / TimeSpan::kTicksPerSecond
        - Util::GetCurrentDateTime().Ticks() / TimeSpan::kTicksPerSecond;
    return secondsLeft >= 0 && std::ranges::any_of(Me().GradeEventList, [](const auto& entry) {
        const auto row = TableGradeEvent::Instance().GetData(entry->id);
        return row && row->group_id <= Me().Group() && entry->state == 0;
    });
}

bool RecruitAwardWaits()
{
    const PlayerData& me = Me();
    const auto taken = Text::SplitViews(me.TotalChestGetStr, ',');
    for (uint32_t i = 0; i < TableTotalChest::Instance().Count(); ++i) {
        const auto row = TableTotalChest::Instance().GetData(i + 1);
        const bool reached = row && me.TotalChestGet_SSR >= row->request_ssr && me.TotalChestGet_SR >= row->request_sr
            && me.TotalChestGet_R >= row->request_r;
        // Here a row without an entry counts as not taken: with "1,0" and three reached rows, the
        // second and third both wait. A row is reached only when all three of its counts are.
        if (reached && (i >= taken.size() || taken[i] != "1")) {
            return true;
        }
    }
    return false;
}

/// A reached step of a fund has its free award until that is taken, and its paid one for those who bought the fund.
bool FundStepWaits(const Dict<int, int>& states, uint32_t id, bool bought)
{
    constexpr int kBothTaken = 3;
    const auto state = states.Find(static_cast<int>(id));
    // No entry means that the free award still waits, whoever asks. With an entry, only a buyer
    // has something left, until the state is 3: state 1 gives true for a buyer and false for
    // others.
    return !state || (bought && *state != kBothTaken);
}

/// Whether something waits among the rows before the first that isn't reached.
template <class Table, class Reached, class Waits> bool FundWaits(Reached reached, Waits waits)
{
    const auto rows = Table::Instance().Values();
    // Relies on the table's order, easiest step first. With needs of 5, 10 and 20 and a level of
    // 12, the first two rows are searched; a reached row behind one that isn't would be missed. An
    // empty table gives false.
    return std::any_of(rows.begin(), std::ranges::find_if_not(rows, reached), waits);
}

bool GrowthFundWaits()
{
    const int passed = Me().GetMaxPassStage(1);
    // The comparison is strict, unlike in the other funds: a step that needs stage 10 is reached
    // when `passed` is 11.
    return FundWaits<TableGrowFund>([=](const auto& row) { return row.need_stage < passed; },
        [](const auto& row) { return FundStepWaits(Me().GrowFundDic, row.id, Me().GrowBuys.Contains(row.group)); });
}

bool TrialFundWaits()
{
    const int passed = TrialTowerManager::Instance().historyMaxPass;
    return FundWaits<TableTowerFund>([=](const auto& row) { return passed >= row.NeedStage; },
        [](const auto& row) { return FundStepWaits(Me().TowerFunds, row.ID, Me().TowerBuys.Contains(row.group)); });
}

bool LevelFundWaits()
{
    return FundWaits<TableLevelFund>([](const auto& row) { return Me().Level >= row.needLevel; },
        [](const auto& row) { return FundStepWaits(Me().LevelFunds, row.ID, Me().LevelBuys.Contains(row.type)); });
}

bool RankFundWaits()
{
    const int grade = EventData::Instance().GetPlayerGradeId();
    const double days
        = (Util::GameDay() - TableMainActivity::Instance().GetCurEventStartTime(EEventType::RankFund)).TotalDays();
    return FundWaits<TableRankFund>([=](const auto& row) { return row.needGroup <= grade; },
        [=](const auto& row) {
            // Need_Day counts from 1: a step for day 1 opens on the day the event starts, one for
            // day 3 two days later. The test stands here and not among the conditions for reaching
            // a row, so a step that isn't open yet doesn't end the search.
            return days >= row.Need_Day - 1 && FundStepWaits(Me().RankFunds, row.ID, Me().RankBuys.Contains(row.type));
        });
}

bool BeastFundWaits()
{
    const PlayerData& me = Me();
    for (const auto& [type, group] : me.BeastGroup) {
        for (const DataBeastFund* row : TableBeastFund::Instance().GetListByType(group, type)) {
            // A sign-in still to be made today is counted in advance: 4 days signed and none today
            // make 5, so a step that needs 5 days already lights the dot. Once today's is made,
            // nothing is added.
            const int days = me.BeastSignDays.Get(row->type) + (me.BeastSignToday.Get(row->type) == 1 ? 0 : 1);
            if (days >= row->needDays && FundStepWaits(me.BeastAwards, row->ID, me.BeastBuys.Get(row->type) == 1)) {
                return true;
            }
        }
    }
    return false;
}

bool TotalRechargeWaits()
{
    return bool(TableEventAddUp::Instance().First([](const DataEventAddUp& row) {
        return row.need <= Me().LeiJiChongZhiPurchase && !Holds(Me().LeiJiChongZhiAwardGainList, row.id);
    }));
}

bool ScratchCardWaits() { return std::ranges::any_of(std::array { 1, 2, 3 }, ScratchCard::CanGetScratchCardGift); }

bool MonthCardsWait()
{
    const PlayerData& me = Me();
    const auto aDayAgo = [](DateTime taken) { return (Util::GetCurrentDateTime() - taken).TotalDays() >= 1; };
    const bool chests = me.BaoxiangVIPRestDay() > 0, adventure = me.MaoxianVIPRestDay() > 0;
    // With both cards running, either of the two times being a day old is enough; with one card
    // only the second time counts. A day means 24 hours here, so an award taken at 20:00 waits
    // again from 20:00 the next evening.
    return (chests && adventure && aDayAgo(me.lastGetDoubleMonthCardAwardTime))
        || ((chests || adventure) && aDayAgo(me.lastGetDbMonthCardAwardTime));
}

bool StaminaGiftWaits()
{
    constexpr size_t kGifts = 3;
    // Counted from midnight of the game day's date: at 1:00, while the previous game day still
    // lasts, the hour is 25, and a gift that opened at 21 can still be found.
    const int hour = ToInt((Util::GetCurrentDateTime() - Util::GameDay().Date()).TotalHours()); // 24 and more at night
    const IntLists& times = GameDefines::vitGiftEventOpenTimeArr;
    for (size_t i = 0; i < std::min(kGifts, times.size()); ++i) {
        // Only the opening hour is compared, so a gift not taken goes on waiting for the rest of
        // the game day.
        if (!times[i].empty() && hour >= times[i][0] && Entry(Me().EveryDayVitGiftState, i) != 1) {
            return true;
        }
    }
    return false;
}

}

void NoticePass::MailAndSignIn()
{
    const auto unread = std::ranges::count_if(Me().GetMails(false), [](const auto& mail) { return !mail->mailReaded; });
    Store(NoticeType::mail, unread > 0, static_cast<int>(unread));
    Note(NoticeType::NewbieSupport, Me().MinLevelEventEndTime >= 1 && !_notices.ClickedNewbieSupport);
    Note(NoticeType::signIn, SignInWaits());
    Note(NoticeType::LuxurySignIn, Runs(EEventType::EveryDayPurchase) && LuxurySignInWaits());
}

void NoticePass::Growth()
{
    // Either bit alone hides the dot: states 2, 8 and 10 do, while 0 and 5 have neither bit and
    // show it.
    constexpr int kReturnsTaken = 2 | 8;
    Note(NoticeType::RankRisingStar, RisingStarWaits());
    Note(NoticeType::TotalRecruit, RecruitAwardWaits());
    Note(NoticeType::GrowthFund,
        Runs(EEventType::GrowFund) && (GrowthFundWaits() || BenefitWaits(PlayerBenefits::ChengZhangJiJin)));
    Store(NoticeType::ResourceReturn, (Me().ResourceReturnState & kReturnsTaken) == 0);
}

void NoticePass::Offers()
{
    constexpr int kJadePass = 1, kSoulPass = 2;
    EventData& events = EventData::Instance();
    EventTokenManager& passes = EventTokenManager::Instance();
    // While the first purchase event runs, this dot is held back until the awards of that event
    // are all taken; when it doesn't run, only the recharge itself decides.
    Store(NoticeType::TotalRecharge,
        Runs(EEventType::NewTotalRMB) && TotalRechargeWaits()
            && (!Runs(EEventType::FirstPurchase) || events.IsFirstAllGet()));
    Store(NoticeType::PurchaseRebate, UI_EventPurchaseRebate::Notice());
    Note(NoticeType::ScratchCard, ScratchCardWaits());
    Note(NoticeType::FiveInARow, events.CheckWuziGetState());
    Note(NoticeType::SaleGiftBag,
        events.CanGetSaleDayFreeGift() || events.CanGetSaleWeekFreeGift() || events.CanGetSaleMonthFreeGift());
    Note(NoticeType::JadePass,
        Runs(EEventType::TuPoZhanLing)
            && (passes.IsCanGetAward(kJadePass) || BenefitWaits(PlayerBenefits::GouYuZhanLing)));
    Note(NoticeType::SoulPass,
        Runs(EEventType::HunPoZhanLing)
            && (passes.IsCanGetAward(kSoulPass) || BenefitWaits(PlayerBenefits::HunPoZhanLing)));
    Note(NoticeType::DailyDeal, Runs(EEventType::MeiRiTeHui) && events.IsCanGetDailyAward());
    Note(NoticeType::DailyDealNew, Runs(EEventType::MeiRiTeHuiNew) && events.IsCanGetDailyAwardNew());
    Note(NoticeType::DoubleMonthCard, Runs(EEventType::bigCard) && MonthCardsWait());
    Note(NoticeType::DailyVit, StaminaGiftWaits());
}

void NoticePass::Funds()
{
    using enum NoticeType;
    Note(TrialFund, Util::IsTowerFundActive() && (TrialFundWaits() || BenefitWaits(PlayerBenefits::WuJinShiLian)));
    Note(LevelFund, Util::IsLevelFundActive() && (LevelFundWaits() || BenefitWaits(PlayerBenefits::MaoXianZhiZheng)));
    Note(RankFund, Util::IsRankFundActive() && (RankFundWaits() || BenefitWaits(PlayerBenefits::ShengZheWeiWang)));
    Note(BeastFund, Runs(EEventType::BeastFund) && (BeastFundWaits() || BenefitWaits(PlayerBenefits::BeastFund)));
    Note(LegendChest, Me().ChuanQiBaoXiangState == 0 && Runs(EEventType::EveryDayChest));
    // The registration of signIn stands for the whole group: without it none of these tabs is
    // stored.
    if (IsRegistered(signIn)) {
        for (const NoticeType tab : { NewbieSupport, RankRisingStar, signIn, LuxurySignIn, TotalRecruit, MonthCard,
                 GrowthFund, ScratchCard, FiveInARow, SaleGiftBag, JadePass, SoulPass, DailyDeal, DailyDealNew,
                 DoubleMonthCard, DailyVit, TrialFund, LevelFund, RankFund, LegendChest, BeastFund }) {
            // Only signIn passes a count of 1; the other tabs pass 0.
            Store(tab, Found(tab), tab == signIn ? 1 : 0);
        }
    }
    Store(DailyDiscount, UI_Event::DailyDiscountNotice());
}
