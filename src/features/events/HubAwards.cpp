#include "features/events/HubAwards.h"

#include "base/Numbers.h"
#include "base/Text.h"
#include "core/player/EventRecords.h"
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
bool IsDayReached(const DataSignInAward& row) { return static_cast<int>(row.day) <= Me().CurMonthSigninDays; }

bool IsCardNew(bool notSeenYet, DateTime start, int days)
{
    return notSeenYet && start.AddDays(days) > Util::GetCurrentDateTime();
}

bool HasCardDayPassed(DateTime taken) { return (Util::GetCurrentDateTime() - taken).TotalDays() >= 1; }

}

bool HubAwards::SignInWaits() { return !Me().IsSignInToday; }

bool HubAwards::VipSignInWaits()
{
    return Witness::Any(TableSignInAward::Instance().Values(), [](const DataSignInAward& row) {
        return row.month == SignInMonth() && IsDayReached(row) && row.VIPLevel > 0 && row.VIPLevel <= Me().VIPLevelNew
            && !Holds(Me().VipSignList, row.id);
    });
}

bool HubAwards::SignInGiftWaits()
{
    size_t place = 0;
    return Witness::Any(TableSignInAward::Instance().GetTotalAwardListByMonth(SignInMonth()),
        [&](const auto& gift) { return Entry(Me().TotalMonthSignInGiftList, place++) == 0 && IsDayReached(*gift); });
}

bool HubAwards::PaidSignInWaits()
{
    const auto taken = Text::SplitViews(Me().SupperSigninStr, ',');
    return Witness::Any(std::views::iota(size_t { 0 }, taken.size()), [&](size_t i) {
        const auto row = TableSupperSignin::Instance().GetData(static_cast<uint32_t>(i + 1));
        return row && taken[i] == "0" && Me().TotalTodayPurchaseRMB >= row->needRmb;
    });
}

bool HubAwards::StaminaGiftWaits()
{
    constexpr size_t kGifts = 3;
    const int hour = ToInt((Util::GetCurrentDateTime() - Util::GameDay().Date()).TotalHours()); // 24 and more at night
    const IntLists& times = GameDefines::vitGiftEventOpenTimeArr;
    return Witness::Any(std::views::iota(size_t { 0 }, std::min(kGifts, times.size())),
        [&](size_t i) { return !times[i].empty() && hour >= times[i][0] && Entry(Me().EveryDayVitGiftState, i) != 1; });
}

bool HubAwards::RisingStarWaits()
{
    const int64_t secondsLeft = Me().GradeEventEndTime / TimeSpan::kTicksPerSecond
        - Util::GetCurrentDateTime().Ticks() / TimeSpan::kTicksPerSecond;
    return secondsLeft >= 0 && Witness::Any(Me().GradeEventList, [](const auto& entry) {
        const auto row = TableGradeEvent::Instance().GetData(entry->id);
        return row && row->group_id <= Me().Group() && entry->state == 0;
    });
}

bool HubAwards::RecruitAwardWaits()
{
    const PlayerData& me = Me();
    const auto taken = Text::SplitViews(me.TotalChestGetStr, ',');
    return Witness::Any(
        std::views::iota(0u, static_cast<uint32_t>(TableTotalChest::Instance().Count())), [&](uint32_t i) {
            const auto row = TableTotalChest::Instance().GetData(i + 1);
            const bool reached = row && me.TotalChestGet_SSR >= row->request_ssr
                && me.TotalChestGet_SR >= row->request_sr && me.TotalChestGet_R >= row->request_r;
            return reached && (i >= taken.size() || taken[i] != "1");
        });
}

bool HubAwards::FirstRechargeStepWaits()
{
    const PlayerData& me = Me();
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
        return row.need <= Me().LeiJiChongZhiPurchase && !Holds(Me().LeiJiChongZhiAwardGainList, row.id);
    });
}

bool HubAwards::IsTotalRechargeOpen()
{
    return Runs(EEventType::NewTotalRMB) && (!Runs(EEventType::FirstPurchase) || EventData::Instance().IsFirstAllGet());
}

bool HubAwards::ScratchCardWaits() { return Witness::Any(std::array { 1, 2, 3 }, ScratchCard::CanGetScratchCardGift); }

bool HubAwards::DoubleCardWaits()
{
    return Me().BaoxiangVIPRestDay() > 0 && Me().MaoxianVIPRestDay() > 0
        && HasCardDayPassed(Me().lastGetDoubleMonthCardAwardTime);
}

bool HubAwards::MonthCardWaits()
{
    return (Me().BaoxiangVIPRestDay() > 0 || Me().MaoxianVIPRestDay() > 0)
        && HasCardDayPassed(Me().lastGetDbMonthCardAwardTime);
}

bool HubAwards::OnlineAwardWaits()
{
    const auto& awards = GameDefines::festivalOnlienAwardList;
    const auto next = static_cast<size_t>(Me().FestivalAwardIndex);
    const int64_t online = Me().FestivalOnLineSec + Util::GetDeltaTime(Me().BeginOfFestivalAwardTimeData);
    return next < awards.size() && online >= awards[next].onlineMin * int64_t(60);
}

bool HubAwards::IsSmallCardNew()
{
    return IsCardNew(
        MainFastShowManager::Instance().isEnterGame_SmallCard, Me().SmallCardStartTime, Me().SmallCardContineDays);
}

bool HubAwards::IsBigCardNew()
{
    return IsCardNew(
        MainFastShowManager::Instance().isEnterGame_BigCard, Me().BigCardStartTime, Me().BigCardContineDays);
}

bool HubAwards::HasGroupGifts()
{
    return Me().GroupGiftToSelectID != 0 || Witness::Any(Me().groupGiftList, [](const Ptr<GroupGiftData>& gift) {
        return Util::GetDeltaTime(gift->timeLimitDate) < 0;
    });
}

bool HubAwards::ThreeCardsWait()
{
    constexpr int kOpenerForGood = 1000; // more days than these
    return !Me().isGetThreeCardAward && Me().IsChestVip() && Me().IsBattleVip()
        && Me().RestAutoChestDays > kOpenerForGood;
}
