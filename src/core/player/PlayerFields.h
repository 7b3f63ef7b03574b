/*
 * Holds the state of one player as public fields with their starting values, and no logic. The
 * fields are grouped by subject, and several groups spread one matter over parallel fields that a
 * writer has to change together. Nothing here checks ranges or reports a change, so that is up to
 * the code that writes. Records sit behind Ptr and may be shared, while small groups of values are
 * held directly. The protected constructor and destructor leave the class usable only as a base.
 */
#pragma once

#include "base/DateTime.h"
#include "core/player/AttributeDic.h"
#include "core/player/PlayerEnums.h"

#include <array>
#include <cstdint>
#include <deque>
#include <set>
#include <string>
#include <vector>

// An enum declared with its underlying type is complete, so Cur_Matching_GameType can be held by
// value. The definition has to use int as well.
enum class GameType : int;
struct DevilLeaderRecord;
struct Giftpack;
class LimitShopItemAdapter;
struct NewModePlayerInfo;
struct RoleInfo;
struct FoodContainerInfo;
struct FormationData;
struct GemWishInfo;
struct GoodData;
struct GroupGiftData;
struct HangUpInfo;
struct HuangUpMoneyInfo;
struct NewActorData;
struct NewBoardData;
struct PetFoodTime;
struct PetPassivityInfo;
struct PrivateTalkInfo;
struct ShopGoodsInfo;
struct WaterContainerInfo;
struct WorldTalkInfo;
struct pratice_animal_board_entity;

/// What the model of the player holds. `PlayerData` adds what it can do, and says how values and operations are named.
///
/// Records are shared by `Ptr`, so that this header needs only their names; include the header of the family that you
/// use: SocialRecords.h, GuildRecords.h, RankRecords.h, EventRecords.h, StageRecords.h, PropRecords.h, RecordData.h,
/// TalkRecords.h, PetRecords.h, PracticeRecords.h, UnitData.h, FormationData.h.
class PlayerFields {
public:
    // These belong to the class, so their definitions are written as `struct
    // PlayerFields::ApplyerData` and so on. They are separate types from records of the same name
    // nested in other classes.
    struct ApplyerData;
    struct AreaData;
    struct ChatRoom;
    struct ChestData;
    struct ChipItem;
    struct EventActivityData;
    struct FriendData;
    struct GradeEvent;
    struct GuildData;
    struct GuildGiveData;
    struct GuildListData;
    struct GuildMemberData;
    struct HeadFrameData;
    struct LevelEvent;
    struct LimitData;
    struct LimitDataWithRed;
    struct LimitHeroChestData;
    struct MailData;
    struct MajorData;
    struct NoticeData;
    struct OnePacketInfo;
    struct OtherRankData;
    struct PacketUser;
    struct PowerRankData;
    struct RankActivityData;
    struct RecordData;
    struct RedPacketData;
    struct RewardData;
    struct SeasonData;
    struct StageData;
    struct StageInfo;
    struct TaskData;
    struct TopPlayerData;
    struct UserPropData;
    struct WorldPvBossFirst;

    // A new one has no buyers and nothing claimed, so it can stand for a benefit that nobody has
    // bought yet.
    struct Benefit {
        int count = 0; // buyers
        std::vector<int> claimed;
    };
    // Count and time form one value, so a copy takes both from the same moment.
    struct SuperChest {
        int count = 0;
        DateTime lastPurchaseTime;
    };
    /// The treasure hunt for weapons.
    struct WeaponXunBaoData {
        int Tickets = 0;
        DateTime LastTakeFreeTime;
        int DailyBuyTicketCount = 0;
        DateTime LastBuyTicketTime;
        int FloorCount = 0;
    };

    // Who the player is
    int ID = 0;
    std::string Name, Icon;
    // Doesn't start at zero, so a test against 0 doesn't tell whether a value has arrived.
    int Sex = 2;
    std::string Province; // "country,city"
    int Online_count = 0;
    // A plain 64-bit number, unlike roleCreateTime, which is a DateTime. The class uses both forms
    // for times; bring two to the same form before comparing them.
    int64_t RegisteTimeData = 0;
    int CentificateState = 0, FavoriteAnimalID = 0, Change_name_time = 0;
    int InvateRewardIdxByte = 0, InvateOthersCounts = 0;

    // The account and the device
    std::string UID, PhoneNum, iconUrl, nameThirdPlatform, device_token, IP, curSectionName, curServerName,
        bulletinContent, channelUserID, bkUserID, device_type, Country, ShareUrl, NewVersion, ReportStr;
    int PlatformID = 0, CurScreenShotIndex = 1;
    DateTime roleCreateTime;
    bool isNewbeeCancelReconnect = false, IsTodayFirstLogin = false, ShowUpdateClientButton = false;

    // Level, scores, streaks and seasons
    int Level = 0, CurrentLevel = 0; // the second is what the player was last shown
    // InitDatas assigns CurrentExp along with the two levels, but not this field.
    int64_t Exp = 0;
    int AchieveRank = 0, AchievePoint = 0;
    std::string AchieveIconStr, ShowAchieveStr, ShowStoneStr;
    int Popularity = 0, RankScore = 0, Score_normal = 0, Bestscore = 0, TopPlayerRank = 0, FriendRank = 0;
    // Each counter is a field of its own. Nothing here derives SumWin and SumLose from the others,
    // so a writer sets them as well.
    int Win_sniper = 0, Lose_sniper = 0, Win_wizzle = 0, Lose_wizzle = 0, Win_Arcade = 0, Lose_Arcade = 0, SumWin = 0,
        SumLose = 0;
    // A double, so that parts of a minute aren't lost when time is added.
    double SumOnlineMinutes = 0;
    int TodayOtherModeBattleCounts = 0, Stage_AI_IQ = 50;
    // The braces give the value 0, whether or not GameType has a member for it.
    GameType Cur_Matching_GameType = {}; // the search that is running
    int64_t CurrentExp = 0, LastOthermodeAddTime = 0, WeeklyAccountEndTime = 0, GradeEventEndTime = 0,
            MinLevelEventEndTime = 0;
    int _topPlayerCup = 0, OtherModeWinStreak = 0, _dayotherModelWinStreak = 0, _todayWinRankGameTimes = 0,
        TodayGainExpFromFight = 0, MaxWinStreak = 0, CurWinStreak = 0, CurLoseStreak = 0, OpenOneYuanPay = 0,
        relaxWinCountFromBeginning = 0, relaxLoseCountFromBeginning = 0, _lastOtherModeWinStreak = 0,
        _last_season_score = 0, _last_season_rank = 0, _vipLevel = 0, RankAndRelaxWinTimesToday = 0, expState = 0,
        TodayLevel = 0, YesterDayLevel = 0, GradeLevel = 0;
    // UpdateTalks replaces the list at once. HasTalk doesn't look into it for a VIP, so an id
    // missing here can still be allowed.
    std::vector<int> Battle_talks;
    bool InitedTeach = false;
    std::string _last_big_season_details;
    DateTime SeasonEndTime, LastDailyGradeTime;
    Ptr<AreaData> my_areaData;
    Ptr<TopPlayerData> my_topPlayerData, my_RankingAward;
    // InitDatas puts a new record here; before that the pointer is empty.
    Ptr<OtherRankData> my_otherRankData;
    std::vector<Ptr<SeasonData>> seasons;
    std::vector<Ptr<GradeEvent>> GradeEventList;
    std::vector<Ptr<LevelEvent>> LevelEventList;
    Dict<int, int> GradeRightLevels, GradeUsedDic;
    // A set, so adding a value twice has no effect and reading goes in ascending order.
    std::set<int> GradeEncourages;

    // Currencies
    int64_t Money = 0;
    // These are ints, while Money has 64 bits. Widen them before a sum or product that can pass
    // 2147483647.
    int Diamond = 0, AchieveCoin = 0, TalentCoin = 0, TrialTowerCoin = 0, JadeCoin = 0, SoulCoin = 0, MagicCoin = 0,
        PrayCoin = 0, HoodleCoin = 0, LuckyCoin1 = 0, LuckyCoin2 = 0, LuckyCoin3 = 0;
    int festivalMoney = 0, festivalMoneyTotalUse = 0, Lolipop = 0, Medal = 0, Seed = 0, GVGGold = 0, ExchangeBox = 0,
        RmbDiamond = 0, ShopLevel = 0, ShopExp = 0, Lollipop_getToday = 0, Lollipop_getTotal = 0, BadgeMoonCoins = 0,
        BadgeSunCoins = 0, BadgeStarCoins = 0, WorldSpeakers = 0, GradeCoins = 0, GuildMedalCounts = 0,
        EverydayBattleBuffAwardMoney = 0, MissionCoins = 0;

    // Units and the bag
    std::vector<Ptr<GoodData>> goodList;
    Dict<int, int> goodsCountDic;
    // Two keys lead to a list of goods. The records are shared, so a good that is also in goodList
    // is the same object, and a change to it shows in both.
    Dict<int, Dict<int, std::vector<Ptr<GoodData>>>> GoodDataList;
    Dict<int, Ptr<NewActorData>> _newActorDic;
    Dict<int, Ptr<NewBoardData>> _newBoardDic;
    std::vector<int> decorationList, rankShopGoodsIDs, UnitChestIDList;
    std::vector<Ptr<HeadFrameData>> headframes;
    // Packs out of time stay in the list until CheckGiftPackageListTimeOut runs. That call also
    // empties it for a beginner, whatever the time limits say.
    std::vector<Ptr<Giftpack>> giftPackList;
    std::vector<int64_t> UnitChestFinishedTimeDataList;
    int UnitChestCount = 0, OwnEquipmentGrid = 0, OwnStoneGrid = 0, OwnConsumptionGrid = 0, OwnMaterialGrid = 0;
    Ptr<UserPropData> myPropData;

    // Own formations and practice mode
    std::vector<Ptr<FormationData>> playerFormationsList;
    // The map number and the count of unlocked maps start at 1, so one map is open before a reply
    // has come.
    int playerSelectMapID = 1, PlayerHighestPower = 0, unlockMapCount = 1;
    std::string RandomFormationStr, RandomFormationStrPratice, LastRandomFormation;
    std::vector<Ptr<pratice_animal_board_entity>> _actorListPriticeMode, _boardListPriticeMode;

    // The sides of a battle
    Ptr<FormationData> _leftFormation, _rightFormation, enemyFormation;
    // A side has no type of its own. Whoever sets one up has to write its formation, levels, hurt
    // values, ids and names together, or values from the battle before stay behind.
    float _leftAverageLevel = 0, _rightAverageLevel = 0, _leftInhibitValue = 0, _rightInhibitValue = 0,
          _leftBattleAddHurt = 0, _leftBattleReduceHurt = 0, _rightBattleAddHurt = 0, _rightBattleReduceHurt = 0,
          enemyInhibitValue = 0, enemyBattleAddHurt = 0, enemyBattleReduceHurt = 0;
    int _leftClothesId = 0, _leftTitleId = 0, _rightClothesId = 0, _rightTitleId = 0, _leftLevel = 0, _rightLevel = 0,
        enemyLevel = 0, enemyGrade = 0, enemyClothesId = 0, enemyTitleId = 0, _leftheadframeID = 0, _leftUserID = 0,
        _rightheadframeID = 0, _rightUserID = 0;
    std::string enemyName, _leftIcon, _leftScore, _leftName, _rightIcon, _rightScore, _rightName, _leftGuildName,
        _leftGuildIcon, _rightGuildName, _rightGuildIcon, _rePlayKey;
    // Both levels are keyed by int and the innermost value is text. Changing an inner dictionary
    // through a copy leaves this one as it was.
    Dict<int, Dict<int, std::string>> _rePlayBattleDataDic;
    std::vector<int> NewbeeRobotFormationUsedList;
    // As wide as Money, so the difference between the two needs no narrowing.
    int64_t battleStartMoney = 0;

    // Records, stages and rewards
    std::vector<Ptr<RecordData>> player_records, server_records;
    // Shares its record by Ptr. If that record is also in one of the lists above, a change here
    // shows there.
    Ptr<RecordData> CurRecordData;
    // Empty until InitDatas creates the record; a logout brings a new one with the new model.
    Ptr<StageInfo> stageInfo;
    // Each entry is one batch of rewards. A deque lets batches be added at the end and taken from
    // the front without moving the rest. The rewards are held by value, so code that handles a
    // batch needs the definition of RewardData.
    std::deque<std::vector<RewardData>> server_rewards;
    std::vector<Ptr<RedPacketData>> server_packets;
    Ptr<OnePacketInfo> opened_packet;
    Dict<int, std::vector<int>> ChapterGiftDic, EliteChapterGiftDic;
    int froceAwardEquipState = 0;
    // SetNewbeeFinish keeps ended_newbee_list ascending, and GetMaxForceGuideId relies on it, so a
    // direct write has to sort too. The other two lists keep the order in which bits were first
    // set. The setters add no duplicates.
    std::vector<int> ended_newbee_list, newbee_flagbit_List, stage_levelbit_List;

    // Power and attributes
    int lastPower = 0, BookPower = 0, OldBookPower = 0, StarPower = 0, PropPower = 0, WeaponPower = 0, BeastPower = 0,
        BeastCount = 0, CheckFirstRankCombinedService = 0;
    // Held by value, so the type has to be complete here and its header is included.
    UnitAttributeDic friendAttributeDic, abilityLinkTotalDic, abilityLevelTotalDic;
    Ptr<MajorData> majorData;
    // The first five hold the ids of awards already taken. With BookPower 120 and an award at 100,
    // the award is on offer until its id is in BookAwardList. BeastPowerRankAward goes with
    // BeastCount, not with BeastPower.
    std::vector<int> BookAwardList, StarPowerRankAward, PropPowerRankAward, WeaponPowerRankAward, BeastPowerRankAward,
        actorAbilityFlagList, boardAbilityFlagList;
    std::vector<Ptr<PowerRankData>> BookPowerRankList, StarPowerRankList, PropPowerRankList, WeaponPowerRankList,
        BeastPowerRankList;
    Dict<int, std::vector<int>> actorAbilityDic, boardAbilityDic;

    // Friends, mails and private talks
    std::string TodayGavePlayerMoneyIDs; // friends who were given coins today, joined by ","
    bool IsBanStrangerChat = false;
    int LastInviteBattleType = 0, LastInviteRoleID = 0;
    // Belongs to the type and role above: the three describe one invitation and have to change
    // together.
    std::string LastInviteBattleKey;
    // The statistics get the member's name, so renaming a member of this enum, or of the one
    // below, changes what is sent.
    AddFriendType addFriendType = AddFriendType::Null;
    AddGuildType addGuildType = AddGuildType::Null;
    std::vector<Ptr<RoleInfo>> _requestAddFriendList;
    std::vector<Ptr<FriendData>> server_friends;
    std::vector<Ptr<MailData>> server_mails;
    Dict<int, std::vector<Ptr<ChatRoom>>> _dicChatRooms;
    // CanGetMoreTalk is a number used from 1, so a test for non-zero passes before a reply has
    // come.
    int cur_chat_channel = 0, cur_chat_section = 0, my_server_section = 0, CanGetMoreTalk = 1;
    int64_t canTalkTimeData = 0;
    Dict<int, std::vector<Ptr<PrivateTalkInfo>>> PrivateTalkInfoDic;
    // GetPlayerMoveInfo walks through this and stops at the first entry with the user id. A second
    // entry for the same user would stay unseen.
    std::vector<Ptr<NewModePlayerInfo>> newModePlayerList;

    // Public talk
    std::vector<Ptr<WorldTalkInfo>> _worldTalkList;
    std::vector<int64_t> _zanList;
    // Keyed by text, unlike the dictionaries with int ids, so a numeric id has to be turned into a
    // string before a lookup.
    Dict<std::string, std::string> blackDic;
    std::vector<std::string> _ignoreTalkList;

    // Guild
    Ptr<GuildData> myGuildData;
    // Four lists of one type: the compiler doesn't notice when they are mixed up.
    std::vector<Ptr<GuildGiveData>> GuildGiveList, PlayerGiveList, PlayerGiftList, PlayerBeThankedList;
    // Both are dictionaries in spite of the first one's name, so look a guild up by key and not by
    // position.
    Dict<int, Ptr<GuildListData>> GuildList, guildRankDic;
    std::vector<std::string> RoleApplyGuildList;
    // Both start true, so the first check finds a refresh due. Code that has refreshed must clear
    // the flag, or the next check asks again.
    bool NeedRefreshGuildInfo = true, NeedRefreshApplyList = true;
    DateTime lastRefreshMyGuildInfoDateTime, lastRefreshWorldGuildListDateTime, lastRefreshWorldGuildBossListDateTime;

    // Pets, energy and idle income
    int64_t LastRefreshMachineEnergyTime = 0, LastGetMachineAwardTime = 0;
    int LastMachineEnergy = 0, LastAward = 0;
    std::string ExtraEnergyStr;
    Ptr<WaterContainerInfo> waterContainer;
    Ptr<FoodContainerInfo> foodContainer;
    std::vector<Ptr<PetFoodTime>> petFoodTimeList;
    std::vector<Ptr<PetPassivityInfo>> petPassivityList;
    Dict<int, DateTime> animalHealthDic;
    Dict<int, std::vector<Ptr<HuangUpMoneyInfo>>> actorHangupMoneyDic;
    std::vector<Ptr<HangUpInfo>> hangUpEquipList, hangUpInfos;
    DateTime LastGetHairTime, lastVitTime;
    int vitCount = 0, vitBoughtCount = 0, passivityCheckTime = 0;
    std::vector<int> EveryDayVitGiftState;

    // VIP, funds, cards and purchases
    int VipExp = 0, VIPExpNew = 0, VIPLevelNew = 0, AskBuyVip = 0;
    std::string VIPExclusiveGift;
    // Index 0 is for chests and 1 for adventure. The braces set both to 0; without them the array
    // would start with undefined values.
    std::array<int, 2> VipRest = {}; // days left: chests, adventure
    std::vector<std::string> CanGetFirstRechargeAwardStateNew;
    int ResourceMoneyRechargeCount = 0, ShenDuanShiRechargeCount = 0, QiangHuaShiRechargeCount = 0,
        TujianJingShiRechargeCount = 0, MofaJieJingRechargeCount = 0, GaoJiShouHunZhuRechargeCount = 0;
    Dict<int, int> DailyDiscountNormalCount, DailyDiscountVipCount;
    // The field has the same name as the enum and hides it inside the class. The leading `::`
    // reaches the enum; code in this class needs it too.
    Dict<::PlayerBenefits, Benefit> PlayerBenefits;
    Dict<int, int> TowerBuys, TowerFunds, LevelBuys, LevelFunds, RankBuys, RankFunds, GrowBuys, GrowFundDic, BeastBuys,
        BeastAwards, BeastSignToday, BeastSignDays, VipShopBuyStateDic;
    Dict<int, DateTime> TowerAllGetTimes, LevelAllGetTimes, RankAllGetTimes, GrowAllGetTimes, freeBoxDic;
    Dict<int, std::string> BeastGroup;
    // UpdateFateFund leaves out funds that are neither bought nor on sale, so an id can be absent
    // here and still have entries in the dictionaries below.
    std::vector<int> FateIdList;
    // One list of states for each fund. In FateBuys the first two values are the two parts of the
    // fund: {0, 1} means that the second is bought, which is enough to keep the fund listed.
    Dict<int, std::vector<int>> FateBuys, FateAwards;
    DateTime lastGetDoubleMonthCardAwardTime, lastGetDbMonthCardAwardTime, SmallCardStartTime, BigCardStartTime,
        firstPurchaseLastRefreshTime, LastPurchaseTime;
    // bMeiRiShouChongGainToday is an int here in spite of its prefix, so compare it with 0 and
    // don't assume that it is 0 or 1.
    int SmallCardContineDays = 0, BigCardContineDays = 0, MonthCardPurchaseCount_1 = 0, MonthCardPurchaseCount_2 = 0,
        MonthCardRestDays_1 = 0, MonthCardRestDays_2 = 0, firstPurchaseAddUpState = 0, firstPurchaseAddUpTodayId = 0,
        CanGetFirstRechargeAwardState_30 = 0, CanGetFirstRechargeAwardState_68 = 0, TotalMonthPurchaseRMB = 0,
        TotalTodayPurchaseRMB = 0, TotalPurchaseRMB = 0, Event09TotalWeekPurchaseRMB = 0, rebackDiamondSumUse = 0,
        TianTianFanLiProgress = 0, TianTianFanLiCycle = 0, bMeiRiShouChongGainToday = 0, MeiRiShouChongProgress = 0,
        LeiJiChongZhiPurchase = 0, OncePurchaseRebateState = 0;
    bool MonthCardIsGetToday1 = false, MonthCardIsGetToday2 = false;
    // Nine zeros, so that splitting at ',' gives nine numbers even before a reply. A shorter
    // default would break code that reads by position.
    std::string TotalPurchaseStr = "0,0,0,0,0,0,0,0,0";
    int64_t FirstPurchaseTimeData = 0;
    // TianTianFanLiGainStr is a list of numbers like its neighbours, not text.
    std::vector<int> VipBuyTimes, rebackDiamondGainList, MeiRiChongZhiGainList, TianTianFanLiGainStr,
        MeiRiShouChongBigAwardGainList, LeiJiChongZhiAwardGainList, VipSignList;
    std::vector<std::vector<int>> LianChongHaoLiProArr, LianChongHaoLiIsGainTodayArr;
    Dict<int, bool> PopGiftDict;

    // Shops and chests
    std::vector<int> GiftIDList;
    int PlayerGetGiftTimes = 0, CurrtenGiftID = 0;
    int64_t LastChooseGiftTimedate = 0, StartLimitShopTimeData = 0;
    int NormalChestBuyTimes = 0, RestPiecesCount = 0, RankShopChangeCounts = 0;
    int TodayGetFreeAnimalTimes = 0, TodayGoldBoardSumGet = 0, TodayBuyMoneyBoardTimes = 0;
    int GetSpendDiamondAwardNumber = 0, CoinFirstBuyNumber = 0;
    std::vector<Ptr<ShopGoodsInfo>> ShopGoodsList;
    std::vector<int> timeLimitShopList, LuckChestPropOrderArr;
    bool isShowLimitRedNotice = false;
    Dict<int, Ptr<LimitShopItemAdapter>> XunBaoShopItems, AchieveShopItems;
    int RefreshShopTimes = 0, TodayBuyMedalTimes = 0, TodayHeroCallBuyCount = 0, heroChestCounter = 0,
        ChestSumUseDiamond = 0, TotalChestGet_R = 0, TotalChestGet_SR = 0, TotalChestGet_SSR = 0, RestAutoChestDays = 0,
        BuyWeakAutoChestTimes = 0, ChuanQiBaoXiangState = 0, LuckChestCounts = 0, CanRefreshLuckChestCounts = 0,
        LuckChestHeroIndex = 0, ToShowNewGiftPackage = 0, GroupGiftToSelectID = 0;
    std::string TotalChestTimesStr, TotalChestGetStr;
    std::vector<std::string> HasDisplayedPackList;
    Dict<int, int> ChestCountDic;
    DateTime shopBoxFreeTime1, shopBoxFreeTime2, shopBoxFreeTime3;
    SuperChest SuperChestData;
    // RefreshShopDailyItems writes this together with the counts below. They are the counts as of
    // that purchase, so writing one alone would pair them wrongly.
    DateTime LastShopDailyPurchaseTime;
    // Filled from "id,count;…": "3,2;8,1" stands for two of item 3 and one of item 8. Each refresh
    // replaces it whole, so an id that isn't in the new text is gone.
    Dict<int, int> ShopDailyItemsCount;
    // UpdateGroupGifrList keeps one entry for an id and changes its date in place. Adding directly
    // could make a second one, which later updates wouldn't reach.
    std::vector<Ptr<GroupGiftData>> groupGiftList;

    // Sign-in, missions and events
    bool IsSignInToday = false, NeedOpenSignIn = true, NeedOpenMissionUI = true, BShowEveryDayWizzleReward = false;
    int SignInDays = 0, First7DaysSigninTimes = 0, TodayAddMissionTimes = 0, TodayFreeBattleWinMoney = 0;
    int64_t LastRefreshMissionTimeData = 0;
    // Held by value, so it can be read with its zeros before a reply has come, without a test for
    // an empty pointer.
    WeaponXunBaoData WeaponXunBao;
    std::string WeaponXunbaoAwardStr;
    int ZhanXingTickets = 0, ZhanXingMaxTickets = 0;
    std::vector<int> ZhanXingExitsItems;
    // Not all of these start at 0: CurMonthSigninDays starts at 5, RestRepairCounts at 3 and
    // GetStarAwardLevel at 1. Setting the group to zero is therefore not the same as a new model.
    int CurMonthSigninDays = 5, CumulativeSigninDays = 0, CumulativeSigninTurn = 0, TodayRefreshMissionTimes = 0,
        todayMissionKillAnimalCounts = 0, MissionAwardCount = 0, EverydayBattleMissionWinTimes = 0, OnlineDays = 0,
        OnlineExchange = 0, FestivalOnLineSec = 0, FestivalAwardIndex = 0, WishCount = 0, WishTaskLiveCount = 0,
        todayWishShopLevel = 0, DevilBattleScore = 0, DevilBattleRank = 0, RandBoxGiftFriendID = 0,
        RandBoxGiftHeroFriendID = 0, RandBoxGiftBoardID = 0, RandBoxGiftHeroBoardID = 0,
        RandBoxGiftBigRewardGetCount = 0, RandBoxGiftAllCountGetCount = 0, TodayWinStreakGetScratchCardIndex = 0,
        CurFinishedPiggyTimes = 0, RequestFinishPiggyTimes = 0, CollectMoneyType = 0, MagicStoneMapIndex = 0,
        MagicStoneCoinDailyCount = 0, MagicStoneTotalFindStoneCount = 0, MagicStoneTakeStoneGiftCount = 0,
        PrayDreamId = 0, PrayPercent = 0, PrayCount = 0, WorldPvBossHighHurt = 0, WorldPvBossFightCount = 0,
        WorldPvBossBuyFightCount = 0, DiceStartPoint = 0, ResourceReturnState = 0, today_share_pic_times = 0,
        PowerTeamLevel = 0, RestRepairCounts = 3, TodayArcadeWinTimes = 0, TodayArcadeStreakWin = 0,
        TodayArcadeStreakWinNow = 0, LastDayStreakWin = 0, ToadyAcradeWinStreak_ScratchCard = 0,
        TodayPVEQuickBattleCounts = 0, WeeklyRewardStageID = 0, GetStarAwardLevel = 1, TodayRankWatchAdsCounts = 0,
        TodayChsetCDWatchAdsCounts = 0, MainUIWatchAdsCounts = 0, TodayMainUIWatchAdsCounts = 0;
    int64_t WishEndTime = 0, BeginOfFestivalAwardTimeData = 0;
    // BShowPrayRedNotice alone starts true in this group, so its notice is on until something
    // turns it off.
    bool IsCumulativeSigninToday = false, todayWishShopGet = false, bForceOpenFestival = false,
         BShowPrayRedNotice = true, SummonXROPen = false, SummonSSROPen = false, MarrowbyBindSuccess = false,
         PowerTeamGet = false, isGetThreeCardAward = false, WeeklyTrialSweepBuy = false, HasGetQuestAward = false,
         HasGetQuest2Award = false, HasAnswerQuest = false, HasAnswerQuest2 = false;
    std::string SupperSigninStr, MissionAwardStr;
    // Event09LastUpdateTime tells which run of the event the taken awards belong to. It is
    // compared for equality with a date, so a time of day in it would make the list look outdated.
    DateTime MagicStoneCoinLastBuyTime, Event09DailyReward, Event09LastUpdateTime;
    std::vector<DateTime> MainUIWatchAdsTimeList;
    // UpdateTutorialAward replaces tutorialAwardList, except that empty text leaves it as it was.
    std::vector<int> EverydayBattleMissionGetAwardState, TotalMonthSignInGiftList, WishTargetList, wishShopWishList,
        WorldPvBossGetAwardList, tutorialAwardList, GetFunctionAwardList, GetFunctionLookStateList;
    std::vector<std::vector<int>> WishBigAwardList;
    Dict<int, int> WishProcessAwardDic, SuperGiftDic, WishTaskProcessAwardDic, WishTaskAwardDic, WishTaskStepDic,
        buyWishShopDic, festivalDic;
    Dict<int, Dict<int, int>> WishGiftSelectDict;
    Dict<int, Ptr<TaskData>> wishShopTaskDic;
    std::vector<Ptr<TaskData>> TaskFunctionList;
    // The position stands for the wish, so removing an entry from the middle would shift the
    // meaning of those after it.
    std::vector<Ptr<GemWishInfo>> gemWishList;
    Ptr<EventActivityData> eventActivityData;
    std::vector<Ptr<RankActivityData>> RankActivityDataList;
    Ptr<RankActivityData> MyRankActivityData;
    std::vector<Ptr<DevilLeaderRecord>> WorldPvBossAwardList;
    Ptr<WorldPvBossFirst> FirstData;
    // One type for all three coins: just the field tells which coin an entry belongs to, so pass
    // the right list along.
    std::vector<Ptr<LimitData>> GoldCatCoinList, SilverCatCoinList, CopperCatCoinList;
    std::vector<Ptr<LimitDataWithRed>> ExchangeBoxList;

    // The main screen and outside memberships
    bool bMainHorizontalEventSwitchOpen = false, HasShowMainAds = false, HasShowTreeCard = false, NeedOpenShop = false,
         HasShowSundayEvent = false, HasShowTieAskmsg = false, HasOpenThreeCard = false, HasShowFestivalShop = false,
         HasShowGroupGift = false, IsGetQQBlueVIPDailyAward = false, IsGetQQBlueVIPNewBeeAward = false,
         IsOpenQQBlueVip = false, IsOpenSuperQQBlueVip = false, IsOpenExpandQQBlueVip = false,
         IsOpenYearQQBlueVip = false, IsGetQQGameNewBeeAward = false, IsGetQQGameDailyAward = false;
    int QQBlueVipLevel = 0, QQBlueVipLevelByUserId = 0, QQOpenBlueVipLevelByUserId = 0, OpenQQYearQQBlueVipByUserId = 0,
        UpgradeQQBlueVipAward = 0, LastQQGameAwardLevel = 0;
    std::vector<int> ShowCostRedPoint;

protected:
    // Can't be defaulted in this header: building and destroying the vectors of RewardData needs
    // the full type, and here it is just a name.
    PlayerFields();
    // Not virtual, and protected so that a PlayerFields pointer can't be used to delete the
    // object.
    ~PlayerFields();
};
