#pragma once

#include "base/Lists.h"

/// The rules of the battle: field, turns, damage, weapons, the opponent that the client plays.
namespace GameDefines {

inline float _AI_Leniency_1 = 20; // how far the AI eases off for a player in trouble
inline float _AI_Leniency_2 = -20; // and for one who wins
inline Strings AI_MIN_ACCURACY_VALUE; // least accuracy of the AI
inline Strings AI_MIN_OTHERMODE_VALUE; // the same in other modes
inline Ints AiPropLevelArr = { 3, 1, 40, 20 }; // AI prop levels used when rating props
inline constexpr float WorldSizeCoe = 0.15f; // scale of the field, about its centre
inline constexpr float _centerLineX = 28; // x of the field's centre line

inline int32_t DevideMode = 1; // how money of a battle is divided: mode
inline float FreeDevideRate = 0.7f; // rate used with the mode
inline Floats DevideMode1Arr = { 0.5f, 60, 1 }; // parameters of mode 1
inline Floats DevideMode2Arr = { 0.4f, 20, 5 }; // parameters of mode 2
inline Floats DevideMode3Arr = { 0.5f, 20, 1, 5 }; // parameters of mode 3

inline constexpr float _turnTime = 11; // seconds of a turn against the AI
inline constexpr float _netTurnTime = 15; // of a versus turn, with the wait for the other side's state
inline constexpr float _lookAtMonsTime = 0.25f; // camera time to look at a target, in seconds
inline constexpr float _armLongCOE = 0.33f; // arm length factor of the aiming hero
inline constexpr float animalsLaughTime = 2; // time the animals laugh after a miss, in seconds
inline constexpr float Camera_Size_Change_Time = 0.3f; // seconds of a camera zoom
inline constexpr float BATTLE_TARGET_ACCURACY = 0.001f; // how near the AI comes to its target
inline int32_t SkipTurnLevel = 10; // level from which turns can be skipped
inline int32_t AddDamageTurns = 15; // turn from which damage grows
inline float AddDamageCOE = 2; // damage growth factor
inline float minDamageRate = 0.1f; // minimum damage as a share of the computed damage
inline Floats minDamageCOE = { 1, 2, 3, 4 }; // minimum-damage factors by case
inline int32_t minEndurance = 1000; // least endurance that damage and attributes count with
inline float stageEquipCOE = 2; // equipment factor in stage battles
// hit points of animals and ropes by the number of boards above them
inline constexpr float _animalHPCOE_1 = 4, _animalHPCOE_2 = 2, _animalHPCOE_3 = 1, _animalHPCOE_4 = 0.5f;
inline constexpr float _ropeHPCOE_1 = 4, _ropeHPCOE_2 = 2, _ropeHpCOE_3 = 1, _ropeHpCOE_4 = 0.5f;
// height of the bar over each kind of object
inline constexpr float HP_BAR_OFFSET_ANI = 0.4f, HP_BAR_OFFSET_ROPE = 0, HP_BAR_OFFSET_KNOT = 0.1f,
                       HP_BAR_OFFSET_BOARD = 0;
inline float TowerModeDamageRate = 3; // damage factor in the trial tower; some floors have their own

inline Floats XiaoZhuArr = { 40, 5 }; // piglet weapon
inline Floats RouGuGunArr = { 90, 10 }; // meat-bone club: recovery
inline Floats KaoLaArr = { 30, 5 }; // koala weapon: recovery
inline Floats QiEArr = { 0.45f, 0.05f }; // penguin weapon
inline Floats TuZiArr = { 2, 1, 7, 3 }; // rabbit weapon: attack bonus
inline Floats ChaiQuanArr = { 0.2f, 0.02f }; // dhole weapon: shield decrease
inline Floats ShanYangArr = { 5, 3, 10, 5 }; // goat weapon: attack bonus
inline Floats MianYangArr = { 5, 3 }; // sheep weapon: attack bonus
inline Floats NaiNiuArr = { 30 }; // cow: hit points regained as turns pass
inline Floats ChangeJingLuArr = { 0.25f }; // giraffe weapon: damage factor
inline Floats WuGuiArr = { 30, 60 }; // tortoise weapon: attack
inline Floats KuangLeiGunArr = { 0.25f }; // thunder-club star ability: damage factor
inline Floats NaMiGunArr = { 0.25f }; // nano-club star ability: recovery factor

inline Ints PropMapUnlockArr = { 1, 3, 5, 7, 9 }; // levels that unlock the prop slots
inline constexpr float MagicStoneRate = 0.1f; // magic stone chance in prop draws
inline Ints showFairBanlanceArr = { 10, 12, 5 }; // fair-battle balance parameters
inline bool bShowStarInBattle = false; // show star levels in battle
inline bool SHOW_TIE_NOTICE = false; // show the draw notice
inline bool SHOW_TALK_BUTTON_INBATTLE = true; // show the chat button in battle
inline Ints laughTalkIDArr_Miss = { 3060014 }; // talk ids the animals say after a miss
inline Ints laughTalkIDArr_LowDamage = { 3060014 }; // talk ids the animals say after low damage
inline int32_t MaxBattleRepay = 180; // most battle repeats
inline constexpr int32_t MAX_LOCAL_RECORD_COUNT = 5; // battle records kept on the device

inline int32_t RelaxModeStaticPropBattleCounts = 10; // relax mode: battles with fixed props
inline Ints RelaxModeStaticPropPool = { 6, 7, 13 }; // relax mode: fixed prop kinds
inline Ints RelaxModeStaticPropTurns = { 2, 3, 5 }; // relax mode: turns at which fixed props appear
inline float TreasureSkill_baoXue_addBuff_rate = 0.2f; // chance of the snow-leopard treasure skill adding its buff

inline float BeastInitPowerRate = 0; // beast battle: share of the maximum power each side starts with
inline int32_t BeastAddPowerPerTurn = 20; // beast battle: power added at each turn start
inline Ints BeastAddPowerPerKill = { 40, 20, 10, 5 }; // beast battle: power added per kill, by kind of object killed
inline Ints BeastAddPowerPerDeath = { 20, 10, 5, 5 }; // beast battle: power added per own loss, by kind of object lost
inline int32_t BeastAddPowerPerKillBallon = 20; // beast battle: power added per balloon destroyed
inline Floats BeastBattleParam; // beast battle parameters
inline float InhibitBaseValue = 0; // base value of the city-war inhibition and beast display

}
