/*
 * Works out for the player's notices whether something waits behind them. Helpers in the unnamed
 * namespace read the player data and the feature managers and boil a feature down to one yes or
 * no; the NoticePass methods pair such answers with a NoticeType and pass them to Store or Note,
 * some with a number. Later methods build on earlier results through Found and FoundAny, so Shops
 * has to run before BagAndGuild, that before RoomAndModes, and that before Rest.
 */
#include "features/home/NoticePass.h"

#include "core/player/PropRecords.h"
#include "features/UnLockType.h"
#include "features/collections/BadgeManager.h"
#include "features/collections/BeastManager.h"
#include "features/collections/BookManager.h"
#include "features/events/EventData.h"
#include "features/guild/GVGManager.h"
#include "features/guild/GuildSkillManager.h"
#include "features/guild/GuildWarManager.h"
#include "features/guild/club/MyGuild.h"
#include "features/home/MainFastShowManager.h"
#include "features/home/NoticeTerms.h"
#include "features/missions/AchievementManager.h"
#include "features/missions/MissionManager.h"
#include "features/modes/ArenaBattleManager.h"
#include "features/modes/DailyChallengeManager.h"
#include "features/modes/P2VEData.h"
#include "features/modes/RescueModeManager.h"
#include "features/modes/TrialTowerManager.h"
#include "features/ranks/CompetitionManager.h"
#include "features/ranks/RankAwardManager.h"
#include "features/role/LeadManager.h"
#include "features/shops/stores/MainShop.h"
#include "features/social/FriendVisitManager.h"
#include "screens/collections/stones/UI_Prop.h"
#include "screens/events/UI_Event.h"
#include "screens/events/UI_EventZhanXing.h"
#include "screens/events/activity/views/ExchangeViews.h"
#include "screens/events/activity/views/TaskViews.h"
#include "screens/items/UI_PackView.h"
#include "screens/missions/UI_UnlockFunction.h"
#include "screens/role/DisplayRoleTreasure.h"
#include "screens/role/hunt/UI_WeaponXunBao.h"
#include "screens/shops/UI_AllShops.h"
#include "screens/shops/UI_WishShop.h"
#include "settings/EventSettings.h"
#include "settings/ModeSettings.h"
#include "settings/UnitSettings.h"
#include "tables/ranks/GradeRightTables.h"
#include "tables/shops/DailyRechargeTables.h"
#include "util/RedPoints.h"
#include "util/goods/Items.h"
#include "util/room/Bag.h"

using namespace NoticeTerms;

namespace {

// Inside a running event either the shared benefit or the card flag can light the dot, and the
// flag counts only while the card's term lasts. The end is exclusive: a card begun on 1 March at
// 10:00 for 30 days counts until just before 10:00 on 31 March.
bool CardWaits(int event, PlayerBenefits benefit, bool notSeenYet, DateTime start, int days)
{
    return Runs(event) && (BenefitWaits(benefit) || (notSeenYet && start.AddDays(days) > Util::GetCurrentDateTime()));
}

bool MissionAwardWaits()
{
    MissionManager& missions = MissionManager::Instance();
    return missions.IsCanGetMissoinAward() || missions.IsCanGetLivenessAward() || missions.IsCanGetMainMissionAward()
        || MainFastShowManager::Instance().IsResourceBackHasRed();
}

bool FirstRechargeWaits()
{
    const PlayerData& me = Me();
    if (me.firstPurchaseAddUpTodayId >= 1 && me.firstPurchaseAddUpState == 0) {
        // An id without a row just skips this offer. With a row that asks for 30, a player at 30
        // or more returns true here, while one at 29 goes on to the first-purchase event below.
        const auto row = TableKaiFuLeiChong::Instance().GetData(me.firstPurchaseAddUpTodayId);
        if (row && me.TotalPurchaseRMB >= row->Recharge) {
            return true;
        }
    }
    return Runs(EEventType::FirstPurchase) && EventData::Instance().IsFirstCanGet();
}

bool ShopWaits()
{
    return Me().CurrtenGiftID > 0 || MainShop::CanOpenAChest()
        || (Util::IsUnLockHeroCall() && !MainFastShowManager::Instance().IsHeroCallFlagEnter()
            && Util::GetGoodCountByItemId(GameDefines::HeroCallItemId) > 0);
}

// Adds the seconds saved so far to the time since the current stretch began and compares the sum
// with the next award. With onlineMin at 10 the bar is 600 seconds, so 400 saved plus 200 running
// is enough.
bool OnlineAwardWaits()
{
    const auto& awards = GameDefines::festivalOnlienAwardList;
    // A negative index becomes a huge unsigned number here, so the single bounds test in the
    // return covers it too. That test must stay left of awards[next], since an index equal to the
    // list's size has no award to read.
    const auto next = static_cast<size_t>(Me().FestivalAwardIndex);
    const int64_t online = Me().FestivalOnLineSec + Util::GetDeltaTime(Me().BeginOfFestivalAwardTimeData);
    return next < awards.size() && online >= awards[next].onlineMin * int64_t(60);
}

bool MagicStonesWait()
{
    // Owned stones light the dot through the first term only while the battle list is empty: ten
    // owned with one in battle do not. The null test has to come before both reads.
    const auto& stones = Me().myPropData;
    return (stones && !stones->ownPropList.empty() && stones->GetBattleList().empty()) || Util::IsCanMakeStone()
        || Util::IsCanLevelStone() || Util::IsCanStarProp() || UI_Prop::MagicFindingNotice();
}

bool BagWaits()
{
    return Util::GetBagGemIsComposition()
        || (!Me().ShowCostRedPoint.empty() && Util::GetPackCurNum(static_cast<int>(PackType::Consumption)) > 0)
        || Util::GetPackFullState(static_cast<int>(PackType::Material)) || UI_PackView::CanShowBagBreakRedPoint();
}

bool GuildWaits()
{
    // The pointer is fetched before the membership test but read only behind MyGuild::Exists(), so
    // that call must stay first in the condition.
    const auto guild = MyGuild::Get();
    return MyGuild::Exists()
        && (!guild->PlayerBuildGuildToday || GuildWarManager::Instance().RefreshGuildWarNotice()
            || guild->todayBossStageBattleCounts == 0 || Util::IsGuildTaskRed()
            || GuildSkillManager::Instance().IsCanMoneyStudy() || GVGManager::Instance().Notice());
}

bool RoomWaits()
{
    return Util::FormationNullWearRedPoint() || Util::IsUnitLevelUp() || Util::IsUnitAbility()
        || Util::IsUnitStarOrChange() || Util::IsUnitEquipStrong() || Util::IsShowEquipBreakRedPoint()
        || Util::IsActorBadge();
}

bool OneKeyMeleeWaits()
{
    const PlayerData& me = Me();
    // Entry 0 is the level and entry 1 the VIP level. With 30 and 5, a level 12 player of VIP 5
    // gets in; with 30 and 0 the VIP way is closed, since otherwise VIP 0 would let everybody
    // through.
    const int level = Entry(GameDefines::arcadeOneKeyUnlockArr, 0), vip = Entry(GameDefines::arcadeOneKeyUnlockArr, 1);
    const bool available = LeadManager::Instance().onekeyUnload || me.Level >= level
        || (vip > 0 && me.VIPLevelNew >= vip) || me.TodayArcadeWinTimes >= 1;
    return available && me.TodayOtherModeBattleCounts > 0;
}

bool SomeModeWaits()
{
    using Util::IsUnlockFunction;
    EventData& events = EventData::Instance();
    RescueModeManager& rescue = RescueModeManager::Instance();
    TrialTowerManager& tower = TrialTowerManager::Instance();
    // Each mode's unlock test stands in front of its own terms, so a locked mode is not asked and
    // cannot light the dot. The chain ends at the first mode that waits.
    return (IsUnlockFunction(UnLockType::PVEBattle)
               && (Util::BHaveNoGetChapterIdList(1) || Util::BHaveNoGetChapterIdList(2)))
        || (IsUnlockFunction(UnLockType::Rank) && (events.isCanGetRankStarReward() || events.isCanGetRankOneKey()))
        || (IsUnlockFunction(UnLockType::RescueMode)
            && (rescue.isNotCanChallenge() || (rescue.IsCanGetBossAward() && !rescue.isGetBossAward)))
        || (IsUnlockFunction(UnLockType::TrialTower)
            && (tower.CanShowShopRedPoint() || tower.IsCanGetHangUp() || tower.CanShowGiftRedPoint()))
        || (IsUnlockFunction(UnLockType::Melee) && OneKeyMeleeWaits())
        || (IsUnlockFunction(UnLockType::DailyChallenge) && DailyChallengeManager::Instance().IsShowRedPoint())
        || (IsUnlockFunction(UnLockType::JointBattle) && P2VEData::Instance().CanShow2VEBossRedPoint());
}

bool RoleWaits()
{
    LeadManager& lead = LeadManager::Instance();
    return lead.IsShowInfoRedpoint() || lead.IsShowTalentRedpoint() || lead.IsShowClothesRedpoint()
        || DisplayRoleTreasure::bNotice() || lead.IsShowTitleRedpoint();
}

/// The day's reward, or the coins for the first right that can still grow.
bool GradeWaits()
{
    const PlayerData& me = Me();
    if (me.LastDailyGradeTime < Util::GameDay()) {
        return true;
    }
    const TableGradeLevel& levels = TableGradeLevel::Instance();
    // A grade above the table's top uses the top row: grade 12 in a table up to 10 reads row 10.
    const auto level = levels.GetData(std::min(me.GradeLevel, levels.MaxLevel()));
    if (!level) {
        return false;
    }
    // The first right below its maximum decides alone. With A full, B costing 200 and C costing
    // 100, a player with 150 coins gets false, as C is not looked at. A right without an entry in
    // GradeRightLevels counts as not full.
    for (const DataGradeRight* right : level->MiniRights()) {
        const auto reached = me.GradeRightLevels.Find(static_cast<int>(right->ID));
        if (!reached || *reached < right->MaxLevel()) {
            return me.GradeCoins >= Entry(right->Cost, 1);
        }
    }
    return false;
}

}

// Both card dots are stored before uiEvent because its list names them. The other types in that
// list need their answers before this method runs.
void NoticePass::HubAndMissions()
{
    using enum NoticeType;
    constexpr int kLimitShopId = 40000;
    const PlayerData& me = Me();
    const MainFastShowManager& flags = MainFastShowManager::Instance();
    Store(smallCard,
        CardWaits(EEventType::smallCard, PlayerBenefits::ChaoZhiYueKa, flags.isEnterGame_SmallCard,
            me.SmallCardStartTime, me.SmallCardContineDays));
    Store(bigCard,
        CardWaits(EEventType::bigCard, PlayerBenefits::ZhiZunYueKa, flags.isEnterGame_BigCard, me.BigCardStartTime,
            me.BigCardContineDays));
    Store(uiEvent,
        FoundAny({ signIn, GrowthFund, SaleGiftBag, JadePass, SoulPass, DailyDeal, DailyDealNew, DoubleMonthCard,
            TrialFund, LevelFund, RankFund, DailyVit, smallCard, bigCard, LegendChest, BeastFund })
            || UI_Event::RandBoxGiftNotice() || UI_Event::DailyDiscountNotice());
    Store(honorRank, RankAwardManager::Instance().IsShowRed() && Util::IsUnlockFunction(UnLockType::HonorRank));
    // Counted once for two dots. With 3 awards to claim and missions still locked, achievement is
    // lit with the number 3 while dailymission stays dark.
    const int achieved = AchievementManager::Instance().GetCanGetRewardAchievementCount();
    Store(achievement, achieved > 0, achieved);
    Store(dailymission, Util::IsUnlockFunction(UnLockType::Mission) && (achieved > 0 || MissionAwardWaits()));
    Store(friendVisit, FriendVisitManager::isHaveNewVisitLog);
    Store(limitShop, Holds(me.timeLimitShopList, kLimitShopId));
    Store(getFirstRechargeAward, FirstRechargeWaits(), 1);
    Store(dailyFirst, Runs(EEventType::MeiRiTeHuiNew) && EventData::Instance().BDailyFirstCan());
}

void NoticePass::Shops()
{
    constexpr int kSignInDays = 7;
    const PlayerData& me = Me();
    // With 6 days done and no sign-in today the dot is lit; with 7 it is dark even while the event
    // runs.
    Store(NoticeType::cumulativeSign,
        Runs(EEventType::SevenSign) && !me.IsCumulativeSigninToday && me.CumulativeSigninDays < kSignInDays, 1);
    Store(NoticeType::shop, ShopWaits());
    Store(
        NoticeType::competition, Runs(EEventType::Competition) && CompetitionManager::Instance().IsCanGetScoreAward());
    Store(NoticeType::festivalShop,
        me.festivalMoneyTotalUse >= GameDefines::FestivalAwardUseNeed || !me.HasShowFestivalShop, 1);
    Note(NoticeType::festivalOnline, OnlineAwardWaits());
}

void NoticePass::BagAndGuild()
{
    const PlayerData& me = Me();
    // Shops has only noted this answer; here it is read back and stored with the number 1, so
    // Shops must have run.
    Store(NoticeType::festivalOnline, Found(NoticeType::festivalOnline), 1);
    Store(NoticeType::groupGift, !me.HasShowGroupGift || me.GroupGiftToSelectID > 0, 1);
    Store(NoticeType::Prop, Util::IsUnlockFunction(UnLockType::MagicStone) && MagicStonesWait());
    Store(NoticeType::soulStone, me.majorData && me.majorData->HasMajorUplevelOrComplex());
    Store(NoticeType::book, Util::IsUnlockFunction(UnLockType::Book) && BookManager::Instance().IsCanBookRedNotice());
    Store(NoticeType::Bag, BagWaits());
    Note(NoticeType::guild, Util::IsUnlockFunction(UnLockType::Guild) && GuildWaits());
}

void NoticePass::RoomAndModes()
{
    // Picks up the answer that BagAndGuild noted at its end, so it needs that method to have run.
    Store(NoticeType::guild, Found(NoticeType::guild));
    Store(NoticeType::myRoomNew, RoomWaits());
    Store(NoticeType::beast, Util::IsUnlockFunction(UnLockType::Beast) && BeastManager::Instance().ShowBeastRedPoint());
    Store(NoticeType::battle, SomeModeWaits());
    Store(NoticeType::piggy, Me().PiggyRestTimes() < 1);
    Store(NoticeType::collectMoney, Me().CollectMoneyType == 1);
    Store(NoticeType::setting, false);
    Store(NoticeType::role, RoleWaits());
    Store(NoticeType::treasureCall, UI_WeaponXunBao::Notice());
    Store(NoticeType::AllShops, UI_AllShops::Notice());
    Store(NoticeType::wishShop, UI_WishShop::Notice());
}

void NoticePass::Rest()
{
    using enum NoticeType;
    constexpr int kBadgeTicketItemId = 81144;
    // Tickets in hand count only when the game day is a Monday; tickets that can still be
    // collected are asked for on other days too.
    Store(StarDivination,
        (Util::GameDay().DayOfWeek() == DayOfWeek::Monday && Me().ZhanXingTickets > 0)
            || UI_EventZhanXing::CanGetTickets());
    Store(BadgePool,
        BadgeManager::IsOpened() && !MainFastShowManager::Instance().IsCristalShopFlagEnter()
            && Util::GetGoodCountByItemId(kBadgeTicketItemId) > 0);
    Store(gvg, GVGManager::Instance().BHaveFullTeam() || GVGManager::Instance().BMyTeamOnSafeOrBegin());
    Store(arena, ArenaBattleManager::Instance().BNotice());
    Store(HarvestTask, BumperHarvestTaskView::HasRed());
    Store(HarvestExchange, BumperHavestExchangeView::HasRed());
    Store(TrainingManual, UI_UnlockFunction::HasRedPoint());
    Store(Grade, GradeWaits());
    // Gathers shop from Shops, treasureCall, wishShop and AllShops from RoomAndModes, and
    // BadgePool from this method, so it has to stay below the BadgePool line and after those two
    // methods.
    Store(shopContainer, FoundAny({ BadgePool, treasureCall, wishShop, shop, AllShops }));
}
