#include "tests/Globals.h"

#include "app/BattleScene.h"
#include "app/GameRoot.h"
#include "app/ILRSDKHandler.h"
#include "app/update/UpdateManager.h"
#include "battle/field/ATKAndDamage.h"
#include "features/collections/BadgeManager.h"
#include "features/social/FriendVisitManager.h"
#include "net/Net.h"
#include "net/NetHelper.h"
#include "platform/AdManager.h"
#include "protocol/account/LevelMessage.h"
#include "protocol/account/Snapshot.h"
#include "screens/account/UI_Register.h"
#include "screens/home/UI_Main.h"
#include "screens/ranks/UI_Rank.h"
#include "screens/tips/UI_Tips.h"
#include "screens/versus/UI_Replays.h"
#include "services/DownloadAssetBundle.h"
#include "settings/BattleSettings.h"
#include "settings/EquipmentSettings.h"
#include "settings/EventSettings.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "settings/ItemSettings.h"
#include "settings/ModeSettings.h"
#include "settings/PetSettings.h"
#include "settings/PlayerSettings.h"
#include "settings/ServiceSettings.h"
#include "settings/ShopSettings.h"
#include "settings/UnitSettings.h"
#include "settings/VersionInfo.h"
#include "ui/framework/UI_MaskBackGround.h"
#include "util/DataCache.h"
#include "util/Daytime.h"
#include "util/Device.h"
#include "util/Time.h"

namespace {

std::vector<std::function<void()>> restorers;

template <class T> void KeepOne(T& variable)
{
    restorers.emplace_back([&variable, first = variable] { variable = first; });
}

template <class... T> void Keep(T&... variables) { (KeepOne(variables), ...); }

void KeepBattleConfiguration()
{
    using namespace GameConfige;
    Keep(_gameType, battleKey, stageID, _analysisStageID, WorldBossStageID, _specialTypeList, battleSpecialType,
        battleSpecialParam, _replayType, battleStartTime, isWin, isStageFirst, _isRevenge, iPVPTimesFromAppLoad,
        _isClient, _isPlayWithAI, _isPlayWithAIAtLeft, AI_IQ_COE, AI_ATTACK_COE, AI_HP_COE, AIAbilityDataID,
        AIAbilityRate, GuildWarEnemyRate, RobotPower_Rank, enemy_highest_power, enemyId, enemyLevel, enemyPower,
        _practiceCanEnemyAttack, _practicInfinite, _practiceDisplayHPNumber, _temp_test_direct_win,
        _temp_test_direct_lose, GameTimeScalRate, ReplayTimeScaleRate, TIME_SCALE_ALWAYS_1, GameHideMainAnimal,
        languageType, MUSIC_ENABLE, SOUND_ENABLE, PROVINCE_ENABLE, STRANGER_AT_ENABLE, ADD_FRIEND_MESSAGE_ENABLE,
        Notice_Shop, Notice_Chest, Notice_Mission, Notice_OtherModeBattleCounts, _editMode, WorldTalkType,
        _lastCloseStagePanelTime, bFirstEnter, enterChestEmptyIndex, _playerClickedAutoMatch, toOpenGuildBossBattle,
        toOpenGuildBattleTag, Need_Load_ChooseMode, Need_Load_ReplayType, Showed_ScoreResult, StageBattleToOld,
        decorationList, myReplayBattleKey, worldReplayBattleKey, guildWarReplayBattleKey, worldReplayType,
        _muti_rewards_times, _show_tv_notification, TianYunAwardArr, VersionTexts);
}

void KeepSwitches()
{
    using namespace GameDefines;
    Keep(IS_RELEASE_BUILD, USE_PLATFORM_SDK, USING_QUILLET_ONE_SDK, QUILLET_SHOW_COSTOMERCENTER,
        QUILLET_SHOW_USERCENTER, GreenScreenBuild, APPLE_AUDIT, USE_GM, GM_CMD_SEND, OPEN_SHARE, OUT_SEA_PACKAGE,
        IOS_APPSTORE_OR_GOOGLEPLAY, SHOW_LOG_ON_SCREEN, SHOW_WIN_LOSE, USE_LOCAL_TABLE, _isDebugAIStrategy,
        _isDebugBattleInfo, QQInstalled, WXInstalled, _svn_revision, MONEY_RATE, INIT_MONEY_RATE, CHARGE_ORDER_ID,
        CHARGE_ITEM_ID, CHARGE_Info_cache_kv, SectionId, BlockId, BlockId_logic, ServerIP_Port, _gameserver_url,
        _chooseserver_url, _battleserver_url, _gmset_gate_url, serverOpenTime, _UID, _LeavePoint, ChannelQQ,
        FormationFrontIDList);
}

void KeepBattleRules()
{
    using namespace GameDefines;
    Keep(_AI_Leniency_1, _AI_Leniency_2, AI_MIN_ACCURACY_VALUE, AI_MIN_OTHERMODE_VALUE, AiPropLevelArr, DevideMode,
        FreeDevideRate, DevideMode1Arr, DevideMode2Arr, DevideMode3Arr, SkipTurnLevel, AddDamageTurns, AddDamageCOE,
        minDamageRate, minDamageCOE, minEndurance, stageEquipCOE, TowerModeDamageRate, XiaoZhuArr, RouGuGunArr,
        KaoLaArr, QiEArr, TuZiArr, ChaiQuanArr, ShanYangArr, MianYangArr, NaiNiuArr, ChangeJingLuArr, WuGuiArr,
        KuangLeiGunArr, NaMiGunArr, PropMapUnlockArr, showFairBanlanceArr, bShowStarInBattle, SHOW_TIE_NOTICE,
        SHOW_TALK_BUTTON_INBATTLE, laughTalkIDArr_Miss, laughTalkIDArr_LowDamage, MaxBattleRepay,
        RelaxModeStaticPropBattleCounts, RelaxModeStaticPropPool, RelaxModeStaticPropTurns,
        TreasureSkill_baoXue_addBuff_rate, BeastInitPowerRate, BeastAddPowerPerTurn, BeastAddPowerPerKill,
        BeastAddPowerPerDeath, BeastAddPowerPerKillBallon, BeastBattleParam, InhibitBaseValue);
    Keep(MatchingNoShowLevel, QuikeGameFee, StageReplayTime, StageSkipParam, EliteStageSweepParam, PVEQuickBattleFeeArr,
        ReplayBossBattleFeeArr, MeleeMissionRefreshCost, RankOpenLevel, RANK_COE, PvpDecreaseLevelArr,
        RealRolesPVPLevelActive, MAX_WIN_ACCOUNT_PVP_COUNT, rankOneKeyUnlockArr, OHTER_MODE_MONEY_GAIN_RATE,
        OTHER_MODE_MONEY_GAIN_STREAK_COE, ArcadeInviteModeArr, ArcadeWinAward, arcadeQuickGameUnlockArr,
        arcadeOneKeyUnlockArr, BananaModeEnemyNameArr, BananaModeRecoveryTime, TrialTowerSweepCost, TrialSkipParam,
        TrialSweepCostArr, TrialSweepParam, BattleSkipTrialParam, TrialTowerSkipNum, TrialTowerSkipLimit,
        RescueOnlineDayRate, RescueDifficultyArr, RescueStageArr, RescueModeBuffList, RescueDecraseLevel, PagerPrice,
        rescueSkipBattleUnlockArr, rescueOneKeyBattleUnlockArr, P2VEVitCost, P2VEStageCanBattleCountPerDay,
        P2VEBuySweepTicketFeeArr, P2VERobotWaitRateArr, P2VEWorldInviteCD, Buy2VEBattleCountFeeArr,
        WorldBossTurnAttackRate, WorldBossOpenTimeArr, OtherWorldBossUnlockDay, guildBossOneKeyUnlockArr, GVG_Y, GVG_P,
        GVGGroupConfigList, GVGUnlockParam, GVGBattleMaxCount, GVGBattlePriceList, GVGGuildConfigList,
        GVGChallengeSecond, GVGLimitSecond, GVGUnlockDay, gvgOneKeyBattleUnlockArr, ArenaMatchBattleParam,
        ArenaGuessParam, ArenaAuditionAward, CompetitionAwardTime, CompetitionTopAward, CompetitionWorshipAward,
        CompetitionAccountTime);
    Keep(HeroComperAniHigherLevel, UpStarLevelRequestArr, UnitLimitLevelParam, RarityArr, PowerAttrMinValue,
        bOpenFriendAttributeSys, bOpenBookSystem, FormationUnlockPrice, heroCallMinimum, PropStarFactor,
        TalentTalkRandomArr, TreasureUnlockArr, TreasureLockItemIdList, TreasureBadgeParams, TreasureQualityParams,
        BadgeDailyTotalCount, BadgeCostList, BeastUnLockParam, BeastExpGetParam, BeastScoreParam, BeastScoreAward,
        BeastFundOpenParam);
}

void KeepOtherRules()
{
    using namespace GameDefines;
    Keep(equipInlayUnlock, equipOneKeyBreakUnlockArr, EquipWashMoneyCost, EquipWashRMBCost, EquipWashStoneCost,
        GemMakeList, LowWishParam, MiddleWishParam, HighWishParam);
    Keep(FestivalHeadFrameId, FestivalAwardUseNeed, festivalOnlienAwardList, FirstPurchaseAwardAniLevel,
        EventFirstPurchaseAwardList, EventTotalPurchaseAwardList, EventNewTotalBossArr, bOpenFirst7DayDiamondReback,
        MeiRiShouChongAward, MeiRiShouChongBigAwardKey, smallMonthDayAward, bigMonthDayAward, DoubleMonthCardAward,
        tokenOpenArr, RepairSignInFee, FateBuyDays, EverydayBattleList, Piggy1, Piggy2, vitGiftEventOpenTimeArr,
        vitGiftEventAwardCountArr, vitGiftFee, frist3DaysMissionExp, frist3DaysMissionIdList, NewbeeDayExtraLimit,
        NewbeeDayExtraAward);
    Keep(SecondCDUse, UserSandLimitStage, BreakSandList, BreakSandProtectArr, MoneySandList, MoneySandProtectArr,
        BreakStoneAwardArr, SweepStoneAwardArr, MagicCoinMaxLimit, SelectLimitBoxParam);
    Keep(FoodDecreaseArr, WaterDecreaseArr, HelpFriendMaxCount, FriendBeHelpMaxCount, PassivityCheckTime,
        PassivityRetainList, PassivitySatisfyMaxNum, PetFoodDisposeCount, PetWaterShowTime, PetFoodRangeMinTime,
        PetFoodRangeMaxTime, PetFoodShowTime, SwopSellIntervalTime, SwopItemMaxSellNum, SwopKindMaxSellNum,
        SwopItemMaxStayTime, BourseAutoTrigger, IsOpenBoneMarket, BonePrice);
    Keep(MAX_MONEY_FROM_FIGHT, MAX_DIAMOND_FROM_FIGHT, VitPriceArr, VitBuyRecover, VitLevelRecover, VitMaxLevelArr,
        VitStageArr, VitStageHangUp, VitAddSecond, CHANGE_NAME_COST, OPEN_CUSTOM_AVATAR, canWorldTalkLevel,
        TalkBlackList, HonorLikeMaxCount, FRIEND_PRACTICE_COST, CHANGE_GUILD_COST, CreateGuildFeeArr,
        guildWarMaxFightNum, studyAward, studyTime, maxGoldStudyCount, MainFastShowMeleeArr, MainFastShowRescueArr,
        MainFastShowTrialArr, MainFastShowRankArr, MainFastShowAdventureArr, MainFastShowAdventureSweepArr);
    Keep(EnableLeanCloud_LeavePoint, EnableLeanCloud_Exception, EnableLeanCloud_PayLog, EnableLeanCloud_Feedback,
        EnableLeanCloud_MD5Compare, OPEN_FACEBOOK_LOGIN, SHOW_PELKO1_PLAYER_ENTER_BUTTON, COMMENT_BUTTON_SHOW,
        COMMENT_BUTTON_URL, QuestUrlCallBack);
    Keep(SHIELD_VIP, _chestCDPriceRateArr, LuckChestHeroAwardStr, RefreshShopFeeArr, ShopBuyTimesPrice,
        ShopMoneyBoxPrice, ShopMoneyBoxCD, SaleShopActiveDay, BuyMedalArr, XunbaoBoxArr, OpenAds, ADTEST_CD, ADTEST_URL,
        GiftCD, IsVideoGiftOpen, IsVideoRefreshOpen, MinVideoGiftRefreshTime, MaxVideoGiftRefreshTime,
        AccountAdsMaxCount, AccountAdjustPurchaseRoleTimeMini, AccountAdsArr_Pay, AccountAdsArr_NoPay,
        ChestAdsPurchaseRoleTimeMini, ChestAdsMaxCount_Pay, ChestAdsMaxCount_NoPay, MainUIAdsNopayAdjustDay,
        MainUIAdsArr_Pay, MainUIAdsArr_Nopay, MainUIAdsPurchaseRoleTimeMini, MainUIAdsPool_Pay, MainUIAdsPool_NoPay,
        MainUIBaoDiAwardDic_NoPay, MainUIFirstAward_NoPay);
}

void KeepVersion()
{
    using namespace VersionInfo;
    Keep(GameID, ChannelNameStr, QuilletCurChannelID, VersionCode, RemoteExcelTablesSVNVersion, cdn_start_url,
        APKCdnUrl, reloadTable, GooglePlayDownloadUrl, AppleStoreDownloadUrl, ForceUpdateString, NextVersionString,
        DownloadUrlNormal, java_to_accord_cannel, kMajorVersion, kMinorVersion, kModVersion, kBuildVersion);
}

void KeepPhoneReports()
{
    using namespace ILRSDKHandler;
    Keep(USING_QUILLET_ONE_SDK, USE_PLATFORM_SDK, APPLE_AUDIT, USE_GM, QUILLET_SHOW_COSTOMERCENTER,
        QUILLET_SHOW_USERCENTER, GreenScreenBuild, OPAN_ADS, IS_RELEASE_BUILD, QuilletCurChannelID, ChannelNameStr,
        CurrentChannel, VersionCode, SystemDevice, iOS_IDFA, AdID, GameID, kMajorVersion, kMinorVersion, kModVersion,
        kBuildVersion, s_myTexure, s_actionCb, s_imgPath);
}

void KeepOthers()
{
    Keep(Util::ServerToLocalTimeDelta, Util::CdDic, Util::temp_chaptured_texs, Util::_trace_log, QoMask::mask,
        DataCache::redPointDic, Daytime::LastHost, Daytime::LastSysTime);
    Keep(Net::NoNetWorkWaitingPlayer, NetHelper::SHOW_GUEST_ID_BACKUP_SCREENSHOT, Action10002::LOGIN_OKAY,
        Action2072::LevelUpShow);
    Keep(GameRoot::homeBackTimeNetDelayOkay, DownloadAssetBundle::USE_ASSET_DATA, Visibility::bHideMainAnimal,
        AdManager::OPAN_ADS, AdManager::AdID);
    Keep(BattleScene::enemy_formation_power, BattleScene::my_formation_power, ATKAndDamage::_hasShow20353IDNewbeeTips,
        ATKAndDamage::last_capture_time);
    Keep(FriendVisitManager::visitLogInfoList, FriendVisitManager::petHealthLogList,
        FriendVisitManager::stealFrinedList, FriendVisitManager::helpFrinedCount, FriendVisitManager::isVisitingFriend,
        FriendVisitManager::friendInteractionInfo, FriendVisitManager::returnMainPanelName, BadgeManager::Badges,
        BadgeManager::WornBadges);
    Keep(UI_MaskBackGround::relogined, UI_Tips::signalNotGood, UI_Replays::lastRequestTime,
        UI_Rank::last_request_topplayers, UI_Register::CLEAR_LOGIN_PASSPORT, UI_Main::isGuildTalkMode);
}

}

void RememberGlobals()
{
    KeepBattleConfiguration();
    KeepSwitches();
    KeepBattleRules();
    KeepOtherRules();
    KeepVersion();
    KeepPhoneReports();
    KeepOthers();
}

void RestoreGlobals()
{
    for (const std::function<void()>& restore : restorers) {
        restore();
    }
}
