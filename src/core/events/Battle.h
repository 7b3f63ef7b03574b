/*
 * Gives fixed ids to what happens in a duel, from turns and talk to health bars and results. The
 * ids fall into short runs, broken up by those of other headers, so a new one needs a search
 * through the whole directory first.
 */
#pragma once

#include "core/Forward.h"

/// A duel from its first turn to its settlement.

inline constexpr EventID EID_PlayYourTurn { 22 };
inline constexpr EventID EID_EndTurn { 23 };
inline constexpr EventID EID_ShowPushBack { 24 };
inline constexpr EventID EID_ShowBattleEnemyTalk { 25 };
inline constexpr EventID EID_ShowBattleMyAutoTalk { 26 };
inline constexpr EventID EID_UpdateBattleEnemyInfo { 27 };
// Ids named Account are spread out, such as 28, 29 and 198 here, 30 and 34 in Modes.h and 35 in
// Guild.h. Handling this one covers none of the others.
inline constexpr EventID EID_Account { 28 };
inline constexpr EventID EID_StageAccount { 29 };
inline constexpr EventID EID_BattleEnemyConnectChanged { 51 };
inline constexpr EventID EID_WeaponOnFly { 54 };
inline constexpr EventID EID_InputTimerChanged { 57 };
inline constexpr EventID EID_TalkAWord { 58 };
inline constexpr EventID EID_ComboChanged { 59 };
inline constexpr EventID EID_PlayerGetHurt { 66 };
inline constexpr EventID EID_AITalk { 67 };
inline constexpr EventID EID_BalloonIconClosed { 69 };
inline constexpr EventID EID_BalloonTweenAniChanged { 70 };
inline constexpr EventID EID_TeachUIOpened { 71 };
inline constexpr EventID EID_AnimalFaceCreate { 75 };
inline constexpr EventID EID_WaitEnemyInLableChanged { 78 };
inline constexpr EventID EID_AudioTalkingChanged { 79 };
inline constexpr EventID EID_OpenTalk { 80 };
inline constexpr EventID EID_BattleShopRestChanged { 81 };
inline constexpr EventID EID_CloseBattleShop { 82 };
inline constexpr EventID EID_PlayBattleEvent { 101 };
inline constexpr EventID EID_PlayPropEvent { 102 };
inline constexpr EventID EID_UpdateStageScore { 103 };
inline constexpr EventID EID_BeastAttack { 113 };
inline constexpr EventID EID_BeastPowerChanged { 114 };
inline constexpr EventID EID_PvPInfoChanged { 119 };
inline constexpr EventID EID_ShowStageTips { 120 };
inline constexpr EventID EID_BattleFinished { 121 };
inline constexpr EventID EID_ShowSyncLabel { 122 };
// Adding is 125 and checking is 126; 124 just before them belongs to App.h.
inline constexpr EventID EID_AddTutotialTalk { 125 };
inline constexpr EventID EID_CheckTutotialTalk { 126 };
inline constexpr EventID EID_CheckTutotialViode { 127 };
inline constexpr EventID EID_SetModeTipsActive { 129 };
inline constexpr EventID EID_InitHpBar { 137 };
inline constexpr EventID EID_GetDargArmInfo { 141 };
inline constexpr EventID EID_OpenModeIcon { 142 };
inline constexpr EventID EID_ShowTips_PVP { 143 };
inline constexpr EventID EID_CancelNewbeeLockOnlight { 144 };
// Close is 145 and open is 146. Mixing them up still compiles, as both have the same type.
inline constexpr EventID EID_CheckCloseNewbeeCangshu { 145 };
inline constexpr EventID EID_CheckOpenNewbeeCangshu { 146 };
// 162 and 163 sit between 161 and 164 of Guild.h, so this pair has no room to grow.
inline constexpr EventID EID_BossHpChanged { 162 };
inline constexpr EventID EID_ChangeWorldBossRate { 163 };
// Another id than EID_ShowStageTips (120), for all the likeness of the names; its counterpart is
// 166.
inline constexpr EventID EID_ShowTips_Stage { 165 };
inline constexpr EventID EID_ShowOffTips_Stage { 166 };
inline constexpr EventID EID_ShowAnimalDeathMoneyAward { 168 };
inline constexpr EventID EID_ShowFairBalance { 174 };
inline constexpr EventID EID_BattleReset { 177 };
inline constexpr EventID EID_ResetAnimalFace { 178 };
inline constexpr EventID EID_BattleTreasureSkillEnd { 180 };
inline constexpr EventID EID_ShowTreasureSkill { 181 };
inline constexpr EventID EID_NewbeeBattleAccount { 198 };
// 235 and 236 are closed in by 234 in Missions.h and 237 in Collections.h.
inline constexpr EventID EID_FightingDialog { 235 };
inline constexpr EventID EID_FightingMagic { 236 };
inline constexpr EventID EID_BattleRescueBuff { 242 };
inline constexpr EventID EID_PeakFightDialog { 287 };
inline constexpr EventID EID_BossSkill { 338 };
// The highest number here belongs to a start, so the order of the ids says nothing about the order
// of events.
inline constexpr EventID EID_GameStart { 361 };
