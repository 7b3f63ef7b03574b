#pragma once

#include "base/Lists.h"

/// Stages and the other modes: what opens them, what they cost and how strong their opponents are.
namespace GameDefines {

inline constexpr int32_t _newbeeStageStartID = 100001; // id of the first tutorial stage
inline constexpr int32_t PracticeStageID = 1000000; // id of the practice stage
inline constexpr int32_t PeakFightStageId = 1000001; // id of the peak-fight stage
inline constexpr int32_t NPC_Stage_ID = 999999; // stage id of the NPC battle
inline constexpr int32_t OpenEliteStageId = 24; // stage id after which elite stages open
inline int32_t MatchingNoShowLevel = 3; // player level that brings the matching entry to the main screen

inline int32_t QuikeGameFee = 3; // fee of a quick game
inline int32_t StageReplayTime = 5; // stage replay time in seconds
inline Floats StageSkipParam; // stage skip parameters
inline constexpr int32_t CommonStageSweepMax = 99; // most sweeps of a normal stage at once
inline Ints EliteStageSweepParam; // elite stage sweep limits
inline Ints PVEQuickBattleFeeArr = { 0, 10, 20, 30, 40, 50, 60 }; // stage quick-battle fee by use count
inline Ints ReplayBossBattleFeeArr = { 0, 5, 20, 40, 80, 200 }; // fee of each repeated boss battle, by repeat count
inline int32_t MeleeMissionRefreshCost = 0; // melee mission refresh cost

inline int32_t RankOpenLevel = 11; // level at which ranked fights open
inline Floats RANK_COE = { 1, 1.5f, 2.5f, 4, 6, 8.5f, 11.5f, 15, 19, 25 }; // rank factors by rank step
/// Level decrease per ranked-fight step.
inline Ints PvpDecreaseLevelArr = { 1, 2, 2, 3, 3, 3, 3, 4, 4, 5, 5, 5, 5, 5, 5 };
inline bool RealRolesPVPLevelActive = false; // ranked fights match real players by level
inline int32_t MAX_WIN_ACCOUNT_PVP_COUNT = 20; // player-versus-player wins that count for rewards
inline constexpr double RankDelayShowSeconds = 86400; // seconds the power-rank results stay shown after the event
inline Ints rankOneKeyUnlockArr = { 50, 0 }; // ranked fight one-key function: [player level, VIP level] needed

inline int32_t OHTER_MODE_MONEY_GAIN_RATE = 2; // gold rate of other modes
inline Strings OTHER_MODE_MONEY_GAIN_STREAK_COE; // gold factors of win streaks in other modes
inline Ints ArcadeInviteModeArr = { 1, 2, 3, 4, 5, 6 }; // game modes of the daily rotating arcade mode, by weekday
inline constexpr int32_t ArcadeMaxWinAwardCount = 5; // arcade wins that give awards
inline Ints ArcadeWinAward; // arcade win awards
inline Ints arcadeQuickGameUnlockArr = { 50, 0 }; // arcade quick game: [player level, VIP level] needed
inline Ints arcadeOneKeyUnlockArr = { 60, 0 }; // arcade one-key function: [player level, VIP level] needed
inline Strings BananaModeEnemyNameArr; // enemy names shown while a banana-mode match is sought
inline int32_t BananaModeRecoveryTime = 7200; // seconds until the banana mode recovers (local notification)

inline int32_t TrialTowerSweepCost = 0; // trial tower sweep cost
inline float TrialSkipParam = 0; // trial skip parameter
inline Ints TrialSweepCostArr; // trial sweep costs
inline Ints TrialSweepParam; // trial tower sweep parameters
inline int32_t BattleSkipTrialParam = 2; // trial tower challenge skip parameter
inline int32_t TrialTowerSkipNum = 10; // trial tower floors skipped
inline int32_t TrialTowerSkipLimit = 15; // trial tower skip limit

inline Floats RescueOnlineDayRate = { 0.5f, 0.7f, 1 }; // rescue-mode strength factors by days online
inline Floats RescueDifficultyArr; // rescue-mode strength factors by difficulty
inline Floats RescueStageArr; // rescue-mode strength factors by stage
inline IntLists RescueModeBuffList; // rescue-mode buffs to choose from
inline int32_t RescueDecraseLevel = 1; // rescue-mode level decrease
inline int32_t PagerPrice = 0; // price of a rescue pager
inline Ints rescueSkipBattleUnlockArr = { 50, 0 }; // rescue battle skip: [player level, VIP level] needed
inline Ints rescueOneKeyBattleUnlockArr = { 50, 0 }; // rescue one-key battle: [player level, VIP level] needed

inline int32_t P2VEVitCost = 10; // stamina cost of a co-op boss battle
inline int32_t P2VEStageCanBattleCountPerDay = 3; // co-op boss battles per stage and day
inline constexpr int32_t P2VERobotID = 100000; // user id of the co-op robot partner
inline Ints P2VEBuySweepTicketFeeArr = { 80004, 30 }; // co-op sweep ticket price: [currency item id, amount]
inline Floats P2VERobotWaitRateArr; // co-op room: for each hour, a factor of the time before a robot joins
inline int32_t P2VEWorldInviteCD = 10; // seconds between co-op world-chat invitations
inline Ints Buy2VEBattleCountFeeArr; // co-op battle purchase fee by count

inline Floats WorldBossTurnAttackRate; // world boss: attack factor by turn
inline Ints WorldBossOpenTimeArr = { 17, 0, 20, 0 }; // fight window: [start hour, start minute, end hour, end minute]
inline int32_t OtherWorldBossUnlockDay = 0; // days before the other world boss opens
inline Ints guildBossOneKeyUnlockArr = { 50, 8 }; // guild boss one-key attack: [player level, VIP level] needed

inline float GVG_Y = 0; // city-war battle factor Y
inline float GVG_P = 0; // city-war battle factor P
inline StringLists GVGGroupConfigList; // city-war group settings
inline Ints GVGUnlockParam; // city-war unlock parameters
inline int32_t GVGBattleMaxCount = 0; // city-war battles per day
inline Ints GVGBattlePriceList; // city-war battle purchase prices
inline FloatLists GVGGuildConfigList; // city-war guild settings
inline constexpr float GVGFirePercent = 10; // city-war fire percentage
inline int32_t GVGChallengeSecond = 300; // seconds of a city-war challenge
inline int32_t GVGLimitSecond = 300; // city-war hang-up step in seconds
inline int32_t GVGUnlockDay = 8; // server day on which the city war opens, at 10:00
inline constexpr int32_t GVGMaxHangUpSecond = 86400; // most city-war hang-up seconds
inline Ints gvgOneKeyBattleUnlockArr = { 60, 0 }; // city-war one-key battle: [player level, VIP level] needed

inline Ints ArenaMatchBattleParam; // arena audition battle parameters
inline Ints ArenaGuessParam; // arena guess parameters
inline Ints ArenaAuditionAward; // arena audition awards
inline Ints CompetitionAwardTime; // competition award times
inline IntLists CompetitionTopAward; // competition top awards
inline IntLists CompetitionWorshipAward; // competition worship awards
inline int32_t CompetitionAccountTime = 0; // competition settlement time

}
