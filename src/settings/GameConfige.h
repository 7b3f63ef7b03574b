#pragma once

#include "base/DateTime.h"
#include "base/Lists.h"
#include "settings/GameType.h"

#include <string>
#include <vector>

enum class WorldTalkGroupType : int;
enum class ReplayType : int { NotReplay = 0, NormalPVP = 1, GuildPVP = 2, Stage = 3 };

/// What changes the rules of a day or of a tree stage.
enum class SpecialGameType : int {
    Null = 0,
    月亮 = 1,
    道具狂欢 = 2,
    黑夜 = 3,
    燃烧 = 4,
    冰块 = 5,
    昏睡 = 6,
    普通道具 = 7,
    狙击 = 9,
    英雄乱斗 = 10,
};

/// The one special rule of a trial-tower level.
enum class BattleSpecialType : int {
    None = 0,
    每回合敌人伤害增加 = 1,
    敌人棍子减伤 = 2,
    敌人动物减伤 = 3,
    敌人绳子减伤 = 4,
    敌人武器都附带飞散效果 = 5,
    每回合结束时后我方随机睡眠一个动物 = 6,
    敌人每两回合产生反弹 = 7,
    双方伤害受伤增加 = 99,
};

enum class StageType : int { Tradition = 1, Tutorial = 2 };

enum class LanguageType : int { Null = 0, 中文简体 = 1, ENGLISH = 2, 中文正體 = 3 };

/// The configuration of the next or current battle, and the player's settings that outlive it. Whoever starts a battle
/// first writes what it needs; nothing is reset as a whole.
namespace GameConfige {

inline GameType _gameType = GameType::Rank;
inline std::string battleKey; // also seeds the battle's draws
inline const std::string& BattleKey() { return battleKey; }
inline void SetBattleKey(std::string key) { battleKey = std::move(key); }
inline int stageID = 0;
inline int _analysisStageID = 0; // row of the tree-stage table
inline int WorldBossStageID = 1;
inline std::vector<SpecialGameType> _specialTypeList;
inline BattleSpecialType battleSpecialType = BattleSpecialType::None;
inline float battleSpecialParam = 0;
inline ReplayType _replayType = ReplayType::NotReplay;
inline DateTime battleStartTime;
inline bool isWin = false;
inline bool isStageFirst = false; // the stage is cleared for the first time
inline bool _isRevenge = false;
inline int iPVPTimesFromAppLoad = 0; // battles against others since the program's start

// sides
inline bool _isClient = true; // this client plays the left side
inline bool _isPlayWithAI = false; // this client's AI plays the other side
inline bool _isPlayWithAIAtLeft = true; // against the AI: the player holds the left side

// the opponent
inline float AI_IQ_COE = 50; // skill, 0 to 100
inline float AI_ATTACK_COE = 1;
inline float AI_HP_COE = 1;
inline int AIAbilityDataID = 0;
inline float AIAbilityRate = 0;
inline float GuildWarEnemyRate = 0;
inline int RobotPower_Rank = 0;
inline int enemy_highest_power = 0;
inline int enemyId = 0, enemyLevel = 0, enemyPower = 0;

// practice
inline bool _practiceCanEnemyAttack = true;
inline bool _practicInfinite = false; // nothing loses hit points
inline bool _practiceDisplayHPNumber = false;
inline bool _temp_test_direct_win = false, _temp_test_direct_lose = false;

// speed of the game
inline float GameTimeScalRate = 1; // the player's setting, outside versus battles
inline float ReplayTimeScaleRate = 1; // versus battles and replays
inline bool TIME_SCALE_ALWAYS_1 = false;

// settings of the player
inline bool GameHideMainAnimal = false; // no hero animal in battle
inline LanguageType languageType = LanguageType::中文简体;
inline bool MUSIC_ENABLE = true, SOUND_ENABLE = true;
inline bool PROVINCE_ENABLE = true, STRANGER_AT_ENABLE = true, ADD_FRIEND_MESSAGE_ENABLE = true;
inline bool Notice_Shop = false, Notice_Chest = true, Notice_Mission = false, Notice_OtherModeBattleCounts = false;

// navigation between screens
inline bool _editMode = false; // locked maps and units count as unlocked
inline WorldTalkGroupType WorldTalkType {}; // where a red packet is being handed out
inline DateTime _lastCloseStagePanelTime;
inline bool bFirstEnter = false;
inline int enterChestEmptyIndex = -1;
inline bool _playerClickedAutoMatch = false;
inline bool toOpenGuildBossBattle = false, toOpenGuildBattleTag = false;
inline bool Need_Load_ChooseMode = false;
inline int Need_Load_ReplayType = 0;
inline bool Showed_ScoreResult = false;
inline bool StageBattleToOld = false;
inline Ints decorationList;
inline std::string myReplayBattleKey, worldReplayBattleKey, guildWarReplayBattleKey;
inline int worldReplayType = 0;
inline float _muti_rewards_times = 0.5f;
inline bool _show_tv_notification = false;
inline Ints TianYunAwardArr;
inline Strings VersionTexts;

/// Another player, or what plays like one, is the opponent.
bool _isPVP();
inline bool isReplay() { return _replayType != ReplayType::NotReplay; }
bool HasSpecialType(SpecialGameType type);
/// Whether the bonuses of stars and abilities count.
bool AddAbilityValueInBattle();
StageType _stageType();
/// A tutorial stage or the peak fight; -1 is the current stage.
bool IsNewbeeStage(int id = -1);
/// The current stage is one of the tutorial's.
bool IsNewbeePVPStage();
bool IsPVEStage(int id = -1);
bool IsPricticeStage();
/// The skill that the AI has in this turn of the battle: it grows when battles get long.
float AI_IQ_Finial(int turns);

}
