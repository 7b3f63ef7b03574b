/*
 * Holds as data the conditions under which buttons and event pages show a red dot, and answers
 * questions about them. HubRows and HomeRows build the rows from small condition functions;
 * NoticeTable::Rows joins them once and keeps the result. NoticePass walks the rows in order and
 * adds to a row's own reasons the dots it gathers from others, so a gathering row must follow the
 * rows it names. Callers that know only a button use NoticeTable::Waits or WhyLit, which ask the
 * conditions afresh.
 */
#include "features/home/NoticeTable.h"

#include "core/player/PlayerBag.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerShops.h"
#include "core/player/PlayerSocial.h"
#include "core/player/PlayerWallet.h"
#include "core/player/PropRecords.h"
#include "core/player/SocialRecords.h"
#include "features/NoticeSystem.h"
#include "features/UnLockType.h"
#include "features/collections/BadgeManager.h"
#include "features/collections/BeastManager.h"
#include "features/collections/BookManager.h"
#include "features/collections/stones/StoneNotices.h"
#include "features/collections/stones/TreasureMaps.h"
#include "features/events/EventData.h"
#include "features/events/EventTokenManager.h"
#include "features/events/HubAwards.h"
#include "features/events/SpringFestivalManager.h"
#include "features/events/WishManager.h"
#include "features/events/activity/EventTasks.h"
#include "features/events/activity/LimitedEvents.h"
#include "features/events/deals/DailyDiscount.h"
#include "features/events/funds/Funds.h"
#include "features/events/funds/SharedBenefits.h"
#include "features/events/rebates/Rebates.h"
#include "features/events/toys/HeroGathering.h"
#include "features/events/wheel/StarTickets.h"
#include "features/guild/GVGManager.h"
#include "features/guild/GuildSkillManager.h"
#include "features/guild/GuildWarManager.h"
#include "features/guild/club/GuildNotices.h"
#include "features/guild/club/MyGuild.h"
#include "features/home/MainFastShowManager.h"
#include "features/home/NoticeManager.h"
#include "features/home/NoticeTerms.h"
#include "features/items/BagNotices.h"
#include "features/missions/AchievementManager.h"
#include "features/missions/Handbook.h"
#include "features/missions/MissionManager.h"
#include "features/modes/ArenaBattleManager.h"
#include "features/modes/DailyChallengeManager.h"
#include "features/modes/Melee.h"
#include "features/modes/P2VEData.h"
#include "features/modes/RescueModeManager.h"
#include "features/modes/TrialTowerManager.h"
#include "features/ranks/CompetitionManager.h"
#include "features/ranks/GradeAwards.h"
#include "features/ranks/RankAwardManager.h"
#include "features/role/LeadManager.h"
#include "features/role/TreasureHunt.h"
#include "features/role/TreasureRules.h"
#include "features/room/EquipNotices.h"
#include "features/room/UnitNotices.h"
#include "features/shops/BonemarketManager.h"
#include "features/shops/stores/MainShop.h"
#include "features/shops/stores/StoreTable.h"
#include "features/shops/stores/WishMissions.h"
#include "features/social/CricleOfFriends.h"
#include "features/social/FriendVisitManager.h"
#include "features/stages/ChapterAwards.h"
#include "settings/EventSettings.h"
#include "settings/UnitSettings.h"
#include "tables/missions/MissionTables.h"
#include "util/Progress.h"
#include "util/Witness.h"
#include "util/goods/Items.h"
#include "util/goods/Vip.h"

namespace {

// These templates turn a test with an argument into a function without one, which is the form that
// a row's conditions are called in. The argument must be a compile-time constant:
// Runs<E::GrowFund> is a function of its own that asks about that one event.
template <int Event> bool Runs() { return NoticeTerms::Runs(Event); }
template <int Function> bool Unlocked() { return Util::IsUnlockFunction(Function); }
template <PlayerBenefits Kind> bool BenefitWaits() { return SharedBenefits::GetPlayerBenefitsNotice(Kind); }
template <FundKind Kind> bool FundWaits() { return Funds::AwardWaits(Kind); }
template <int Item> bool Has() { return Util::GetGoodCountByItemId(Item) > 0; }
// Finds the manager from the type of the method pointer; its value is not used. Const and
// non-const methods have different pointer types, hence the two overloads. A method inherited from
// a base class would lead to the base's Instance().
template <class M> M& ManagerOf(bool (M::*)()) { return M::Instance(); }
template <class M> M& ManagerOf(bool (M::*)() const) { return M::Instance(); }
// Ask<&EventData::CheckWuziGetState> calls EventData::Instance().CheckWuziGetState(). The manager
// is looked up at each call, so building the table does not touch it. The method must take no
// parameters and return bool.
template <auto Test> bool Ask() { return (ManagerOf(Test).*Test)(); }

// Fills the open place of a row that has no condition but needs a later field, such as the count.
// IsOpen reads the null as open.
constexpr bool (*kAlways)() = nullptr;
// NoticePass::Decide asks for the count of dark dots too, so a row with this function passes on 1
// whether or not it is lit.
int One() { return 1; }
// Serves the mail row twice, as its reason (more than 0) and as its count, so both follow one
// rule. Five mails of which two are read give 3.
int WaitingMails()
{
    return static_cast<int>(std::ranges::count_if(
        PlayerSocial::Instance().GetMails(false), [](const auto& mail) { return !mail->mailReaded; }));
}
int ClaimableAchievements() { return AchievementManager::Instance().GetCanGetRewardAchievementCount(); }
// True when at least one kind of achievement has an award to claim. The number beside the dot
// comes from ClaimableAchievements instead, so a change to what can be claimed has to reach both.
bool AchievementWaits()
{
    return Witness::Any(TableAchievement::Instance().GetAchieveDic(),
        [](const auto& kind) { return AchievementManager::Instance().GetAchievementCanGetAward(kind.key) > 0; });
}

bool HeroCallWaits()
{
    return Util::IsUnLockHeroCall() && !MainFastShowManager::Instance().IsHeroCallFlagEnter()
        && Has<GameDefines::HeroCallItemId>();
}

// The parameter is the NoticeType of the namespace NoticeSystem, a different enum from the
// NoticeType of the rows. Keep it qualified, since HomeRows brings in the members of the other
// one.
template <NoticeSystem::NoticeType Type> bool IsFriendNoticeAlive()
{
    return NoticeSystem::NoticeSystemManager::Instance().IsAlive(Type);
}

// Opens the guild row. Two of that row's reasons read through MyGuild::Get() without a test of
// their own and rely on this one, so it must not be loosened and they must not be asked without
// it.
bool HasGuild() { return Unlocked<UnLockType::Guild>() && MyGuild::Exists(); }

// Spending exactly the needed sum is enough. Whether the festival is on is not tested here but by
// the open condition of the festivalShop row.
bool FestivalFrameWaits()
{
    return PlayerWallet::Instance().festivalMoneyTotalUse >= GameDefines::FestivalAwardUseNeed;
}
bool GroupGiftWaits() { return PlayerShops::Instance().GroupGiftToSelectID > 0; }

// Builds the rows of the event hub and its pages. uiEvent stands last because NoticePass reads the
// dots behind it from bits that earlier rows have set; a page placed below it would still read as
// dark. A new page needs its type in that list to light the hub: ScratchCard, for one, has a dot
// but is not in it.
std::vector<NoticeRow> HubRows()
{
    using enum NoticeType;
    namespace E = EEventType;
    using B = PlayerBenefits;
    // The two bits of kReturnsTaken make 10, and either of them turns the ResourceReturn dot off:
    // state 5 shares no bit with 10 and lights it, state 3 shares bit 2 and does not. The other
    // two numbers are the pass ids given to EventTokenManager.
    constexpr int kReturnsTaken = 2 | 8, kJadePass = 1, kSoulPass = 2;
    // A row gives its type, button, reasons, open condition, count and the types behind it, in
    // that order; trailing parts may be left out. NoticePass::Run passes over rows of type start,
    // so they set no bit that another row could gather. uiEvent therefore has to repeat the
    // reasons of the two start rows above it, and for the three-card gift it also demands that the
    // cards are sold.
    return {
        { mail, "BT_Mail", { { "unread mail", [] { return WaitingMails() > 0; } } }, kAlways, WaitingMails },
        { NewbieSupport, "",
            { { "a new player's offer, not seen since the login",
                [] {
                    return PlayerLevel::Instance().MinLevelEventEndTime >= 1
                        && !NoticeManager::Instance().ClickedNewbieSupport;
                } } } },
        { signIn, "BT_MouthSign",
            { { "today's sign-in", HubAwards::SignInWaits },
                { "a VIP player's share of a day", HubAwards::VipSignInWaits },
                { "a gift for a number of days", HubAwards::SignInGiftWaits } },
            kAlways, One },
        { LuxurySignIn, "FR_Event_6_HaoHuaQianDao", { { "a reward for today's payments", HubAwards::PaidSignInWaits } },
            Runs<E::EveryDayPurchase> },
        { RankRisingStar, "FR_Event_8_PaiWeiXinXing", { { "a reward for a grade", HubAwards::RisingStarWaits } } },
        { TotalRecruit, "FR_Event_10_LeiJiZhaoMu",
            { { "a reward for units from chests", HubAwards::RecruitAwardWaits } } },
        { GrowthFund, "FR_Event_5_ChengZhangJiJin",
            { { "a step of the fund", FundWaits<FundKind::Grow> },
                { "a gift for its many buyers", BenefitWaits<B::ChengZhangJiJin> } },
            Runs<E::GrowFund> },
        { ResourceReturn, "",
            { { "resources to return",
                [] { return (PlayerEvents::Instance().ResourceReturnState & kReturnsTaken) == 0; } } } },
        { TotalRecharge, "BT_EventAddup", { { "a reward for payments", HubAwards::TotalRechargeWaits } },
            HubAwards::IsTotalRechargeOpen },
        { PurchaseRebate, "BT_EventPurchase1", { { "something on a page of the rebates", Rebates::Notice } } },
        { ScratchCard, "FR_Event_16_GuaGuaLe", { { "a gift for scratches", HubAwards::ScratchCardWaits } } },
        { FiveInARow, "FR_Event_15_WuZiLianZhu", { { "a reward for a row", Ask<&EventData::CheckWuziGetState> } } },
        { SaleGiftBag, "FR_Event_19_JingXuanLiBao",
            { { "the day's free bag", Ask<&EventData::CanGetSaleDayFreeGift> },
                { "the week's free bag", Ask<&EventData::CanGetSaleWeekFreeGift> },
                { "the month's free bag", Ask<&EventData::CanGetSaleMonthFreeGift> } } },
        { JadePass, "FR_Event_20_GouYuZhanLing",
            { { "a step of the pass", [] { return EventTokenManager::Instance().IsCanGetAward(kJadePass); } },
                { "a gift for its many buyers", BenefitWaits<B::GouYuZhanLing> } },
            Runs<E::TuPoZhanLing> },
        { SoulPass, "FR_Event_21_HunpoZhanLing",
            { { "a step of the pass", [] { return EventTokenManager::Instance().IsCanGetAward(kSoulPass); } },
                { "a gift for its many buyers", BenefitWaits<B::HunPoZhanLing> } },
            Runs<E::HunPoZhanLing> },
        { DailyDeal, "FR_Event_22_136LiBao", { { "the day's reward", Ask<&EventData::IsCanGetDailyAward> } },
            Runs<E::MeiRiTeHui> },
        { DailyDealNew, "FR_Event_22_New136LiBao", { { "the day's reward", Ask<&EventData::IsCanGetDailyAwardNew> } },
            Runs<E::MeiRiTeHuiNew> },
        { DoubleMonthCard, "FR_Event_24_ShuangYueKa",
            { { "the day's reward for both cards", HubAwards::DoubleCardWaits },
                { "the day's reward for a card", HubAwards::MonthCardWaits } },
            Runs<E::bigCard> },
        { DailyVit, "FR_Event_29_MeRiFuLi", { { "a stamina gift", HubAwards::StaminaGiftWaits } } },
        { TrialFund, "FR_Event_23_WuJinShiLian",
            { { "a step of the fund", FundWaits<FundKind::Tower> },
                { "a gift for its many buyers", BenefitWaits<B::WuJinShiLian> } },
            Util::IsTowerFundActive },
        { LevelFund, "BT_Event_dengjijijing",
            { { "a step of the fund", FundWaits<FundKind::Level> },
                { "a gift for its many buyers", BenefitWaits<B::MaoXianZhiZheng> } },
            Util::IsLevelFundActive },
        { RankFund, "FR_Event_27_ShengZheWeiWang",
            { { "a step of the fund", FundWaits<FundKind::Rank> },
                { "a gift for its many buyers", BenefitWaits<B::ShengZheWeiWang> } },
            Util::IsRankFundActive },
        { BeastFund, "FR_Event_42_ShenShouQiYue",
            { { "a day of the contract", FundWaits<FundKind::Beast> },
                { "a gift for its many buyers", BenefitWaits<B::BeastFund> } },
            Runs<E::BeastFund> },
        { LegendChest, "FR_Event_41_ChuanQiBaoXiang",
            { { "the day's chest", [] { return PlayerShops::Instance().ChuanQiBaoXiangState == 0; } } },
            Runs<E::EveryDayChest> },
        { MonthCard, "" }, // never: its cards have dots of their own
        { DailyDiscount, "FR_Event_38_MeiRiZhekou",
            { { "goods that he can pay, not seen since the login", Ask<&::DailyDiscount::HasNews> } } },
        { smallCard, "FR_Event_12_ChaoZhiYueKa",
            { { "a gift for its many buyers", BenefitWaits<B::ChaoZhiYueKa> },
                { "the card, not seen since the login", HubAwards::IsSmallCardNew } },
            Runs<E::smallCard> },
        { bigCard, "FR_Event_13_ZhiZunYueKa",
            { { "a gift for its many buyers", BenefitWaits<B::ZhiZunYueKa> },
                { "the card, not seen since the login", HubAwards::IsBigCardNew } },
            Runs<E::bigCard> },
        { festivalShop, "FR_Event_FestivalShop",
            { { "the head frame for spending", FestivalFrameWaits },
                { "the shop, never seen", [] { return !PlayerDaily::Instance().HasShowFestivalShop; } } },
            Util::IsFestivalActive, One },
        { groupGift, "FR_Event_GroupGift",
            { { "the gifts, never seen", [] { return !PlayerDaily::Instance().HasShowGroupGift; } },
                { "a gift to choose", GroupGiftWaits } },
            HubAwards::HasGroupGifts, One },
        { start, "FR_Event_25_YingXiongJiJie",
            { { "a reward for the collection", HeroGathering::RandBoxGiftNotice } } },
        { start, "FR_Event_ThreeCard", { { "the gift for three cards", HubAwards::ThreeCardsWait } } },
        { uiEvent, "BT_Event",
            { { "a reward for the collection", HeroGathering::RandBoxGiftNotice },
                { "the gift for three cards", HubAwards::ThreeCardsWait, HubAwards::AreMonthCardsSold } },
            kAlways, nullptr,
            { signIn, GrowthFund, SaleGiftBag, JadePass, SoulPass, DailyDeal, DailyDealNew, DoubleMonthCard, TrialFund,
                LevelFund, RankFund, DailyVit, smallCard, bigCard, LegendChest, BeastFund, DailyDiscount } },
    };
}

// Builds the remaining rows. shopContainer stands at the end because BadgePool, treasureCall,
// wishShop, shop and AllShops must be decided before it. It has no reasons of its own, so it is
// lit when at least one of those five is.
std::vector<NoticeRow> HomeRows()
{
    using enum NoticeType;
    namespace E = EEventType;
    namespace U = UnLockType;
    constexpr int kLimitShopId = 40000, kWeek = 7, kBadgeTicket = 81144;
    // An open condition can guard a whole row or a single reason. The battle row uses the second
    // form because its modes unlock one by one: with the tower unlocked and ranked play locked,
    // the tower is asked and both ranked reasons are skipped. A new reason there needs its own
    // unlock test.
    return {
        { honorRank, "FR_HonorRank",
            { { "a reward for a rank", [] { return RankAwardManager::Instance().IsShowRed(); } } },
            Unlocked<U::HonorRank> },
        { achievement, "", { { "an achievement's reward", AchievementWaits } }, kAlways, ClaimableAchievements },
        { dailymission, "BT_Mission",
            { { "an achievement's reward", AchievementWaits },
                { "a daily mission's reward", Ask<&MissionManager::IsCanGetMissoinAward> },
                { "a chest for activity", Ask<&MissionManager::IsCanGetLivenessAward> },
                { "a main mission's reward", Ask<&MissionManager::IsCanGetMainMissionAward> },
                { "resources to buy back", Ask<&MainFastShowManager::IsResourceBackHasRed> } },
            Unlocked<U::Mission> },
        { friendVisit, "BT_Diary", { { "a visit in the log", [] { return FriendVisitManager::isHaveNewVisitLog; } } } },
        { limitShop, "BT_LimitShop",
            { { "the shop is there",
                [] { return NoticeTerms::Holds(PlayerShops::Instance().timeLimitShopList, kLimitShopId); } } } },
        { getFirstRechargeAward, "BT_FirstPay",
            { { "a reward for the payments so far", HubAwards::FirstRechargeStepWaits },
                { "a reward for the first payment", HubAwards::FirstRechargeWaits } },
            kAlways, One },
        { dailyFirst, "BT_DailyFirst", { { "the reward for today's first payment", Ask<&EventData::BDailyFirstCan> } },
            Runs<E::MeiRiTeHuiNew> },
        { cumulativeSign, "BT_SignIn",
            { { "today's sign-in",
                [] {
                    // Days 0 to 6 with no sign-in today light the dot; from 7 on it is dark even
                    // while the event runs.
                    return !PlayerDaily::Instance().IsCumulativeSigninToday
                        && PlayerDaily::Instance().CumulativeSigninDays < kWeek;
                } } },
            Runs<E::SevenSign>, One },
        { shop, "BT_Shop",
            { { "a gift", [] { return PlayerShops::Instance().CurrtenGiftID > 0; } },
                { "a chest to open", MainShop::CanOpenAChest },
                { "hero tickets, not seen since the login", HeroCallWaits } } },
        { competition, "BT_Competition", { { "a reward for points", Ask<&CompetitionManager::IsCanGetScoreAward> } },
            Runs<E::Competition> },
        { festivalOnline, "", { { "a reward for time online", HubAwards::OnlineAwardWaits } }, kAlways, One },
        { Prop, "BT_MagicStone",
            { { "stones, and none on the map", Util::HasUnusedStones }, { "a stone to make", Util::IsCanMakeStone },
                { "a stone to level", Util::IsCanLevelStone }, { "a star for a stone", Util::IsCanStarProp },
                { "coins for a search", TreasureMaps::MagicFindingNotice } },
            Unlocked<U::MagicStone> },
        { soulStone, "BT_SoulPower",
            { { "a soul to level or combine",
                [] {
                    // The null test must come first, as this row has no open condition that would
                    // vouch for majorData.
                    return PlayerBag::Instance().majorData
                        && PlayerBag::Instance().majorData->HasMajorUplevelOrComplex();
                } } } },
        { book, "BT_Book", { { "an entry to raise", Ask<&BookManager::IsCanBookRedNotice> } }, Unlocked<U::Book> },
        { Bag, "BT_Bag",
            { { "gems to compound", Util::GetBagGemIsComposition }, { "new goods to use", Util::HasNewUsables },
                { "a full tab of materials", Util::IsMaterialTabFull },
                { "equipment to break through", Util::CanShowBagBreakRedPoint } } },
        { guild, "BT_Guild",
            { { "today's donation", [] { return !MyGuild::Get()->PlayerBuildGuildToday; } },
                { "the guild war", Ask<&GuildWarManager::RefreshGuildWarNotice> },
                { "today's first fight with the boss", [] { return MyGuild::Get()->todayBossStageBattleCounts == 0; } },
                { "a task's reward", Util::IsGuildTaskRed },
                { "a skill to study", Ask<&GuildSkillManager::IsCanMoneyStudy> },
                { "the city war", Ask<&GVGManager::Notice> } },
            HasGuild },
        { myRoomNew, "BT_Room",
            { { "a free place in the formation", Util::FormationNullWearRedPoint },
                { "a unit to level", Util::IsUnitLevelUp }, { "an ability", Util::IsUnitAbility },
                { "a star or the hero form", Util::IsUnitStarOrChange },
                { "equipment to strengthen", Util::IsUnitEquipStrong },
                { "equipment to break through", Util::IsShowEquipBreakRedPoint }, { "a badge", Util::IsActorBadge } } },
        { beast, "BT_Beast",
            { { "a fighting beast", Ask<&BeastManager::CanShowBattleRedPoint> },
                { "pieces", Ask<&BeastManager::CanShowPieceRedPoint> },
                { "a ward", Ask<&BeastManager::CanShowWardsRedPoint> },
                { "an egg", Ask<&BeastManager::CanShowLotteryRedPoint> } },
            Unlocked<U::Beast> },
        { battle, "BT_New",
            { { "a chapter's reward",
                  [] { return Util::BHaveNoGetChapterIdList(1) || Util::BHaveNoGetChapterIdList(2); },
                  Unlocked<U::PVEBattle> },
                { "a reward for ranked stars", Ask<&EventData::isCanGetRankStarReward>, Unlocked<U::Rank> },
                { "ranked fights with one key", Ask<&EventData::isCanGetRankOneKey>, Unlocked<U::Rank> },
                { "the rescue", Ask<&RescueModeManager::HasNews>, Unlocked<U::RescueMode> },
                { "the tower", Ask<&TrialTowerManager::HasNews>, Unlocked<U::TrialTower> },
                { "the brawl with one key", Melee::OneKeyWaits, Unlocked<U::Melee> },
                { "a daily challenge", Ask<&DailyChallengeManager::IsShowRedPoint>, Unlocked<U::DailyChallenge> },
                { "the co-op boss", Ask<&P2VEData::CanShow2VEBossRedPoint>, Unlocked<U::JointBattle> } } },
        { piggy, "BT_Piggy",
            { { "a full piggy bank", [] { return PlayerEvents::Instance().PiggyRestTimes() < 1; } } } },
        { collectMoney, "",
            { { "a reward for collecting coins", [] { return PlayerEvents::Instance().CollectMoneyType == 1; } } } },
        { setting, "BT_Setting" }, // never
        { role, "BT_Lead",
            { { "a free place for a treasure's skill", Ask<&LeadManager::IsShowInfoRedpoint> },
                { "a talent", Ask<&LeadManager::IsShowTalentRedpoint> },
                { "clothes", Ask<&LeadManager::IsShowClothesRedpoint> }, { "a treasure", TreasureRules::bNotice },
                { "a new title", Ask<&LeadManager::IsShowTitleRedpoint> } } },
        { treasureCall, "BT_Draw",
            { { "the day's free draw", TreasureHunt::HasFreeCount },
                { "the chest for points", TreasureHunt::IsChestReady },
                { "tickets, not seen since the login", TreasureHunt::HasNewTickets } },
            Unlocked<U::TreasureCall> },
        { AllShops, "BT_AllShops", { { "something free in a shop", AnyStoreNotice } } },
        { wishShop, "BT_WishShop", { { "a mission", WishMissions::Notice } }, Unlocked<U::WishShop> },
        { StarDivination, "BT_Star",
            { { "tickets for today",
                  [] { return StarTickets::IsStarMonday() && PlayerEvents::Instance().ZhanXingTickets > 0; } },
                { "a ticket to take", StarTickets::CanGetTickets } } },
        { BadgePool, "BT_RunesDraw",
            { { "tickets, not seen since the login",
                [] { return !MainFastShowManager::Instance().IsCristalShopFlagEnter() && Has<kBadgeTicket>(); } } },
            BadgeManager::IsOpened },
        { gvg, "BT_GVG",
            { { "a full team", Ask<&GVGManager::BHaveFullTeam> },
                { "a team that waits", Ask<&GVGManager::BMyTeamOnSafeOrBegin> } } },
        { arena, "BT_PVP", { { "something in the arena", Ask<&ArenaBattleManager::BNotice> } } },
        { HarvestTask, "FR_Event_39_FenShouJi",
            { { "a task's reward", [] { return EventTasks::AnyDone(E::BumperHarvestTask); } } } },
        { HarvestExchange, "FR_Event_40_FenShouJiDuiHuan",
            { { "a trade that he wants to hear of",
                [] { return EventTrades::AnyReminds(E::BumperHarvestExchange); } } } },
        { TrainingManual, "BT_Unlock", { { "an entry's reward", Handbook::HasRedPoint } } },
        { Grade, "BT_Grade",
            { { "the day's reward", [] { return !GradeAwards::IsDailyAwardTaken(); } },
                { "a right to raise", GradeAwards::CanRaiseRight } } },
        { start, "BT_LimitEvent", { { "a limited activity", LimitedEvents::AnyWaits } } },
        { start, "BT_Forest",
            { { "a task's reward", [] { return EventTasks::AnyDone(E::Zillionaire); } },
                { "dice", [] { return PlayerBag::Instance().DiceCoin() > 0; } },
                { "the dice shop", LimitedEvents::DiceShopTempts } } },
        { start, "BT_LimitHero",
            { { "a task's reward", [] { return EventTasks::AnyDone(E::LimitHeroTask); } },
                { "coins, not seen since the login", LimitedEvents::HasSummonNews } } },
        { start, "BT_SpringFestival",
            { { "the monster", Ask<&SpringFestivalManager::MonsterNotice> },
                { "a day of the pass", Ask<&SpringFestivalManager::PassNotice> } } },
        { start, "BT_Wish", { { "a reward", WishManager::EnablePickUpRewards } } },
        { start, "BT_Bone",
            { { "today's first visit", Ask<&BonemarketManager::IsFirstLoginToday> },
                { "a building", Ask<&BonemarketManager::IsCanBuildMarket> } } },
        { start, "BT_BookPower",
            { { "a reward for a rank", [] { return PlayerPower::Instance().HasAnyOneAward(); } } } },
        { start, "BT_StarPower",
            { { "a reward for a rank", [] { return PlayerPower::Instance().HasAnyOneStarPowerAward(); } } } },
        { start, "BT_PropPower",
            { { "a reward for a rank", [] { return PlayerPower::Instance().HasAnyOnePropPowerAward(); } } } },
        { start, "BT_WeaponPower",
            { { "a reward for a rank", [] { return PlayerPower::Instance().HasAnyOneWeaponPowerAward(); } } } },
        { start, "BT_BeastPower",
            { { "a reward for a rank", [] { return PlayerPower::Instance().HasAnyOneBeastPowerAward(); } } } },
        { start, "BT_Friend",
            { { "messages", IsFriendNoticeAlive<NoticeSystem::NoticeType::Friend_MyFriend> },
                { "applications", IsFriendNoticeAlive<NoticeSystem::NoticeType::Root_Friend_Apply> },
                { "today's hot moments", [] { return CricleOfFriends::Instance().HasRedPoint(); } } } },
        { shopContainer, "", {}, kAlways, nullptr, { BadgePool, treasureCall, wishShop, shop, AllShops } },
    };
}

// A missing condition means open, for rows and reasons alike, so a place left out in the table
// does not hide a dot.
bool IsOpen(bool (*open)()) { return !open || open(); }

}

// Judges the row by its own reasons alone. The types in behind are left to NoticePass::Decide,
// which has their bits, so for shopContainer the answer here is false.
bool NoticeRow::Waits() const
{
    // The order matters: first the row's condition, then the reason's, then the reason itself,
    // ending at the first that holds. With the guild row closed, no reason reads the guild. A row
    // without reasons, such as setting, gives false.
    return IsOpen(open) && std::ranges::any_of(reasons, [](const NoticeReason& reason) {
        return IsOpen(reason.open) && reason.holds();
    });
}

// Asks the conditions at the moment of the call, so the answer can differ from a dot decided some
// frames ago. Unlike Waits it collects all reasons that hold and follows behind. The recursion
// ends because the rows named there have no such list themselves; a row that led back to itself
// would recurse without end.
std::vector<std::string> NoticeRow::WhyLit() const
{
    std::vector<std::string> found;
    // A closed row gives an empty list here, yet the rows behind it are still asked below. The
    // temporary vector lives until the loop ends.
    for (const NoticeReason& reason : IsOpen(open) ? reasons : std::vector<NoticeReason>()) {
        // No value means that the reason is closed or does not hold. An empty text still passes
        // the if, as it stands for a reason that holds without further detail, and then the name
        // is added alone.
        if (const auto what = IsOpen(reason.open) ? Witness::Of(reason.holds) : std::nullopt) {
            found.push_back(std::string(reason.name) + (what->empty() ? "" : ": " + *what));
        }
    }
    for (const NoticeType type : behind) {
        for (const std::string& reason : NoticeTable::RowOf(type).WhyLit()) {
            // The button in front tells whose reason it is: with a gift waiting in the shop,
            // shopContainer reports "BT_Shop: a gift". A row behind with nothing to report adds no
            // entry.
            found.push_back(Format("{0}: {1}", std::string(NoticeTable::RowOf(type).button), reason));
        }
    }
    return found;
}

// Gives a view of the one shared list, not a copy. The list does not change once built, so the
// view and the references from RowOf stay valid.
std::span<const NoticeRow> NoticeTable::Rows()
{
    // Built on the first call, and only once even if threads meet here. The conditions are stored
    // during the build, not asked; a call to Rows from HubRows or HomeRows themselves would enter
    // this initialisation again before it is done.
    static const std::vector<NoticeRow> rows = [] {
        std::vector<NoticeRow> all = HubRows();
        // The home rows go behind the hub rows, and both keep their order, which the gathering
        // rows depend on. NoticePass cuts its steps by position in this joined list, so a new row
        // can move others to a different step.
        std::ranges::move(HomeRows(), std::back_inserter(all));
        return all;
    }();
    return rows;
}

// The type must have a row, because the result of the search is used at once; the types in the
// behind lists of uiEvent and shopContainer do. The type start is shared by many rows and would
// give the first of them.
const NoticeRow& NoticeTable::RowOf(NoticeType type) { return *std::ranges::find(Rows(), type, &NoticeRow::type); }

// Needs no pass to have run and also serves the start rows, which a pass leaves out. An unknown
// button counts as dark. If two rows had the same button, only the first would be asked.
bool NoticeTable::Waits(std::string_view button)
{
    const auto row = std::ranges::find(Rows(), button, &NoticeRow::button);
    return row != Rows().end() && row->Waits();
}

// Keeps apart two cases that Waits merges: an unknown button gives one sentence saying so, while a
// known row with nothing to report gives an empty list.
std::vector<std::string> NoticeTable::WhyLit(std::string_view button)
{
    const auto row = std::ranges::find(Rows(), button, &NoticeRow::button);
    return row == Rows().end() ? std::vector<std::string> { "no row of the table names this button" } : row->WhyLit();
}
