/*
 * Copies rows of the client's configuration table into the global settings of `GameDefines`.
 * `kSettings` pairs a row's key with a function made for one setting; `Apply` looks the row up,
 * hands its text to that function and notes an exception with the table's errors. The functions
 * come in layers: `To`, `Every`, `First` and `Groups` turn text into values, and the readers above
 * them scale or reshape these before they assign. The money rate has to be read before the rest,
 * because several readers multiply by it. Rows must be open for lookup while this runs.
 */
#include "tables/TableManagement.h"

#include "settings/BattleSettings.h"
#include "settings/EquipmentSettings.h"
#include "settings/EventSettings.h"
#include "settings/GameDefines.h"
#include "settings/ItemSettings.h"
#include "settings/ModeSettings.h"
#include "settings/PetSettings.h"
#include "settings/PlayerSettings.h"
#include "settings/ServiceSettings.h"
#include "settings/ShopSettings.h"
#include "settings/UnitSettings.h"
#include "settings/VersionInfo.h"
#include "tables/ClientConfigTables.h"
#include "util/goods/MoneyRate.h"
#include "util/text/TableText.h"

#include <stdexcept>

using namespace GameDefines;

namespace {

// How a row's text becomes a setting. What doesn't fit throws, and the setting stays as it was.

template <class T> T To(std::string_view text)
{
    // The setting's declared type picks the branch at compile time, so changing that type also
    // changes which text its row must hold. A type without a branch of its own ends up in
    // `ParseNumber`.
    if constexpr (std::is_same_v<T, std::string>) {
        return std::string(text);
    } else if constexpr (std::is_same_v<T, Ints>) {
        return Util::GetArticle_Int(text);
    } else if constexpr (std::is_same_v<T, Floats>) {
        return Util::GetArticle_Float(text);
    } else if constexpr (std::is_same_v<T, IntLists>) {
        return Util::GetArticle_Int_List(text);
    } else if constexpr (std::is_same_v<T, FloatLists>) {
        return Util::GetArticle_Float_List(text);
    } else if constexpr (std::is_same_v<T, StringLists>) {
        return Util::GetArticle_String_List(text);
    } else if constexpr (std::is_same_v<T, Dict<int32_t, int32_t>>) {
        return Util::GetDic_IntType(text);
    } else {
        const std::optional<T> number = ParseNumber<T>(text);
        // The exception is what protects the setting: the assignment comes after `To` returns, so
        // a throw skips it, and `Apply` turns the message into an entry such as "key 10018: not a
        // number: abc".
        if (!number) {
            throw std::invalid_argument(Format("not a number: {0}", text));
        }
        return *number;
    }
}

/// All parts, the empty ones too.
template <class T> std::vector<T> Every(std::string_view text, char separator = ',')
{
    // Values are collected apart from the setting, so one part that throws discards the whole
    // list. Text parts may be empty: "a,,b" gives three strings, the middle one empty.
    std::vector<T> values;
    for (std::string_view part : Text::SplitViews(text, separator)) {
        values.push_back(To<T>(part));
    }
    return values;
}
// Chosen when the setting is a list of integer lists, which makes `T` itself a list. Groups are
// split at ';' and their numbers at ',', so "1,2;3" gives {1, 2} and {3}; groups may differ in
// length. The separator argument has no effect here.
template <> IntLists Every(std::string_view text, char)
{
    IntLists groups;
    for (std::string_view group : Text::SplitViews(text, ';')) {
        groups.push_back(Every<int32_t>(group));
    }
    return groups;
}

// Takes the leading `count` parts and throws when there are fewer. Parts beyond them are dropped
// without being read: with a count of 2, "5,6,x" gives 5 and 6, while "5" fails.
template <class T> std::vector<T> First(std::string_view text, size_t count)
{
    std::vector<std::string_view> parts = Text::SplitViews(text, ',');
    if (parts.size() < count) {
        throw std::invalid_argument(Format("{0} values expected: {1}", count, text));
    }
    std::vector<T> values;
    for (size_t i = 0; i < count; ++i) {
        values.push_back(To<T>(parts[i]));
    }
    return values;
}

// Splits at ';' and holds each group to the rule of `First`: with a count of 2, "1,2;3,4,5" gives
// {1, 2} and {3, 4}. One group that is too short fails the whole text, so no partial list gets
// out.
template <class T> std::vector<std::vector<T>> Groups(std::string_view text, size_t count)
{
    std::vector<std::vector<T>> groups;
    for (std::string_view group : Text::SplitViews(text, ';')) {
        groups.push_back(First<T>(group, count));
    }
    return groups;
}

// Awards and the guild fee pass through here. `ReadOnlineAwards` doesn't use it, so its numbers
// stay as the row has them. It is a template because callers hold flat lists as well as lists of
// lists.
template <class Awards> Awards Scaled(Awards awards) { return Util::CheckAwradStringMoneyRate(std::move(awards)); }

// A setting is passed as a reference to the global itself, so its type comes from its declaration
// and `kSettings` needn't repeat it. `decltype` gives a reference type here, which has to be
// stripped before `To` can compare it with its branches.
template <auto& setting> using TypeOf = std::remove_cvref_t<decltype(setting)>;
// For a list of lists this is the inner list: `ReadEvery` thereby reaches the ';' form of `Every`,
// and `ReadGroups` goes one level deeper to get the number type.
template <auto& setting> using ItemOf = typename TypeOf<setting>::value_type;

template <auto& setting> void Read(std::string_view text) { setting = To<TypeOf<setting>>(text); }
// Exactly 1 switches the setting on; 2 or -1 switch it off. A text that is no number throws and
// leaves the switch alone.
template <bool& setting> void ReadOne(std::string_view text) { setting = To<int32_t>(text) == 1; }
// Differs from `ReadOne` for numbers above 1: a row with 2 gives true here and false there.
template <bool& setting> void ReadAboveZero(std::string_view text) { setting = To<int32_t>(text) > 0; }
template <auto& setting> void ReadEvery(std::string_view text) { setting = Every<ItemOf<setting>>(text); }
// `count` is both the least number of values the row must have and the length of the list it
// gives. A shorter row leaves the old list in place, whatever its length.
template <auto& setting, size_t count> void ReadFirst(std::string_view text)
{
    setting = First<ItemOf<setting>>(text, count);
}
template <auto& setting, size_t count> void ReadGroups(std::string_view text)
{
    setting = Groups<typename ItemOf<setting>::value_type>(text, count);
}
template <auto& first, auto& second> void ReadTwo(std::string_view text)
{
    // Split as strings first, because the two settings may differ in type.
    const std::vector<std::string> parts = First<std::string>(text, 2);
    // The first value waits in a local until the second has been read too. If either part can't be
    // converted, neither setting changes, which keeps the pair from mixing an old value with a new
    // one.
    const auto value = To<TypeOf<first>>(parts[0]);
    second = To<TypeOf<second>>(parts[1]);
    first = value;
}
// Needs the final `MONEY_RATE`, so row 20030 must be applied earlier. With a rate of 10, a row of
// 500 gives 5000. The setting's type picks between this and the list form below.
template <int32_t& setting> void ReadMoney(std::string_view text) { setting = To<int32_t>(text) * MONEY_RATE; }
template <Ints& setting> void ReadMoney(std::string_view text)
{
    // Scaling works on the freshly parsed list and not on the setting, so reading the row again
    // doesn't multiply twice.
    Ints amounts = To<Ints>(text);
    for (int32_t& amount : amounts) {
        amount *= MONEY_RATE;
    }
    setting = std::move(amounts);
}
// For one flat list; `ReadAwards` takes a list of lists. Both replace the setting, where
// `AddAwards` appends to it.
template <Ints& setting> void ReadAward(std::string_view text) { setting = Scaled(To<Ints>(text)); }
template <IntLists& setting> void ReadAwards(std::string_view text) { setting = Scaled(To<IntLists>(text)); }
template <GemWishParamInfo& setting> void ReadWish(std::string_view text)
{
    const std::vector<std::string_view> parts = Text::SplitViews(text, ';');
    if (parts.size() < 4) {
        throw std::invalid_argument(Format("4 parts expected: {0}", text));
    }
    // The braces fill `GemWishParamInfo` in the order its fields are declared, so the row's parts
    // must follow that order. "1,2;0.5;3;4,5" gives {1, 2}, 0.5, 3 and {4, 5}; parts after the
    // fourth are ignored.
    setting = { Every<int32_t>(parts[0]), To<float>(parts[1]), To<int32_t>(parts[2]), Every<int32_t>(parts[3]) };
}
/// Adds the awards of one row to those of the rows before.
template <std::vector<IntLists>& setting> void AddAwards(std::string_view text)
{
    // The position in the list follows the order of the rows in `kSettings`: 10190 gives index 0
    // and 10191 index 1. A row that is missing or fails adds nothing, and those after it move up
    // by one.
    setting.push_back(Scaled(Groups<int32_t>(text, 2)));
}

void ReadOnlineAwards(std::string_view text)
{
    std::vector<FestivalOnlineAwardInfo> awards;
    // `Groups` has made sure of two numbers per award, so both indexes are valid.
    for (const Ints& award : Groups<int32_t>(text, 2)) {
        awards.push_back({ award[0], award[1] });
    }
    festivalOnlienAwardList = std::move(awards);
}

void ReadAdvertTest(std::string_view text)
{
    // An empty row is a valid case of its own: it sets `ADTEST_CD` to -1 and leaves `ADTEST_URL`
    // as it was. `ReadTwo` would reject it for lacking a second part.
    if (text.empty()) {
        ADTEST_CD = -1;
    } else {
        ReadTwo<ADTEST_CD, ADTEST_URL>(text);
    }
}

void ReadFirstPurchaseLevel(std::string_view text)
{
    const int32_t level = To<int32_t>(text);
    // The row's 0 and 1 stand for levels 1 and 5, and other numbers are taken as they are: 0 gives
    // 1, 1 gives 5, 7 stays 7.
    FirstPurchaseAwardAniLevel = level == 0 ? 1 : level == 1 ? 5 : level;
}

void ReadGuildFee(std::string_view text) { CreateGuildFeeArr = Scaled(First<int32_t>(text, 2)); }

/// The first four count; the others stay 0.
Ints Piggy(std::string_view text, int32_t rate)
{
    Ints amounts = First<int32_t>(text, 4);
    for (int32_t& amount : amounts) {
        amount *= rate;
    }
    // `First` has made sure of at least four parts, so this can't shorten the list. "1,2,3,4,5,6"
    // at a rate of 10 gives 10, 20, 30, 40, 0, 0; the fifth and sixth parts aren't parsed, so they
    // needn't be numbers.
    amounts.resize(Text::SplitViews(text, ',').size());
    return amounts;
}
// Uses the money rate at the time of the call, so this too depends on row 20030 being applied
// first. `ReadPiggy` passes 1 and keeps the row's numbers.
void ReadPiggyMoney(std::string_view text) { Piggy1 = Piggy(text, MONEY_RATE); }
void ReadPiggy(std::string_view text) { Piggy2 = Piggy(text, 1); }

// One row feeds two settings. The text is parsed and scaled once, and the result is then copied
// from `ArenaAuditionAward` to `ArenaGuessParam`.
void ReadArenaAwards(std::string_view text) { ArenaGuessParam = ArenaAuditionAward = Scaled(To<Ints>(text)); }

void ReadMoneyBoxes(std::string_view text)
{
    IntLists boxes = Groups<int32_t>(text, 2);
    for (Ints& box : boxes) {
        // Just the first number of a pair is scaled; the second is kept as it is. With a rate of
        // 10, "3,50;8,200" gives {30, 50} and {80, 200}.
        box[0] *= MONEY_RATE;
    }
    ShopMoneyBoxPrice = std::move(boxes);
}

void ReadInlayLevels(std::string_view text)
{
    Ints levels;
    for (std::string_view part : Text::SplitViews(text, ',')) {
        // Adds one entry per part, so an entry's index matches the part's place in the row. With
        // `To` instead of `NumberOr`, a part that is no number would throw and cost the whole row.
        levels.push_back(NumberOr(part));
    }
    equipInlayUnlock = std::move(levels);
}

// The first part must be there but isn't parsed, since both are split as text: "x,500" gives 500,
// while "500" alone throws.
void ReadMagicCoinLimit(std::string_view text) { MagicCoinMaxLimit = To<int32_t>(First<std::string>(text, 2)[1]); }

void ReadGVGUnlock(std::string_view text)
{
    Ints values = Every<int32_t>(text);
    // The extra 0 in front makes the row's numbers start at index 1: "10,20" becomes 0, 10, 20.
    values.insert(values.begin(), 0);
    GVGUnlockParam = std::move(values);
}

// `read` can be a plain function pointer because the template argument already fixes the setting
// it writes. No state has to travel with it, so the whole array can be built at compile time.
struct ClientSetting {
    uint32_t row;
    void (*read)(std::string_view text);
};

// The reader decides the row's format, so a new line must suit both the setting's type and the way
// its text is written: `ReadFirst<PvpDecreaseLevelArr, 15>` rejects a row with 14 numbers. Order
// matters for the rows with `AddAwards`, which append in turn. Row 20030 isn't here, as
// `BeforeInitialize` applies it ahead of these.
constexpr ClientSetting kSettings[] = {
    { 10000, Read<MAX_MONEY_FROM_FIGHT> },
    { 10001, Read<MAX_DIAMOND_FROM_FIGHT> },
    { 10002, Read<CHANGE_NAME_COST> },
    { 10003, Read<FRIEND_PRACTICE_COST> },
    { 10005, Read<MaxBattleRepay> },
    { 10018, ReadOne<SHOW_TALK_BUTTON_INBATTLE> },
    { 10019, Read<GiftCD> },
    { 10021, ReadAboveZero<IsVideoGiftOpen> },
    { 10022, ReadAboveZero<IsVideoRefreshOpen> },
    { 10023, ReadTwo<MinVideoGiftRefreshTime, MaxVideoGiftRefreshTime> },
    { 10024, ReadEvery<FormationUnlockPrice> },
    { 10030, ReadEvery<ShopBuyTimesPrice> },
    { 10034, Read<BananaModeRecoveryTime> },
    { 10039, ReadEvery<RANK_COE> },
    { 10040, ReadTwo<AddDamageTurns, AddDamageCOE> },
    { 10052, ReadTwo<DevideMode, FreeDevideRate> },
    { 10053, ReadFirst<DevideMode1Arr, 3> },
    { 10054, ReadFirst<DevideMode2Arr, 3> },
    { 10055, ReadFirst<DevideMode3Arr, 4> },
    { 10056, Read<QuikeGameFee> },
    { 10058, ReadFirst<RouGuGunArr, 1> },
    { 10059, ReadFirst<XiaoZhuArr, 1> },
    { 10061, ReadAboveZero<bOpenFirst7DayDiamondReback> },
    { 10062, ReadFirst<KaoLaArr, 1> },
    { 10063, ReadOne<SHOW_TIE_NOTICE> },
    { 10064, ReadOne<SHOW_PELKO1_PLAYER_ENTER_BUTTON> },
    { 10067, ReadAboveZero<RealRolesPVPLevelActive> },
    { 10069, ReadFirst<QiEArr, 2> },
    { 10072, Read<FestivalAwardUseNeed> },
    { 10073, ReadOnlineAwards },
    { 10075, Read<FestivalHeadFrameId> },
    { 10077, ReadAboveZero<EnableLeanCloud_LeavePoint> },
    { 10078, ReadAboveZero<EnableLeanCloud_Exception> },
    { 10079, ReadAboveZero<EnableLeanCloud_PayLog> },
    { 10080, ReadAboveZero<EnableLeanCloud_Feedback> },
    { 10083, Read<LuckChestHeroAwardStr> },
    { 10084, ReadAboveZero<EnableLeanCloud_MD5Compare> },
    { 10085, ReadFirst<BuyMedalArr, 3> },
    { 10090, ReadFirstPurchaseLevel },
    { 10093, ReadFirst<ChaiQuanArr, 2> },
    { 10094, ReadFirst<TuZiArr, 2> },
    { 10095, ReadFirst<ShanYangArr, 2> },
    { 10096, ReadFirst<MianYangArr, 2> },
    { 10098, ReadFirst<_chestCDPriceRateArr, 2> },
    { 10100, Read<HeroComperAniHigherLevel> },
    { 10106, ReadFirst<PvpDecreaseLevelArr, 15> },
    { 10109, ReadEvery<TalkBlackList> },
    { 10111, ReadGuildFee },
    { 10114, ReadFirst<PropMapUnlockArr, 5> },
    { 10115, ReadFirst<AiPropLevelArr, 4> },
    { 10117, Read<canWorldTalkLevel> },
    { 10119, ReadEvery<ArcadeInviteModeArr> },
    { 10120, ReadEvery<BananaModeEnemyNameArr> },
    { 10121, ReadFirst<NaiNiuArr, 1> },
    { 10122, ReadEvery<ReplayBossBattleFeeArr> },
    { 10123, ReadPiggyMoney },
    { 10124, ReadPiggy },
    { 10126, ReadAdvertTest },
    { 10127, ReadFirst<ChangeJingLuArr, 1> },
    { 10128, ReadFirst<WuGuiArr, 2> },
    { 10132, ReadEvery<UpStarLevelRequestArr> },
    { 10134, ReadEvery<RefreshShopFeeArr> },
    { 10140, ReadEvery<RarityArr> },
    { 10143, ReadMoney<EquipWashMoneyCost> },
    { 10144, ReadEvery<EquipWashRMBCost> },
    { 10145, ReadEvery<EquipWashStoneCost> },
    { 10150, Read<minEndurance> },
    { 10151, ReadEvery<PVEQuickBattleFeeArr> },
    { 10153, ReadEvery<EventNewTotalBossArr> },
    { 10154, ReadFirst<RepairSignInFee, 3> },
    { 10155, Read<stageEquipCOE> },
    { 10157, ReadFirst<showFairBanlanceArr, 3> },
    { 10160, ReadAboveZero<bShowStarInBattle> },
    { 10170, ReadFirst<tokenOpenArr, 2> },
    { 10190, AddAwards<EventFirstPurchaseAwardList> },
    { 10191, AddAwards<EventFirstPurchaseAwardList> },
    { 10192, AddAwards<EventFirstPurchaseAwardList> },
    { 10194, ReadAboveZero<SHIELD_VIP> },
    { 10196, Read<guildWarMaxFightNum> },
    { 10197, AddAwards<EventTotalPurchaseAwardList> },
    { 10198, AddAwards<EventTotalPurchaseAwardList> },
    { 10199, AddAwards<EventTotalPurchaseAwardList> },
    { 11001, ReadTwo<_AI_Leniency_1, _AI_Leniency_2> },
    { 11002, ReadOne<OPEN_FACEBOOK_LOGIN> },
    { 11003, ReadOne<OPEN_CUSTOM_AVATAR> },
    { 11004, ReadEvery<AI_MIN_ACCURACY_VALUE> },
    { 11005, Read<MAX_WIN_ACCOUNT_PVP_COUNT> },
    { 11007, Read<OHTER_MODE_MONEY_GAIN_RATE> },
    { 11008, ReadEvery<OTHER_MODE_MONEY_GAIN_STREAK_COE> },
    { 11009, ReadEvery<AI_MIN_OTHERMODE_VALUE> },
    { 20000, Read<PassivityCheckTime> },
    { 20001, ReadGroups<PassivityRetainList, 2> },
    { 20002, ReadFirst<FoodDecreaseArr, 2> },
    { 20003, ReadFirst<WaterDecreaseArr, 2> },
    { 20004, Read<SwopSellIntervalTime> },
    { 20005, Read<SwopItemMaxSellNum> },
    { 20006, Read<SwopKindMaxSellNum> },
    { 20007, Read<SwopItemMaxStayTime> },
    { 20009, Read<HelpFriendMaxCount> },
    { 20010, Read<BourseAutoTrigger> },
    { 20011, Read<FriendBeHelpMaxCount> },
    { 20014, Read<StageReplayTime> },
    { 20015, ReadGroups<GemMakeList, 2> },
    { 20016, ReadWish<LowWishParam> },
    { 20017, ReadWish<MiddleWishParam> },
    { 20018, ReadWish<HighWishParam> },
    { 20020, Read<TrialTowerSweepCost> },
    { 20021, Read<PassivitySatisfyMaxNum> },
    { 20023, ReadInlayLevels },
    { 20026, ReadTwo<PetFoodRangeMinTime, PetFoodRangeMaxTime> },
    { 20027, Read<PetFoodDisposeCount> },
    { 20028, Read<PetWaterShowTime> },
    { 20029, Read<PetFoodShowTime> },
    { 20031, ReadEvery<NewbeeDayExtraLimit> },
    { 20032, ReadGroups<NewbeeDayExtraAward, 2> },
    { 20035, ReadEvery<RescueDifficultyArr> },
    { 20036, Read<RescueStageArr> },
    { 20037, Read<PagerPrice> },
    { 20038, ReadOne<IsOpenBoneMarket> },
    { 20039, ReadMoney<BonePrice> },
    { 20040, ReadEvery<StageSkipParam> },
    { 20044, Read<TrialSkipParam> },
    { 20045, ReadGroups<BreakSandList, 3> },
    { 20046, ReadFirst<BreakSandProtectArr, 2> },
    { 20049, ReadEvery<RescueModeBuffList> },
    { 20051, Read<RankOpenLevel> },
    { 20052, Read<CHANGE_GUILD_COST> },
    { 20054, Read<SecondCDUse> },
    { 20056, ReadEvery<studyAward> },
    { 20057, ReadEvery<VitPriceArr> },
    { 20059, Read<VitBuyRecover> },
    { 20060, Read<VitLevelRecover> },
    { 20061, ReadEvery<VitMaxLevelArr> },
    { 20062, ReadEvery<VitStageArr> },
    { 20063, Read<VitStageHangUp> },
    { 20064, Read<maxGoldStudyCount> },
    { 20065, Read<studyTime> },
    { 20066, ReadMoneyBoxes },
    { 20067, ReadEvery<ShopMoneyBoxCD> },
    { 20068, ReadGroups<MoneySandList, 3> },
    { 20069, ReadFirst<MoneySandProtectArr, 2> },
    { 20072, ReadGroups<smallMonthDayAward, 2> },
    { 20073, ReadGroups<bigMonthDayAward, 2> },
    { 20075, Read<MeleeMissionRefreshCost> },
    { 20080, Read<UserSandLimitStage> },
    { 20085, Read<ArcadeWinAward> },
    { 20087, Read<DoubleMonthCardAward> },
    { 20088, ReadAwards<MeiRiShouChongAward> },
    { 20100, ReadEvery<TrialSweepCostArr> },
    { 20104, Read<BreakStoneAwardArr> },
    { 20105, Read<SweepStoneAwardArr> },
    { 20112, Read<RescueOnlineDayRate> },
    { 20115, ReadMagicCoinLimit },
    { 20116, Read<RescueDecraseLevel> },
    { 20117, Read<minDamageRate> },
    { 20118, Read<minDamageCOE> },
    { 20119, Read<PropStarFactor> },
    { 20126, Read<TrialSweepParam> },
    { 20133, Read<BattleSkipTrialParam> },
    { 20137, Read<AccountAdsMaxCount> },
    { 20138, Read<AccountAdjustPurchaseRoleTimeMini> },
    { 20139, Read<AccountAdsArr_NoPay> },
    { 20140, Read<AccountAdsArr_Pay> },
    { 20141, Read<ChestAdsPurchaseRoleTimeMini> },
    { 20142, Read<ChestAdsMaxCount_NoPay> },
    { 20143, Read<ChestAdsMaxCount_Pay> },
    { 20144, Read<MainUIAdsArr_Pay> },
    { 20145, Read<MainUIAdsPurchaseRoleTimeMini> },
    { 20146, Read<MainUIAdsPool_NoPay> },
    { 20147, Read<MainUIAdsPool_Pay> },
    { 20148, Read<heroCallMinimum> },
    { 20152, Read<RelaxModeStaticPropBattleCounts> },
    { 20153, Read<RelaxModeStaticPropPool> },
    { 20154, Read<RelaxModeStaticPropTurns> },
    { 20156, Read<MainUIAdsNopayAdjustDay> },
    { 20157, Read<MainUIAdsArr_Nopay> },
    { 20158, Read<MainUIBaoDiAwardDic_NoPay> },
    { 20159, Read<MainUIFirstAward_NoPay> },
    { 20160, Read<P2VERobotWaitRateArr> },
    { 20161, Read<WorldBossTurnAttackRate> },
    { 20162, Read<WorldBossOpenTimeArr> },
    { 20167, Read<TreasureSkill_baoXue_addBuff_rate> },
    { 20168, Read<TreasureUnlockArr> },
    { 20172, Read<GVGGroupConfigList> },
    { 20173, Read<GVGBattleMaxCount> },
    { 20174, Read<GVGBattlePriceList> },
    { 20175, ReadGVGUnlock },
    { 20176, Read<GVGGuildConfigList> },
    { 20177, Read<GVGChallengeSecond> },
    { 20178, Read<GVGLimitSecond> },
    { 20179, Read<GVGUnlockDay> },
    { 30001, ReadEvery<MainFastShowMeleeArr> },
    { 30002, ReadEvery<MainFastShowRescueArr> },
    { 30003, ReadEvery<MainFastShowTrialArr> },
    { 30004, ReadEvery<MainFastShowRankArr> },
    { 30005, ReadEvery<MainFastShowAdventureArr> },
    { 30007, Read<laughTalkIDArr_Miss> },
    { 30008, Read<laughTalkIDArr_LowDamage> },
    { 30010, ReadEvery<MainFastShowAdventureSweepArr> },
    { 30011, Read<UnitLimitLevelParam> },
    { 30012, Read<P2VEStageCanBattleCountPerDay> },
    { 30013, ReadMoney<Buy2VEBattleCountFeeArr> },
    { 30014, Read<P2VEVitCost> },
    { 30015, Read<HonorLikeMaxCount> },
    { 30017, Read<P2VEWorldInviteCD> },
    { 30019, Read<EliteStageSweepParam> },
    { 30023, Read<SelectLimitBoxParam> },
    { 30025, Read<vitGiftEventOpenTimeArr> },
    { 30026, Read<vitGiftEventAwardCountArr> },
    { 30027, Read<MatchingNoShowLevel> },
    { 30030, Read<CompetitionAwardTime> },
    { 30031, ReadAwards<CompetitionTopAward> },
    { 30032, ReadAwards<CompetitionWorshipAward> },
    { 30039, Read<CompetitionAccountTime> },
    { 30040, ReadAwards<EverydayBattleList> },
    { 30041, Read<VitAddSecond> },
    { 30058, Read<TalentTalkRandomArr> },
    { 30059, Read<XunbaoBoxArr> },
    { 30070, Read<P2VEBuySweepTicketFeeArr> },
    { 30072, Read<vitGiftFee> },
    { 30078, Read<frist3DaysMissionExp> },
    { 30085, Read<SaleShopActiveDay> },
    { 30088, Read<frist3DaysMissionIdList> },
    { 30089, ReadAboveZero<OpenAds> },
    { 30098, Read<BeastExpGetParam> },
    { 30099, Read<BeastUnLockParam> },
    { 30100, Read<BeastScoreParam> },
    { 30101, ReadAward<BeastScoreAward> },
    { 30109, Read<BeastInitPowerRate> },
    { 30110, Read<BeastAddPowerPerTurn> },
    { 30111, Read<BeastAddPowerPerKill> },
    { 30112, Read<BeastAddPowerPerDeath> },
    { 30113, Read<BadgeDailyTotalCount> },
    { 30114, Read<BadgeCostList> },
    { 30115, Read<BeastFundOpenParam> },
    { 30116, Read<BeastBattleParam> },
    { 30117, Read<BeastAddPowerPerKillBallon> },
    { 30118, Read<TrialTowerSkipNum> },
    { 30119, Read<TrialTowerSkipLimit> },
    { 30128, Read<TreasureBadgeParams> },
    { 30129, Read<TreasureQualityParams> },
    { 30130, Read<PowerAttrMinValue> },
    { 30131, Read<TreasureLockItemIdList> },
    { 30138, Read<ArenaMatchBattleParam> },
    { 30140, ReadArenaAwards },
    { 30147, Read<rankOneKeyUnlockArr> },
    { 30148, Read<rescueSkipBattleUnlockArr> },
    { 30149, Read<rescueOneKeyBattleUnlockArr> },
    { 30150, Read<arcadeQuickGameUnlockArr> },
    { 30151, Read<arcadeOneKeyUnlockArr> },
    { 30152, Read<guildBossOneKeyUnlockArr> },
    { 30153, Read<gvgOneKeyBattleUnlockArr> },
    { 30154, Read<equipOneKeyBreakUnlockArr> },
    { 30156, Read<FateBuyDays> },
    { 30158, Read<GVG_Y> },
    { 30159, Read<GVG_P> },
    { 30160, Read<InhibitBaseValue> },
    { 30161, Read<SkipTurnLevel> },
    { 30166, Read<OtherWorldBossUnlockDay> },
    { 30170, ReadFirst<KuangLeiGunArr, 1> },
    { 30171, ReadFirst<NaMiGunArr, 1> },
};

void Apply(const ClientSetting& setting)
{
    const auto row = TableClientConfig::Instance()[setting.row];
    // A missing row is a normal case and isn't noted as an error.
    if (!row) {
        return;
    }
    // Catching per row confines a failure to one setting. Otherwise the first bad text would keep
    // the rows after it from being read and would break off the load that called this.
    try {
        setting.read(row->value);
    } catch (const std::exception& error) {
        TableClientConfig::Instance().AddError(Format("key {0}: {1}", setting.row, error.what()));
    }
}

/// Each channel may have a text of its own, under its number.
void ReadChannelText()
{
    // The channel's number serves as a row key in the same table as the settings above. It comes
    // as text, so one that isn't a number simply finds no row.
    const std::string& channel = USING_QUILLET_ONE_SDK ? VersionInfo::QuilletCurChannelID : VersionInfo::GameID;
    const auto id = ParseNumber<int32_t>(channel);
    const auto row = id ? TableClientConfig::Instance()[static_cast<uint32_t>(*id)] : nullptr;
    // An empty text counts as none, so `ChannelQQ` keeps its value instead of being blanked.
    if (row && !row->value.empty()) {
        ChannelQQ = row->value;
    }
}

}

void TableManagement::BeforeInitialize()
{
    // Comes first because `ReadMoney`, `ReadPiggyMoney` and `ReadMoneyBoxes` multiply by this rate
    // while they read; applied later, it would leave their amounts scaled by the old one.
    Apply({ 20030, Read<MONEY_RATE> });
    // When row 20030 is missing or unreadable, both hold the value `MONEY_RATE` had before.
    INIT_MONEY_RATE = MONEY_RATE;
    InitClientData();
}

void TableManagement::InitClientData()
{
    // Without this, a second call would append the same awards again, and three entries would
    // become six. It also means that these two lists don't keep their earlier awards when their
    // rows are missing.
    EventFirstPurchaseAwardList.clear(); // several rows add to each of these
    EventTotalPurchaseAwardList.clear();
    // A direct call of this method doesn't read row 20030 again, so amounts are scaled by whatever
    // `MONEY_RATE` holds at the time.
    for (const ClientSetting& setting : kSettings) {
        Apply(setting);
    }
    ReadChannelText();
}
