/*
 * Decides for the hub's tabs whether something can be claimed or is new, by comparing the player's
 * records with the tables and settings at the moment of the call. Nothing is stored or changed
 * here, so claiming must update the records before an answer turns false. Several answers depend
 * on the clock and can change without new data, so they have to be asked again. Claimed awards are
 * recorded in two ways: as lists of ids, or by position, where the order of the table has to match
 * the record.
 */
#include "features/events/HubAwards.h"

#include "base/Numbers.h"
#include "base/Text.h"
#include "core/player/EventRecords.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerHome.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerPurchases.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerShops.h"
#include "core/player/PlayerVip.h"
#include "core/player/RankRecords.h"
#include "features/events/EventData.h"
#include "features/events/toys/ScratchCard.h"
#include "features/home/MainFastShowManager.h"
#include "features/home/NoticeTerms.h"
#include "settings/EventSettings.h"
#include "tables/events/FundTables.h"
#include "tables/events/SigninTables.h"
#include "tables/missions/NewcomerTables.h"
#include "tables/shops/ChestTables.h"
#include "tables/shops/DailyRechargeTables.h"
#include "util/Witness.h"

using namespace NoticeTerms;

namespace {

uint32_t SignInMonth() { return static_cast<uint32_t>(Util::GameDay().Month()); }
bool IsDayReached(const DataSignInAward& row)
{
    // Compares with the number of days signed this month, not with the date: after 5 signings, day
    // 5 is reached even on the 20th.
    return static_cast<int>(row.day) <= PlayerDaily::Instance().CurMonthSigninDays;
}

bool IsCardNew(bool notSeenYet, DateTime start, int days)
{
    // The card must also still be running: 7 days from the start have to end later than now.
    return notSeenYet && start.AddDays(days) > Util::GetCurrentDateTime();
}

// Counts full 24 hours, not calendar days: an award taken at 20:00 is due again at 20:00 the next
// day.
bool HasCardDayPassed(DateTime taken) { return (Util::GetCurrentDateTime() - taken).TotalDays() >= 1; }

}

bool HubAwards::SignInWaits() { return !PlayerDaily::Instance().IsSignInToday; }

bool HubAwards::VipSignInWaits()
{
    return Witness::Any(TableSignInAward::Instance().Values(), [](const DataSignInAward& row) {
        // Rows with VIP level 0 have no VIP share and are skipped.
        return row.month == SignInMonth() && IsDayReached(row) && row.VIPLevel > 0
            && row.VIPLevel <= PlayerVip::Instance().VIPLevelNew && !Holds(PlayerVip::Instance().VipSignList, row.id);
    });
}

bool HubAwards::SignInGiftWaits()
{
    size_t place = 0;
    return Witness::Any(TableSignInAward::Instance().GetTotalAwardListByMonth(SignInMonth()), [&](const auto& gift) {
        // The record has no ids, only one entry per gift in table order. place++ has to stay in
        // the first operand, or a gift whose day is not reached would shift the later ones.
        return Entry(PlayerDaily::Instance().TotalMonthSignInGiftList, place++) == 0 && IsDayReached(*gift);
    });
}

bool HubAwards::PaidSignInWaits()
{
    const auto taken = Text::SplitViews(PlayerDaily::Instance().SupperSigninStr, ',');
    return Witness::Any(std::views::iota(size_t { 0 }, taken.size()), [&](size_t i) {
        const auto row = TableSupperSignin::Instance().GetData(static_cast<uint32_t>(i + 1));
        // Field i belongs to row i + 1, as the ids start at 1: in "1,0" the second award is open.
        // Only today's payments count towards it.
        return row && taken[i] == "0" && PlayerPurchases::Instance().TotalTodayPurchaseRMB >= row->needRmb;
    });
}

HubAwards::MealState HubAwards::StateOfMeal(size_t meal)
{
    // The claim is checked before the clock, so a taken gift stays Taken at any hour.
    if (Entry(PlayerHome::Instance().EveryDayVitGiftState, meal) == 1) {
        return MealState::Taken;
    }
    const int hour = ToInt((Util::GetCurrentDateTime() - Util::GameDay().Date()).TotalHours()); // 24 and more at night
    const Ints& hours = GameDefines::vitGiftEventOpenTimeArr[meal];
    // With hours of 12 and 14, hour 11 is NotYet, 13 is Served and 14 is already Late. Both
    // entries must exist; StaminaGiftWaits makes sure of that.
    return hour < hours[0] ? MealState::NotYet : hour < hours[1] ? MealState::Served : MealState::Late;
}

bool HubAwards::StaminaGiftWaits()
{
    constexpr size_t kGifts = 3;
    const IntLists& times = GameDefines::vitGiftEventOpenTimeArr;
    // A setting with fewer than three gifts shortens the range, and the size test has to come
    // before StateOfMeal, which reads two hours unchecked.
    return Witness::Any(std::views::iota(size_t { 0 }, std::min(kGifts, times.size())),
        [&](size_t meal) { return times[meal].size() >= 2 && IsMealWaiting(StateOfMeal(meal)); });
}

bool HubAwards::RisingStarWaits()
{
    // Both times are cut to whole seconds before subtracting, so the event still counts during its
    // last second: an end at 100.2 and a now of 100.9 give 0.
    const int64_t secondsLeft = PlayerLevel::Instance().GradeEventEndTime / TimeSpan::kTicksPerSecond
        - Util::GetCurrentDateTime().Ticks() / TimeSpan::kTicksPerSecond;
    return secondsLeft >= 0 && Witness::Any(PlayerLevel::Instance().GradeEventList, [](const auto& entry) {
        const auto row = TableGradeEvent::Instance().GetData(entry->id);
        return row && row->group_id <= PlayerScores::Instance().Group() && entry->state == 0;
    });
}

bool HubAwards::RecruitAwardWaits()
{
    const PlayerShops& me = PlayerShops::Instance();
    const auto taken = Text::SplitViews(me.TotalChestGetStr, ',');
    return Witness::Any(
        std::views::iota(0u, static_cast<uint32_t>(TableTotalChest::Instance().Count())), [&](uint32_t i) {
            const auto row = TableTotalChest::Instance().GetData(i + 1);
            // All three counts have to be met; a surplus of one rarity does not make up for
            // another.
            const bool reached = row && me.TotalChestGet_SSR >= row->request_ssr
                && me.TotalChestGet_SR >= row->request_sr && me.TotalChestGet_R >= row->request_r;
            // A row beyond the end of the record counts as not taken: with "1,0", the third award
            // is open once reached.
            return reached && (i >= taken.size() || taken[i] != "1");
        });
}

bool HubAwards::FirstRechargeStepWaits()
{
    const PlayerPurchases& me = PlayerPurchases::Instance();
    // An id below 1 means there is no step today, and a state other than 0 that it is not open to
    // claim.
    if (me.firstPurchaseAddUpTodayId < 1 || me.firstPurchaseAddUpState != 0) {
        return false;
    }
    const auto row = TableKaiFuLeiChong::Instance().GetData(me.firstPurchaseAddUpTodayId);
    return row && me.TotalPurchaseRMB >= row->Recharge;
}

bool HubAwards::FirstRechargeWaits()
{
    return Runs(EEventType::FirstPurchase) && EventData::Instance().IsFirstCanGet();
}

bool HubAwards::TotalRechargeWaits()
{
    return Witness::Any(TableEventAddUp::Instance().Values(), [](const DataEventAddUp& row) {
        return row.need <= PlayerPurchases::Instance().LeiJiChongZhiPurchase
            && !Holds(PlayerPurchases::Instance().LeiJiChongZhiAwardGainList, row.id);
    });
}

bool HubAwards::IsTotalRechargeOpen()
{
    // While the first recharge runs, its award has to be claimed first; once that event is over,
    // this one opens regardless.
    return Runs(EEventType::NewTotalRMB) && (!Runs(EEventType::FirstPurchase) || EventData::Instance().IsFirstAllGet());
}

bool HubAwards::ScratchCardWaits() { return Witness::Any(std::array { 1, 2, 3 }, ScratchCard::CanGetScratchCardGift); }

bool HubAwards::DoubleCardWaits()
{
    // Uses its own claim time, apart from MonthCardWaits, so an owner of both cards can have both
    // awards waiting at once.
    return PlayerVip::Instance().BaoxiangVIPRestDay() > 0 && PlayerVip::Instance().MaoxianVIPRestDay() > 0
        && HasCardDayPassed(PlayerPurchases::Instance().lastGetDoubleMonthCardAwardTime);
}

bool HubAwards::MonthCardWaits()
{
    return (PlayerVip::Instance().BaoxiangVIPRestDay() > 0 || PlayerVip::Instance().MaoxianVIPRestDay() > 0)
        && HasCardDayPassed(PlayerPurchases::Instance().lastGetDbMonthCardAwardTime);
}

bool HubAwards::OnlineAwardWaits()
{
    const auto& awards = GameDefines::festivalOnlienAwardList;
    const auto next = static_cast<size_t>(PlayerEvents::Instance().FestivalAwardIndex);
    // The saved seconds do not include the current stretch, so the time since its start is added.
    // With 250 saved and 60 since, 310 reaches an award at 5 minutes (300).
    const int64_t online = PlayerEvents::Instance().FestivalOnLineSec
        + Util::GetDeltaTime(PlayerEvents::Instance().BeginOfFestivalAwardTimeData);
    // An index past the last award means that all were taken; the size test keeps it from being
    // read.
    return next < awards.size() && online >= awards[next].onlineMin * int64_t(60);
}

bool HubAwards::IsSmallCardNew()
{
    // The flag stays true until the card's page was looked at, which is why it is passed as
    // notSeenYet.
    return IsCardNew(MainFastShowManager::Instance().isEnterGame_SmallCard,
        PlayerPurchases::Instance().SmallCardStartTime, PlayerPurchases::Instance().SmallCardContineDays);
}

bool HubAwards::IsBigCardNew()
{
    return IsCardNew(MainFastShowManager::Instance().isEnterGame_BigCard, PlayerPurchases::Instance().BigCardStartTime,
        PlayerPurchases::Instance().BigCardContineDays);
}

bool HubAwards::HasGroupGifts()
{
    // A paid gift that awaits its choice counts even after its offer has ended. For the others, a
    // negative difference means that the deadline is still ahead.
    return PlayerShops::Instance().GroupGiftToSelectID != 0
        || Witness::Any(PlayerShops::Instance().groupGiftList,
            [](const Ptr<GroupGiftData>& gift) { return Util::GetDeltaTime(gift->timeLimitDate) < 0; });
}

bool HubAwards::AreMonthCardsSold()
{
    return NoticeTerms::Runs(EEventType::smallCard) || NoticeTerms::Runs(EEventType::bigCard);
}

bool HubAwards::OwnsThreeCards()
{
    // The comparison is strict: exactly 1000 days left do not count as permanent.
    return PlayerVip::Instance().IsChestVip() && PlayerVip::Instance().IsBattleVip()
        && PlayerShops::Instance().RestAutoChestDays > kOpenerForGood;
}

bool HubAwards::ThreeCardsWait() { return !PlayerDaily::Instance().isGetThreeCardAward && OwnsThreeCards(); }
